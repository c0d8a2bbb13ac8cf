import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, skip } from 'rxjs';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';

/** What the frame of the card vault leaves behind. */
const vaultKeys = ['ccIframe', 'NRBA_SESSION', 'ccIframe_session_start'];

/** Forgets cards and codes when the guest changes; a refreshed record of the same guest keeps them. */
export function clearWalletWithGuest(): void {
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
      forgetVault();
    });
}

function forgetVault() {
  try {
    for (const key of vaultKeys) localStorage.removeItem(key);
  } catch {
    // Storage is switched off, so that the vault could not leave anything either.
  }
}
