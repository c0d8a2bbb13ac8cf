/*
 * Listens to the sign-in state and empties the stored wallet whenever the identity that
 * guestIdentity derives from it differs from the one before. It needs an injection context, for
 * inject() as well as for takeUntilDestroyed().
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map, skip } from 'rxjs';
import { clearAurusStorage } from '../../device/vault-storage';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { guestIdentity } from '../../state/app/guest-identity';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';

/** Forgets cards and codes when the guest changes; a refreshed record of the same guest keeps them. */
export function clearWalletOnGuestChange(): void {
  const localAppStateActions = inject(LocalAppStateActions);
  // The order matters: distinctUntilChanged takes in the first identity for later comparison, and
  // only then does skip(1) drop it, so the guest found at the start loses nothing.
  inject(AppStateSelectors)
    .authentication.pipe(map(guestIdentity), distinctUntilChanged(), skip(1), takeUntilDestroyed())
    .subscribe(() => {
      localAppStateActions.clearPunchhPaymentMethods();
      localAppStateActions.setScanCode(null);
      clearAurusStorage();
    });
}
