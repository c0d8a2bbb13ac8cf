import { Injectable, inject, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { AttemptOptions } from '../../open-order/start/order-attempt';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import type { FirstSearchEnd } from '../search/location-search-base';
import { SearchText } from '../search/search-text';
import { FinderSearch } from './finder-search';
import { FinderService } from './finder.service';

/** Starts an order from a finder: at the restaurant that the guest chose, or at one that delivers to an address. */
@Injectable()
export class FinderOrder {
  private readonly visit = inject(PageVisit);
  private readonly search = inject(FinderSearch);
  private readonly finderService = inject(FinderService);
  private readonly store = inject(RootStore);

  readonly ordering = signal(false);
  readonly errorIncompleteDeliveryAddress = signal(false);
  readonly errorCannotDeliverToThatAddress = signal(false);
  /** Set when the search for a saved address or for a delivering restaurant has failed: repeats it. */
  readonly retry = signal<(() => void) | undefined>(undefined);

  private readonly deliveryFailedSource = new Subject<void>();
  /** An address has led to no order, for whatever reason, and the guest is still here. */
  readonly deliveryFailed = this.deliveryFailedSource.asObservable();

  /** The saved address that the search box is looking up. */
  private pendingAddress?: SavedDeliveryAddress;

  beginVisit(): void {
    this.visit.onEnd(() => {
      // The search box goes with the visit and will never answer.
      this.endAddressLookUp('overtaken');
      this.resetDeliveryErrors();
    });
  }

  /** Has the search box look up a saved address. The place that it picks then comes to `deliverTo`. */
  geocodeDeliveryAddress(address: SavedDeliveryAddress): void {
    if (this.ordering()) return;
    this.ordering.set(true);
    this.dismissFailure();
    this.pendingAddress = address;
    this.search.searchTerm.set(new SearchText(address.toGeocodeQuery()));
  }

  /** Gives the saved address up when its look-up ends without a place. */
  endAddressLookUp(end: FirstSearchEnd): void {
    const address = this.pendingAddress;
    if (end === 'picked' || !address) return;
    this.pendingAddress = undefined;
    if (end === 'nothing') return this.refuseAddress();
    this.ordering.set(false);
    if (end !== 'failed') return;
    this.retry.set(() => this.geocodeDeliveryAddress(address));
    this.deliveryFailedSource.next();
  }

  /** Starts a delivery order to a picked place, provided that it is a full address. */
  deliverTo(place: GeocodeResult, options: AttemptOptions): void {
    const saved = this.pendingAddress;
    this.pendingAddress = undefined;
    if (!place.parsedAddress?.isComplete()) return this.refuseAddress();
    // A saved address has details, such as the apartment, that no look-up finds.
    const address = saved && new SavedDeliveryAddress({ ...saved, geocode: place });
    void this.setupBasket(place, { ...options, address });
  }

  /** Finds the restaurants that deliver to a place and tries them. `options.address` replaces the place's address. */
  async setupBasket(place: GeocodeResult, options: AttemptOptions): Promise<void> {
    const visit = this.visit.current();
    this.ordering.set(true);
    this.dismissFailure();
    try {
      const found = await this.finderService.setupBasket(place, !!this.state.authentication);
      if (visit.hasEnded()) return;
      const address = options.address ?? found?.address;
      if (!found) this.errorCannotDeliverToThatAddress.set(true);
      else if (await this.basketAttempt(found.locations, { ...options, address })) return;
    } catch (failure) {
      console.error('The search for a restaurant that delivers failed: ', failure);
      if (!visit.hasEnded()) this.retry.set(() => void this.setupBasket(place, options));
    } finally {
      this.ordering.set(false);
    }
    if (!visit.hasEnded()) this.deliveryFailedSource.next();
  }

  /** Starts the order at the first of the restaurants that takes it; false when none did. Never rejects. */
  async basketAttempt(stores: Restaurant[], options: AttemptOptions): Promise<boolean> {
    const visit = this.visit.current();
    this.ordering.set(true);
    try {
      const { address } = options;
      const candidates = address ? await this.finderService.getGeoCode(address, stores) : stores;
      return await this.finderService.basketAttempt(candidates, options);
    } catch (failure) {
      // `FinderService` shows the guest every failure of the start but this one.
      const isRefused = Array.isArray(failure) && failure.includes('errorCannotDeliverToThatAddress');
      if (!visit.hasEnded()) this.errorCannotDeliverToThatAddress.set(isRefused);
      return false;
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

  private refuseAddress(): void {
    this.errorIncompleteDeliveryAddress.set(true);
    this.ordering.set(false);
    this.deliveryFailedSource.next();
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
