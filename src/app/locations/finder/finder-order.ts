import { Injectable, inject, signal } from '@angular/core';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { Basket } from '../../core/models/basket/basket';
import { sameId } from '../../core/models/ids';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import { FinderService } from '../order-start/finder.service';
import type { AttemptOptions } from '../order-start/order-attempt';
import type { FirstSearchEnd } from '../search/location-search-base';
import { SearchText } from '../search/search-text';
import { FinderSearch } from './finder-search';

export interface OrderOptions extends AttemptOptions {
  /** A scheduled order that moves to another restaurant keeps its time. */
  keepsWantedTime?: boolean;
}

/** Starts an order from a finder: at the restaurant that the guest chose, or at one that delivers to an address. */
@Injectable()
export class FinderOrder {
  private readonly visit = inject(PageVisit);
  private readonly search = inject(FinderSearch);
  private readonly finderService = inject(FinderService);
  private readonly actions = inject(AppStateActions);
  private readonly store = inject(RootStore);

  readonly ordering = signal(false);
  readonly errorIncompleteDeliveryAddress = signal(false);
  readonly errorCannotDeliverToThatAddress = signal(false);
  /** Set when the search for a delivering restaurant has failed: repeats it. */
  readonly retry = signal<(() => void) | undefined>(undefined);

  /** The saved address that the search box is looking up. */
  private pendingAddress?: SavedDeliveryAddress;

  beginVisit(): void {
    this.visit.onEnd(() => {
      // The search box goes with the visit and will never answer.
      this.endAddressLookUp('overtaken');
      this.dismissFailure();
    });
  }

  /** Has the search box look up a saved address. The place that it picks then comes to `deliverTo`. */
  geocodeDeliveryAddress(address: SavedDeliveryAddress): void {
    if (this.ordering()) return;
    this.ordering.set(true);
    this.pendingAddress = address;
    this.search.searchTerm.set(new SearchText(address.toGeocodeQuery()));
  }

  /** Gives the saved address up when its look-up ends without a place. */
  endAddressLookUp(end: FirstSearchEnd): void {
    if (end === 'picked' || !this.pendingAddress) return;
    this.pendingAddress = undefined;
    if (end === 'nothing') this.refuseAddress();
    else this.ordering.set(false);
  }

  /** Starts a delivery order to a picked place, provided that it is a full address. */
  deliverTo(place: GeocodeResult, options: OrderOptions): void {
    const saved = this.pendingAddress;
    this.pendingAddress = undefined;
    if (!place.parsedAddress?.isComplete()) return this.refuseAddress();
    // A saved address has details, such as the apartment, that no look-up finds.
    const address = saved && new SavedDeliveryAddress({ ...saved, geocode: place });
    void this.setupBasket(place, { ...options, address });
  }

  /** Finds the restaurants that deliver to a place and tries them. `options.address` replaces the place's address. */
  async setupBasket(place: GeocodeResult, options: OrderOptions): Promise<void> {
    const visit = this.visit.current();
    this.ordering.set(true);
    this.dismissFailure();
    try {
      const found = await this.finderService.setupBasket(place, !!this.state.authentication);
      if (visit.hasEnded()) return;
      if (!found) return this.errorCannotDeliverToThatAddress.set(true);
      await this.basketAttempt(found.locations, { ...options, address: options.address ?? found.address });
    } catch (failure) {
      console.error('The search for a restaurant that delivers failed: ', failure);
      this.retry.set(() => void this.setupBasket(place, options));
    } finally {
      this.ordering.set(false);
    }
  }

  /** Starts the order at the first of the restaurants that takes it. Never rejects. */
  async basketAttempt(stores: Restaurant[], { keepsWantedTime, ...options }: OrderOptions): Promise<void> {
    this.ordering.set(true);
    try {
      const { address } = options;
      const candidates = address ? await this.finderService.getGeoCode(address, stores) : stores;
      const before = this.state.basket;
      await this.finderService.basketAttempt(candidates, options);
      if (keepsWantedTime && before) await this.carryOverWantedTime(before);
    } catch (failure) {
      // `FinderService` shows the guest every failure of the start but this one.
      const isRefused = Array.isArray(failure) && failure.includes('errorCannotDeliverToThatAddress');
      this.errorCannotDeliverToThatAddress.set(isRefused);
    } finally {
      this.ordering.set(false);
    }
  }

  /** Clears all that the delivery tab says about the last address. */
  resetDeliveryErrors(): void {
    this.errorIncompleteDeliveryAddress.set(false);
    this.errorCannotDeliverToThatAddress.set(false);
    this.dismissFailure();
  }

  dismissFailure(): void {
    this.retry.set(undefined);
  }

  private async carryOverWantedTime(before: Basket): Promise<void> {
    const { basket } = this.state;
    // An order at a closed restaurant is in later mode too, but has no wanted time yet.
    const time = before.inLaterMode() && before.timewanted;
    if (environment.alwaysRequireTimeSelection || !time || !basket) return;
    if (!sameId(basket.vendorid, before.vendorid)) await this.actions.setTimeWanted(time);
  }

  private refuseAddress(): void {
    this.errorIncompleteDeliveryAddress.set(true);
    this.ordering.set(false);
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
