import { computed, Directive, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { MobileAppSettings } from '../../core/models/mobile-app-settings';
import { menuRoute } from '../../core/ordering/menu-route';
import { DeviceService } from '../../device/device.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { Alerts } from '../../widgets/alerts/alerts';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { isAppHome, isOnboardingComplete } from '../onboarding/onboarding-state';

/** The home of guests without an account; on a phone's first start the introduction takes its place. */
@Directive()
export abstract class OrderModeBase extends SeoPageBase {
  protected readonly router = inject(Router);
  private readonly appStateActions = inject(AppStateActions);
  private readonly deviceService = inject(DeviceService);
  private readonly selectors = inject(AppStateSelectors);
  private readonly mobileAppSettings = toSignal(this.selectors.mobileAppSettings);

  /** Read once: Ionic keeps this page alive while the router's address changes. */
  protected readonly appHome = isAppHome(this.router.url);
  protected readonly onBoardingComplete = computed(() => isOnboardingComplete(this.mobileAppSettings()));

  /** Leaving this page completes the introduction, even when it showed only the guest home. */
  ionViewDidLeave(): void {
    const settings = this.mobileAppSettings();
    if (!settings?.onboardingComplete) {
      this.appStateActions.setMobileAppSettings(
        new MobileAppSettings({ ...settings, onboardingComplete: true }),
      );
      this.deviceService.initializePunchhHeaders();
    }
    this.appStateActions.setRedirect(null);
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly alerts = inject(Alerts);
  private readonly basket = toSignal(this.selectors.basket);
  private readonly selectedLocation = toSignal(this.selectors.selectedLocation);

  /** Back to the menu of an order that has begun, else to the start. */
  protected orderNow(): void {
    const slug = this.basket() && this.selectedLocation()?.slug;
    void this.router.navigate(slug ? menuRoute({ slug }) : ['/']);
  }

  protected notifyAlreadyEnabled(kind: string): void {
    void this.alerts.ask({
      title: 'Services Enabled',
      description: `${kind} services have been enabled.`,
      button: 'Ok',
    });
  }
}
