import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { sameGuest } from '../../state/app/same-guest';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';

/** Asks a guest of the last run to sign in anew when their e-mail address was never verified. */
export async function signOutUnverified(): Promise<void> {
  const router = inject(Router);
  const appStateActions = inject(AppStateActions);
  const store = inject(RootStore);
  const isSameGuest = sameGuest(store);
  await inject(StoreConfigLoader).refreshed;

  const { authentication, punchhUser } = store.getValue().appState;
  if (!isSameGuest() || !authentication || !punchhUser || punchhUser.email_verified === true) return;
  await appStateActions.userLoggedOut();
  await router.navigateByUrl('/account/login');
}
