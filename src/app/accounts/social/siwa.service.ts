/// <reference types="apple-signin-api" />
import { Injectable, inject } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { compareVersions } from '../../device/compare-versions';
import { TemplateService } from '../../device/script-loader';
import { device } from '../../native/identity/device-info';
import {
  AppleScope,
  type NativeAppleAnswer,
  type WebAppleAnswer,
  signInWithApple,
} from '../../native/social/apple-sign-in';

/** Sign in with Apple. Its answers hold one-time codes and are never logged. */
@Injectable({ providedIn: 'root' })
export class SiwaService {
  private readonly scripts = inject(TemplateService);

  initSIWA(): Promise<boolean> {
    return this.init();
  }

  /** Whether Apple sign-in can be offered. Never rejects, but takes as long as Apple's script: don't wait for it. */
  init(): Promise<boolean> {
    // A phone that doesn't name its system and a script that refuses our settings both mean "not here".
    return this.prepare().catch(() => false);
  }

  webAppleInit(): void {
    AppleID.auth.init({
      clientId: environment.siwaWebClientId,
      scope: 'name email',
      redirectURI: environment.siwaRedirectURI,
      state: this.zenmurAppleState(),
      nonce: crypto.randomUUID(),
      usePopup: true,
    });
  }

  /** What Apple carries to the backend and back. */
  zenmurAppleState(): string {
    const platform = environment.isMobileApp ? 'ios' : 'web';
    return JSON.stringify({ platform, redirect_uri: environment.siwaRedirectURI });
  }

  nativeSignIn(): Promise<NativeAppleAnswer> {
    return signInWithApple([AppleScope.fullName, AppleScope.email]);
  }

  async webSignIn(): Promise<WebAppleAnswer> {
    return AppleID.auth.signIn();
  }

  private async prepare(): Promise<boolean> {
    if (!isScriptLoaded()) {
      if (environment.isMobileApp) return this.phoneSupportsApple();
      if (environment.siwaJSLibrary) await this.scripts.loadScript(environment.siwaJSLibrary);
      if (!isScriptLoaded()) return false;
    }
    this.webAppleInit();
    return true;
  }

  private async phoneSupportsApple(): Promise<boolean> {
    const { platform, osVersion } = await device.getInfo();
    return platform.toLowerCase() === 'ios' && compareVersions(osVersion, '>=', '13.0.0');
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly compareVersions = compareVersions;
}

const isScriptLoaded = () => typeof AppleID !== 'undefined';
