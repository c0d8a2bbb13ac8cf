/*
 * Turns three streams of the app state into signals, and these into the lists that a finder shows.
 * Each list pairs a computed view of the state with the action that requests its data; `load`
 * starts them all, which `LocationFinderBase` does for a signed-in guest outside the modal view. A
 * finder gets its own instance through `finderProviders`, so a marked address stays within that
 * finder.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type SavedDeliveryAddress, filterDuplicateAddresses } from '../../core/models/account/saved-address';
import { sameId } from '../../core/models/ids';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { injectGuestList } from '../../widgets/page/guest-list';
import { distanceBetweenLocations } from '../distance';

/** What a finder lists for a signed-in guest: favourite and recent restaurants, and saved addresses. */
@Injectable()
export class GuestPlaces {
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);

  private readonly recentOrders = toSignal(this.selectors.recent);
  private readonly favoriteLocations = toSignal(this.selectors.favoriteLocations);
  private readonly savedAddresses = toSignal(this.selectors.addresses);

  /** The restaurants of the guest's latest orders. */
  readonly recents = injectGuestList(
    computed(() => storesOf(this.recentOrders() ?? [])),
    () => this.actions.getRecentOrders(),
  );
  /**
   * `toSorted` makes a new array; sorting in place would reorder the one that the selector
   * emitted.
   */
  readonly favLocations = injectGuestList(
    computed(() => this.favoriteLocations()?.toSorted(distanceBetweenLocations)),
    () => this.actions.getUserFavoriteLocations(),
  );
  readonly addresses = injectGuestList(
    computed(() => filterDuplicateAddresses(this.savedAddresses())),
    () => this.actions.getUserAddresses(),
  );
  /** The saved address that the guest has marked. */
  readonly addressToDeliverTo = signal<SavedDeliveryAddress | undefined>(undefined);

  load(): void {
    for (const list of [this.recents, this.favLocations, this.addresses]) void list.load();
  }

  /** Undefined until the favourites have been read. */
  setHeartForFavorite(store?: Restaurant | null): boolean | undefined {
    const { entries, isKnown } = this.favLocations;
    // Without the `isKnown` check, a list that hasn't been read yet would look like "not a
    // favourite".
    return isKnown() ? entries().some(({ id }) => sameId(id, store?.id)) : undefined;
  }

  setSelectedSavedAddress(address?: SavedDeliveryAddress): void {
    this.addressToDeliverTo.set(address);
  }
}

/** Each restaurant once. */
function storesOf(orders: Order[]): Restaurant[] {
  // An order without a restaurant adds nothing.
  const stores = orders.flatMap(({ restaurant }) => restaurant ?? []);
  // A restaurant stays only at its first index: with the ids 5, 3, 5 the last one finds index 0
  // instead of 2 and is dropped. `filter` has made a new array, so sorting in place is fine here.
  return stores
    .filter((store, i) => stores.findIndex(({ id }) => sameId(id, store.id)) === i)
    .sort(distanceBetweenLocations);
}
