import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import type { Menu } from '../../../core/models/menu/menu';
import { Restaurant } from '../../../core/models/restaurant/restaurant';
import { environment } from '../../../core/settings/environment';
import type { Place, Store } from '../../app/order-inputs';
import type { AppAction } from '../../store-actions';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';

/** Finding restaurants, choosing one to order from, and its menu. */
@Injectable({ providedIn: 'root' })
export class LocationFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly locationService = inject(ZenmurLocationService);

  /** The centre of the last search; null once that search failed, so that picking it again tries again. */
  private searchAddress: Place | null = null;
  private addressSearch?: Promise<unknown>;
  private latestSearch?: symbol;

  getLocations(latitude: number, longitude: number, radius?: number, limit?: number) {
    return this.runSearch(() => this.locationService.search(latitude, longitude, radius, limit));
  }

  getLocationsByAddress(text: string) {
    return this.runSearch(() => this.locationService.addressSearch(text));
  }

  /** Searches around a picked place; picking the same place again repeats its result without a request. */
  async setSearchLocation(address?: Place | null) {
    if (!address) throw 'address undefined';
    if (address === this.searchAddress) {
      await this.addressSearch;
      return this.state.dispatch('SEARCH_LOCATIONS', this.state.current.searchLocations ?? []);
    }
    const search = this.getLocations(address.latitude!, address.longitude!);
    [this.searchAddress, this.addressSearch] = [address, search];
    try {
      return await search;
    } catch (failure) {
      if (this.searchAddress === address) this.searchAddress = null;
      throw failure;
    }
  }

  /** A restaurant by id or slug; undefined when there is none. */
  lookUp(id: number | string): Promise<Restaurant | undefined> {
    return this.locationService.location(id);
  }

  /** Chooses a restaurant, with its menu; the order stays where it is. */
  async setLocation(chosen: Store): Promise<AppAction<'SET_LOCATION'>> {
    return this.choose(await this.readWithMenu(chosen));
  }

  /** For an order that is about to move: `choose` takes the restaurant in the very step that publishes the moved order. */
  async readWithMenu(chosen: Store): Promise<Restaurant> {
    const store = typeof chosen === 'object' ? chosen : await this.locationService.location(chosen);
    if (!store) throw new Error(`There is no restaurant ${chosen}`);
    const menu = await this.failures.recordOnFailure(() => this.readMenu(store));
    return store.menu === menu ? store : new Restaurant({ ...store, menu });
  }

  /** Chooses a restaurant that has been read with its menu. */
  choose(store: Restaurant): AppAction<'SET_LOCATION'> {
    const distance = this.findDistance(store);
    this.state.dispatch('SET_MENU', store.menu);
    return this.state.dispatch(
      'SET_LOCATION',
      store.distance === distance ? store : new Restaurant({ ...store, distance }),
    );
  }

  /**
   * Chooses an order's restaurant unless it is chosen, mostly without a request: the basket brings it along. Never fails:
   * the next refresh of the basket tries again.
   */
  async chooseFor({ vendorid, restaurant }: Basket): Promise<void> {
    if (sameId(vendorid, this.state.current.selectedLocation?.id)) return;
    if (restaurant?.menu) this.choose(restaurant);
    else await this.setLocation(vendorid).catch(() => {});
  }

  getMenu(store: Restaurant) {
    return this.failures.recordOnFailure(async () =>
      this.state.dispatch('SET_MENU', await this.readMenu(store)),
    );
  }

  /** Loads the menu that is shown before a restaurant is chosen, if the settings name one. */
  async getGlobalMenu(): Promise<void> {
    const { globalMenuId } = environment;
    if (globalMenuId) this.state.dispatch('SET_GLOBAL_MENU', await this.ordering.menu(globalMenuId));
  }

  /** The options of a product; `publish` makes it the product that is being customised. */
  getModifiers(store: Store, product: { id: number | string | null }, publish = true) {
    return this.failures.recordOnFailure(async () => {
      const groups = await this.ordering.modifier(store, product);
      if (publish) this.state.dispatch('SET_PRODUCT', groups);
      return groups;
    }, 'The options could not be read: ');
  }

  private async readMenu(store: Restaurant): Promise<Menu> {
    const menu = await this.ordering.menu(store);
    if (menu.restaurant) menu.restaurant.calendars ??= store.calendars;
    return menu;
  }

  private runSearch(search: () => Promise<Restaurant[] | undefined>): Promise<AppAction<'SEARCH_LOCATIONS'>> {
    const thisSearch = (this.latestSearch = Symbol());
    return this.failures.recordOnFailure(async () => {
      const payload = await search();
      // An earlier search may be answered later, as when the guest moves the map.
      if (thisSearch !== this.latestSearch) return { type: 'SEARCH_LOCATIONS', payload };
      return this.state.dispatch('SEARCH_LOCATIONS', payload);
    });
  }

  /** Only a search measures the distance, so the chosen restaurant keeps its own when it is looked up again. */
  private findDistance({ id, distance }: Restaurant): number | null {
    const chosen = this.state.current.selectedLocation;
    return !distance && chosen?.distance && sameId(chosen.id, id) ? chosen.distance : distance;
  }

  // The platform's interface: nothing in this app uses what follows.

  getAllLocations() {
    return this.runSearch(() => this.locationService.locations());
  }
}
