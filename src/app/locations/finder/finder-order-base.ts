import { Directive, type Type, computed, inject, model, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import type { AttemptOptions } from '../order-start/order-attempt';
import type { FirstSearchEnd } from '../search/location-search-base';
import { SearchText } from '../search/search-text';
import { FinderSearchBase } from './finder-search-base';

/** Starts an order: at the restaurant that the guest chose, or at one that delivers to an address. */
@Directive()
export abstract class FinderOrderBase extends FinderSearchBase {
  /** Slug of a product to open as soon as the order has begun. */
  readonly product = model<string>();

  /** From when the guest comes until they leave. */
  protected readonly isOpen = signal(false);

  protected readonly appStateSelectors = inject(AppStateSelectors);
  protected readonly authentication = toSignal(this.appStateSelectors.authentication);

  /** "carryout", "delivery" or "waitlist". */
  readonly currentTab = signal('carryout');
  protected readonly isDelivery = computed(() => this.currentTab() === 'delivery');
  /** Restaurants are searched for by region, the one that delivers by the full address. */
  protected readonly regionOnly = computed(() => !this.isDelivery());
  readonly errorIncompleteDeliveryAddress = signal(false);
  readonly errorCannotDeliverToThatAddress = signal(false);
  protected readonly ordering = signal(false);

  /** The brand's own views of the order start's dialogs. */
  protected readonly modeSelectionComponentOverride?: Type<unknown>;
  protected readonly confirmationModalOverride?: () => Promise<Type<unknown>>;

  /** One of the guest's own, on its way through the search box. */
  private confirmedAddress?: SavedDeliveryAddress;

  /** What the guest picked in the search box: the surroundings to search, or the address to deliver to. */
  selectedLocationResult(place: GeocodeResult): void {
    const saved = this.confirmedAddress;
    this.confirmedAddress = undefined;
    this.resetDeliveryErrorFlags();
    if (this.isDelivery()) {
      if (place.parsedAddress?.isComplete()) void this.setupBasket(place, saved);
      else this.refuseAddress();
    } else if (['carryout', 'waitlist'].includes(this.currentTab())) {
      this.onSubTabChange('nearby');
      // The search box asks for the same place right after; the state answers that without a second search.
      void this.search(() => this.appStateActions.setSearchLocation(place));
    } else {
      void this.beginSearchByAddress(place.address ?? '');
    }
  }

  /** Has the search box find out where one of the guest's addresses is; the order starts with its answer. */
  geocodeDeliveryAddress(address: SavedDeliveryAddress): void {
    if (this.ordering()) return;
    this.ordering.set(true);
    this.confirmedAddress = address;
    this.searchTerm.set(new SearchText(address.toGeocodeQuery()));
  }

  protected onSearchedFirst(end: FirstSearchEnd): void {
    if (end === 'picked' || !this.confirmedAddress) return;
    this.confirmedAddress = undefined;
    if (end === 'nothing') this.refuseAddress();
    this.ordering.set(false);
  }

  async setupBasket(place: GeocodeResult, saved?: SavedDeliveryAddress): Promise<void> {
    this.ordering.set(true);
    this.tryAgain.set(undefined);
    try {
      const found = await this.finderService.setupBasket(place, !!this.authentication());
      if (!this.isOpen()) return;
      if (!found) return this.errorCannotDeliverToThatAddress.set(true);
      // The guest's own address also knows the door, which no search finds.
      const address = saved ? new SavedDeliveryAddress({ ...saved, geocode: place }) : found.address;
      await this.basketAttempt(found.locations, { address });
    } catch (failure) {
      console.error('Nobody could be found who delivers: ', failure);
      this.tryAgain.set(() => void this.setupBasket(place, saved));
    } finally {
      this.ordering.set(false);
    }
  }

  async basketAttempt(stores: Restaurant[], options: AttemptOptions): Promise<void> {
    this.ordering.set(true);
    try {
      const { address } = options;
      await this.startOrder(address ? await this.finderService.getGeoCode(address, stores) : stores, {
        productSlug: this.product(),
        modeDialog: this.modeSelectionComponentOverride,
        confirmationDialog: this.confirmationModalOverride,
        ...options,
      });
    } catch (failure) {
      // Every other failure has been told by now.
      const isRefused = Array.isArray(failure) && failure.includes('errorCannotDeliverToThatAddress');
      this.errorCannotDeliverToThatAddress.set(isRefused);
    } finally {
      this.ordering.set(false);
    }
  }

  makeBasketAt(store: Restaurant, address?: SavedDeliveryAddress): void {
    if (!this.ordering()) void this.basketAttempt([store], { address });
  }

  makeCurbsideAt(store: Restaurant): void {
    if (!this.ordering()) void this.basketAttempt([store], { handoffMode: 'curbside' });
  }

  resetDeliveryErrorFlags(): void {
    this.errorIncompleteDeliveryAddress.set(false);
    this.errorCannotDeliverToThatAddress.set(false);
  }

  /** For brands that have more to do around it. */
  protected startOrder(stores: Restaurant[], options: AttemptOptions): Promise<void> {
    return this.finderService.basketAttempt(stores, options);
  }

  private refuseAddress(): void {
    this.errorIncompleteDeliveryAddress.set(true);
    this.ordering.set(false);
  }
}
