import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { homePath } from '../../guards/home-path';
import { RootStore } from '../../state/root-state';
import { isAppHome, isOnboardingComplete } from './onboarding-state';

/** Redirects from the introduction to the home page once the introduction has been completed. */
export const afterOnboarding: CanActivateFn = (_route, { url }) => {
  const { appState } = inject(RootStore).getValue();
  const isOver = isAppHome(url) && isOnboardingComplete(appState.mobileAppSettings);
  return !isOver || inject(Router).parseUrl(homePath(appState));
};
