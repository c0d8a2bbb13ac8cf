import { sameId } from '../../core/models/ids';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app/app-state-reducer';
import type { Store } from './actions-frame';
import { FavoriteLocationActions } from './favorite-location-actions';

interface Place {
  latitude?: number;
  longitude?: number;
}

/** Finding restaurants, choosing one to order from, and its menu. */
export abstract class LocationActions extends FavoriteLocationActions {
  /** The place searched around last; null once that search failed, so that picking it again tries again. */
  protected searchAddress: Place | null = null;
  private addressSearch?: Promise<unknown>;
  private latestSearch?: symbol;

  getLocations(latitude: number, longitude: number, radius?: number, limit?: number) {
    return this.searched(() => this.zenmurLocationService.search(latitude, longitude, radius, limit));
  }

  getAllLocations() {
    return this.searched(() => this.zenmurLocationService.locations());
  }

  getLocationsByAddress(text: string) {
    return this.searched(() => this.zenmurLocationService.addressSearch(text));
  }

  /** Searches around a picked place; the same one again brings back what it gave. */
  async setSearchLocation(address?: Place | null) {
    if (!address) throw 'address undefined';
    if (address === this.searchAddress) {
      await this.addressSearch;
      return this.dispatch('SEARCH_LOCATIONS', this.appState.searchLocations ?? []);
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

  /** Looks a restaurant up by id or slug and, unless told not to, takes the guest's order there. */
  async getLocation(id: number | string, startOrder = true): Promise<Restaurant | AppAction | undefined> {
    const store = await this.zenmurLocationService.location(id);
    return store && startOrder ? this.orderFrom(store) : store;
  }

  /** Brings the chosen restaurant up to date. */
  async refreshLocation() {
    const id = this.appState.selectedLocation?.id;
    return id ? this.chooseAgain(id) : undefined;
  }

  /** Chooses a restaurant, with its menu; the order stays where it is. */
  async setLocation(chosen: Store): Promise<AppAction<'SET_LOCATION'>> {
    const store = typeof chosen === 'object' ? chosen : await this.zenmurLocationService.location(chosen);
    if (!store) throw new Error(`There is no restaurant ${chosen}`);
    const { payload: menu } = await this.getMenu(store);
    return this.dispatch('SET_LOCATION', store.menu === menu ? store : new Restaurant({ ...store, menu }));
  }

  getMenu(store: Restaurant) {
    return this.recorded(async () => {
      const menu = await this.oloOrderingService.menu(store);
      if (menu.restaurant) menu.restaurant.calendars ??= store.calendars;
      return this.dispatch('SET_MENU', menu);
    });
  }

  /** The menu to show before a restaurant is chosen, where the settings name one. */
  async getGlobalMenu(): Promise<void> {
    const { globalMenuId } = environment;
    if (globalMenuId) this.dispatch('SET_GLOBAL_MENU', await this.oloOrderingService.menu(globalMenuId));
  }

  /** The options of a product; `publish` makes it the product that is being customised. */
  getModifiers(store: Store, product: { id: number | string | null }, publish = true) {
    return this.recorded(async () => {
      const groups = await this.oloOrderingService.modifier(store, product);
      if (publish) this.dispatch('SET_PRODUCT', groups);
      return groups;
    }, 'The options could not be read: ');
  }

  /** As `getLocation`, unless the guest chooses a restaurant meanwhile. */
  protected async chooseAgain(id: number | string) {
    const { selectedLocation: chosen } = this.appState;
    const store = await this.zenmurLocationService.location(id);
    return store && this.appState.selectedLocation === chosen ? this.orderFrom(store) : store;
  }

  private searched(search: () => Promise<Restaurant[] | undefined>): Promise<AppAction<'SEARCH_LOCATIONS'>> {
    const own = (this.latestSearch = Symbol());
    return this.recorded(async () => {
      const payload = await search();
      // An earlier search may be answered later, as when the guest moves the map.
      if (own !== this.latestSearch) return { type: 'SEARCH_LOCATIONS', payload };
      return this.dispatch('SEARCH_LOCATIONS', payload);
    });
  }

  private async orderFrom(store: Restaurant) {
    const { basket } = this.appState;
    if (!basket) {
      // The restaurant is chosen all the same; adding a product tries again.
      await this.createBasket(store).catch(() => {});
    } else if (!sameId(basket.vendorid, store.id)) {
      await this.moveOrderTo(store);
    }
    return this.setLocation(store);
  }

  private async moveOrderTo(store: Restaurant) {
    if (store.supportsbaskettransfers) {
      await this.transferBasket(store).catch(() => {});
      // Once the order is there, what failed after the move costs the guest no lines.
      if (sameId(this.appState.basket?.vendorid, store.id)) return;
    }
    this.clearBasket();
    await this.createBasket(store);
  }
}
