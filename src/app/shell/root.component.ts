import { type AfterContentInit, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  type Event,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  NavigationStart,
  Router,
} from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { environment } from '../core/settings/environment';
import { AttProvider } from '../device/att-provider';
import { DeviceService } from '../device/device.service';
import { SeoService } from '../device/seo.service';
import { keyboard } from '../native/screen/keyboard';
import { RootStore } from '../state/root-state';
import { OauthRefreshService } from '../state/sso/oauth-refresh.service';
import { FocusService } from '../widgets/page/focus.service';
import { closeBeforeLeaving } from './start/close-before-leaving';
import { DeviceStart } from './start/device-start';
import { recoverFirstNavigation } from './start/first-page';
import { fitScreen } from './start/fit-screen';
import { tellInterruptedStart } from './start/interrupted-start';
import { followInterruptedWalletChange } from './start/interrupted-wallet-change';
import { initGTM, setPerimeterX } from './start/outside-scripts';
import { watchPendingSubmit } from './start/pending-submit-watch';
import { rememberRedirect } from './start/redirect-memory';
import { signOutUnverified } from './start/sign-out-unverified';

const ignore = () => {};

/** Holds the pages, and lives as long as the app. */
@Component({
  selector: 'app-root',
  template: `
    <ion-app [attr.aria-busy]="routingInProgress() || null">
      <ion-router-outlet />
    </ion-app>
  `,
  imports: [IonApp, IonRouterOutlet],
})
export class RootComponent implements AfterContentInit {
  private readonly store = inject(RootStore);
  private readonly seoService = inject(SeoService);
  private readonly hidesKeyboard = environment.isMobileApp || environment.useCustomKioskKeyboard;

  protected readonly routingInProgress = signal(false);

  constructor() {
    const deviceService = inject(DeviceService);
    inject(DestroyRef).onDestroy(() => deviceService.killSubs());
    inject(FocusService);
    inject(OauthRefreshService);
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => this.handleRouterEvent(event));

    recoverFirstNavigation();
    void inject(DeviceStart).initializeApp();
    rememberRedirect();
    closeBeforeLeaving();
    setPerimeterX();
    void signOutUnverified();
    fitScreen();
    watchPendingSubmit();
    tellInterruptedStart().catch(console.error);
    followInterruptedWalletChange().catch(console.error);
  }

  ngAfterContentInit(): void {
    initGTM();
  }

  private handleRouterEvent(event: Event): void {
    if (event instanceof NavigationStart && this.hidesKeyboard) {
      this.routingInProgress.set(true);
      keyboard.hide().catch(ignore);
    }
    if (event instanceof NavigationCancel || event instanceof NavigationError) {
      this.routingInProgress.set(false);
    }
    if (event instanceof NavigationEnd) this.handleNavigationEnd();
  }

  private handleNavigationEnd(): void {
    this.routingInProgress.set(false);
    this.seoService.updateOpenGraphData();
    // Only an `ion-alert` is dismissed, since the new page may just have opened an alert sheet.
    const alert = document.querySelector<HTMLIonAlertElement>('ion-alert:last-of-type');
    if (this.store.getValue().appState.openAlert) alert?.dismiss().catch(ignore);
    setTimeout(() => document.getElementById('splash')?.classList.add('hidden'), 300);
  }

  // The platform's interface: nothing in this app uses what follows.

  /** For a build that checks the permission for ad tracking; this one never does. */
  readonly attProvider = inject(AttProvider);
}
