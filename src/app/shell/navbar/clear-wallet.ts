import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, skip } from 'rxjs';
import { clearAurusStorage } from '../../device/vault-storage';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';

/** Forgets cards and codes when the guest changes; a refreshed record of the same guest keeps them. */
export function clearWalletOnGuestChange(): void {
  const localAppStateActions = inject(LocalAppStateActions);
  inject(AppStateSelectors)
    .authentication.pipe(
      skip(1),
      distinctUntilChanged((a, b) => a?.userguid === b?.userguid),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      localAppStateActions.clearPunchhPaymentMethods();
      localAppStateActions.setScanCode(null);
      clearAurusStorage();
    });
}
