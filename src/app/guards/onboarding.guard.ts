// The platform's interface: nothing in this app uses what follows.

import { inject, Injectable } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../core/settings/environment';
import { RootStore } from '../state/root-state';

/** Sends guests of the phone app through its introduction first. */
@Injectable({ providedIn: 'root' })
export class OnboardingGuard implements CanActivate {
  private readonly platform = inject(Platform);
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate() {
    const { isMobileApp, requireOnBoarding } = environment;
    const isIntroduced = this.store.getValue().appState.mobileAppSettings?.onboardingComplete;
    const isDue = isMobileApp && requireOnBoarding && this.platform.is('hybrid') && !isIntroduced;
    return !isDue || this.router.parseUrl('/order/app-home');
  }
}
