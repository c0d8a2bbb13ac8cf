/*
 * Holds what a finder lists under its tabs and swaps the restaurants when the guest moves between
 * delivery and the other tabs. Favorites and addresses are computed from the app state, so they
 * follow it without a reload. Entering delivery sets the found restaurants aside; leaving it shows
 * them again, or has the subclass search when there are none.
 */
import { Directive, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DashboardService } from '../../accounts/dashboard.service';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { Tab } from '../../core/models/screen';
import { FinderOrderBase } from './finder-order-base';

/** What a finder lists, by tab: restaurants nearby, and for a signed-in guest their own restaurants and addresses. */
@Directive()
export abstract class FinderListsBase extends FinderOrderBase {
  /** Leaves only the restaurants nearby. */
  readonly shownThroughModal = input(false);

  private readonly dashboardService = inject(DashboardService);
  private readonly favoriteLocations = toSignal(this.appStateSelectors.favoriteLocations);
  private readonly savedAddresses = toSignal(this.appStateSelectors.addresses);

  readonly currentSubTab = signal('nearby');
  /**
   * Reads `tabs`, which is initialized below; that works because a computed runs only when first
   * read.
   */
  protected readonly subTabs = computed(() => (this.shownThroughModal() ? this.tabs.slice(0, 1) : this.tabs));
  protected readonly tabs = [
    new Tab('nearby', 'Common.Labels.Nearby', true),
    new Tab('recents', 'Common.Labels.Recents', false),
    new Tab('favorites', 'Common.Labels.Favorite', false),
  ];

  /** The restaurants of the guest's latest orders. */
  protected readonly recents = signal<Restaurant[]>([]);
  /**
   * Undefined until the state has delivered favorites. `toSorted` copies, so the array in the
   * state keeps its order.
   */
  protected readonly favLocations = computed(() =>
    this.favoriteLocations()?.toSorted(this.finderService.distanceBetweenLocations),
  );
  protected readonly addresses = computed(() =>
    this.dashboardService.filterDuplicateAddresses(this.savedAddresses()),
  );
  protected readonly addressToDeliverTo = signal<SavedDeliveryAddress | undefined>(undefined);

  /** What was found for pickup, while the guest looks into delivery. */
  protected previousLocations?: Restaurant[];

  protected abstract startSearch(): Promise<void>;

  onHandoffChange(tab: string): void {
    // Must be read before `currentTab` is set, since `isDelivery` derives from it. From "carryout"
    // to "waitlist" both values are false, so the lists stay untouched.
    const wasDelivery = this.isDelivery();
    this.currentTab.set(tab);
    if (this.isDelivery() === wasDelivery) return;
    if (this.isDelivery()) {
      this.previousLocations = this.locations();
      this.clearSearchBox();
      this.resetDeliveryErrorFlags();
      this.onSubTabChange('nearby');
    } else {
      // An empty array counts as found and is shown as it is; only undefined on both sides starts
      // a search.
      const found = this.previousLocations ?? this.locations();
      if (found) this.showLocations(found);
      else void this.startSearch();
    }
  }

  onSubTabChange(id: string): void {
    this.currentSubTab.set(id);
  }

  setHeartForFavorite(store?: Restaurant | null): boolean {
    return this.dashboardService.setHeartForFavoriteLocation(store, this.favLocations());
  }

  setSelectedSavedAddress(address?: SavedDeliveryAddress): void {
    this.addressToDeliverTo.set(address);
  }
}
