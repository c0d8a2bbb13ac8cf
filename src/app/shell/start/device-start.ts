import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { injectPart } from '../../core/load-part';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { homePath } from '../../guards/home-path';
import { splashScreen } from '../../native/screen/splash-screen';
import { statusBar } from '../../native/screen/status-bar';
import { RootStore } from '../../state/root-state';
import { IdleBasket } from '../idle-basket/idle-basket';

const ignore = () => {};

/** No link leads to the developer's pages, so a browser that was pointed at one starts there. */
function openedDevPage(): string | null {
  const { pathname, search } = location;
  return !environment.production && pathname.startsWith('/dev') ? pathname + search : null;
}

/** The part of the start that waits for the device. */
@Injectable({ providedIn: 'root' })
export class DeviceStart {
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly store = inject(RootStore);
  private readonly deviceService = inject(DeviceService);
  private readonly loadForcedUpdate = injectPart(
    () => import('./forced-update'),
    (part) => part.ForcedUpdate,
  );
  private readonly idleBasket = inject(IdleBasket);

  async initializeApp(): Promise<void> {
    await this.platform.ready();
    const isInstalled = this.platform.is('hybrid') || environment.zenmurEnv === 'hybrid-app';
    if (isInstalled) {
      this.setStatusBar();
      this.deviceService.subscribeToPause();
      this.loadForcedUpdate().then((update) => update.initRemoteConfig(), ignore);
    }
    if (isInstalled || environment.isMobileApp) void this.openFirstPage();
    this.idleBasket.watchBasketInactivity();
  }

  private setStatusBar(): void {
    statusBar.setStyle({ style: 'LIGHT' }).catch(ignore);
    statusBar.setOverlaysWebView({ overlay: false }).catch(ignore);
    statusBar.setBackgroundColor({ color: '#ffffff' }).catch(ignore);
  }

  private async openFirstPage(): Promise<void> {
    const { appState } = this.store.getValue();
    const isIntroduced = appState.mobileAppSettings?.onboardingComplete;
    const path = openedDevPage() ?? (isIntroduced ? homePath(appState) : '/home/onboarding');
    await this.router
      .navigateByUrl(path, { replaceUrl: true })
      .catch((failure) => console.error('The first page did not open: ', failure));
    await splashScreen.hide().catch(ignore);
  }
}
