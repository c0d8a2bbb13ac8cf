import { DOCUMENT, DestroyRef, Injectable, Injector, inject } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject } from 'rxjs';
import { extractErrorMessage } from './http/failures';
import { DevicePlatform } from './models/enums';
import { scrollElementIntoView } from './scroll-into-view';
import { passwordInvalidReason } from './security/password-reason';
import { ANDROID_APP, IOS_APP, KIOSK_APP, WEB_APP, platformName, platformWord } from './http/platform-name';
import { environment } from './settings/environment';
import { parseOloDate } from './time/store-time';

/** A promise that its holder settles; pages show themselves busy for as long as it is open. */
export type FakePromise<T = unknown> = Promise<T> & {
  resolve: (value?: T | PromiseLike<T>) => void;
  reject: (reason?: unknown) => void;
};

/** Small things that many pages need. */
@Injectable({ providedIn: 'root' })
export class UtilService {
  readonly scrollElementIntoView = scrollElementIntoView;

  private readonly page = inject(DOCUMENT);
  private readonly injector = inject(Injector);
  private layoutTimer?: ReturnType<typeof setTimeout>;
  private onResize = () => {};

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stopWatchingLayout());
  }

  fakePromise<T = unknown>(): FakePromise<T> {
    let settle = {};
    const promise = new Promise((resolve, reject) => (settle = { resolve, reject }));
    return Object.assign(promise, settle) as FakePromise<T>;
  }

  isIe11(): boolean {
    const browser = this.page.defaultView?.navigator.userAgent ?? '';
    return /MSIE|Trident.*rv:11\./.test(browser) && !this.runsOn(DevicePlatform.Hybrid);
  }

  getPlatform(): string {
    return platformName((device) => this.runsOn(device));
  }

  /** What Sign in with Apple carries to the backend and back. */
  zenmurAppleState(): string {
    const platform = platformWord(this.getPlatform());
    return JSON.stringify({ platform, redirect_uri: environment.siwaRedirectURI });
  }

  // The UI kit is asked at first use, so that whoever only needs a text gets by without it.
  private runsOn(platform: DevicePlatform): boolean {
    return this.injector.get(Platform).is(platform);
  }

  private stopWatchingLayout() {
    clearTimeout(this.layoutTimer);
    this.page.defaultView?.removeEventListener('resize', this.onResize);
  }

  // The platform's interface: nothing in this app uses what follows.

  static readonly parseOloDate = parseOloDate;

  static hideForModal(_value?: unknown): void {}

  readonly WEB_APP = WEB_APP;
  readonly KIOSK_APP = KIOSK_APP;
  readonly IOS_APP = IOS_APP;
  readonly ANDROID_APP = ANDROID_APP;
  readonly isMobileDevice = new BehaviorSubject(true);
  readonly deviceIsMobile = this.isMobileDevice.asObservable();
  readonly extractErrorMessage = extractErrorMessage;

  /** Why the form's password won't do, as a sentence; null when it will. */
  getPasswordInvalidReason(form: AbstractControl, isNewPassword = false): string | null {
    const control = form.get(isNewPassword ? 'newpassword' : 'password');
    const translate = this.injector.get(TranslateService);
    return passwordInvalidReason(control, (key) => translate.instant(key));
  }

  /**
   * Whether the narrow layout is on, which hides the element with that id. `deviceIsMobile` tells it too,
   * and again when the element has appeared or the window has changed its size.
   */
  isMobile(elementId: string): boolean {
    this.stopWatchingLayout();
    if (!environment.canDisableMap) return this.tellLayout(true);

    const element = this.page.getElementById(elementId);
    if (!element) {
      this.layoutTimer = setTimeout(() => this.isMobile(elementId), 500);
      return this.tellLayout(true);
    }
    const isHidden = () => getComputedStyle(element).display === 'none';
    this.onResize = () => {
      clearTimeout(this.layoutTimer);
      this.layoutTimer = setTimeout(() => this.tellLayout(isHidden()), 250);
    };
    this.page.defaultView?.addEventListener('resize', this.onResize);
    return this.tellLayout(isHidden());
  }

  private tellLayout(isMobile: boolean): boolean {
    this.isMobileDevice.next(isMobile);
    return isMobile;
  }
}
