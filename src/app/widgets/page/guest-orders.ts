import { Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { extractErrorMessage } from '../../core/http/failures';
import { loggable } from '../../core/http/without-tokens';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { RootStore } from '../../state/root-state';
import { injectGuestList } from './guest-list';

/** The guest's favourite and recent orders, which pages of many areas read again. */
@Injectable({ providedIn: 'root' })
export class GuestOrders {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);

  readonly favorites = injectGuestList(toSignal(inject(AppStateSelectors).favoriteOrders), () =>
    this.actions.getFavoriteOrders(),
  );

  /** Reloads both lists of a signed-in guest. Never fails: they keep what they had. */
  async refresh(): Promise<void> {
    if (!this.store.getValue().appState.authentication) return;
    try {
      await this.favorites.load();
      await this.actions.getRecentOrders();
    } catch (failure) {
      console.log('err: ', extractErrorMessage(failure) ?? loggable(failure));
    }
  }
}
