import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { AppStateActions } from '../../state/app-state-actions';
import { RootStore } from '../../state/root-state';

/** Asks a guest of the last run to sign in anew when their e-mail address was never verified. */
export async function signOutUnverified(): Promise<void> {
  const router = inject(Router);
  const appStateActions = inject(AppStateActions);
  const { authentication, punchhUser } = inject(RootStore).getValue().appState;
  if (!authentication || !punchhUser || punchhUser.email_verified === true) return;
  await appStateActions.userLoggedOut();
  await router.navigateByUrl('/account/login');
}
