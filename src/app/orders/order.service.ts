import { Injectable, inject } from '@angular/core';
import type { Basket } from '../core/models/basket/basket';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore } from '../state/root-state';

/** What pages of several areas need to know and do about the guest's orders. */
@Injectable({ providedIn: 'root' })
export class OrderService {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);

  /** Reloads a signed-in guest's favourite and recent orders. Never fails: the lists keep what they had. */
  async doRefresh(): Promise<void> {
    if (!this.store.getValue().appState.authentication) return;
    try {
      await this.actions.getFavoriteOrders();
      await this.actions.getRecentOrders();
    } catch (failure) {
      console.log('err: ', failure);
    }
  }

  /** Where the order is handed over, in one line; empty while that is unknown. */
  getFullAddress(store: Restaurant | null | undefined, basket: Basket | null | undefined): string {
    if (basket?.isPickup()) {
      return store ? `${store.streetaddress} ${store.city}, ${store.state} ${store.zip}` : '';
    }
    const address = basket?.deliveryaddress;
    return address ? `${address.streetaddress} ${address.city}, ${address.zipcode}` : '';
  }
}
