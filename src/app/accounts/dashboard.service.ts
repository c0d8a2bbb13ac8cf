import { Injectable, inject } from '@angular/core';
import { sameId } from '../core/models/ids';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import type { SavedDeliveryAddress } from '../core/models/account/saved-address';
import { RootStore } from '../state/root-state';

/** Small rules that the account pages and the finder share. */
@Injectable({ providedIn: 'root' })
export class DashboardService {
  private readonly store = inject(RootStore);

  /** Whether a restaurant wears the heart of the signed-in guest. */
  setHeartForFavoriteLocation(store?: Restaurant | null, favorites?: Restaurant[] | null): boolean {
    const { authentication } = this.store.getValue().appState;
    return Boolean(store && authentication && favorites?.some(({ id }) => sameId(id, store.id)));
  }

  /** Keeps the first address of each door. */
  filterDuplicateAddresses(addresses?: SavedDeliveryAddress[] | null): SavedDeliveryAddress[] {
    const doors = new Map<string, SavedDeliveryAddress>();
    for (const address of addresses ?? []) {
      const door = JSON.stringify([address.streetaddress, address.building]);
      if (!doors.has(door)) doors.set(door, address);
    }
    return [...doors.values()];
  }
}
