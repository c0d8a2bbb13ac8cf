import { sameId } from '../../core/models/ids';
import { Restaurant } from '../../core/models/restaurant';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app-state-reducer';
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
      return this.dispatch('SEARCH_LOCATIONS', this.appState.searchLocations ?? []);
    }
    this.searchAddress = address;
    try {
      return await this.getLocations(address.latitude!, address.longitude!);
    } catch (failure) {
      if (this.searchAddress === address) this.searchAddress = null;
      throw failure;
    }
  }

  /** Looks a restaurant up by id or slug and, unless told not to, takes the guest's order there. */
  async getLocation(id: number | string, startOrder = true): Promise<Restaurant | AppAction | undefined> {
    const store = await this.zenmurLocationService.location(id);
    if (!store || !startOrder) return store;
    const { basket } = this.appState;
    if (!basket) {
      // The restaurant is chosen all the same; adding a product tries again.
      await this.createBasket(store).catch(() => {});
    } else if (!sameId(basket.vendorid, store.id)) {
      await this.moveOrderTo(store);
    }
    return this.setLocation(store);
  }

  /** Brings the chosen restaurant up to date. */
  async refreshLocation() {
    const id = this.appState.selectedLocation?.id;
    return id ? this.getLocation(id) : undefined;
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

  private searched(search: () => Promise<Restaurant[] | undefined>) {
    return this.recorded(async () => this.dispatch('SEARCH_LOCATIONS', await search()));
  }

  private async moveOrderTo(store: Restaurant) {
    if (store.supportsbaskettransfers) {
      const isMoved = await this.transferBasket(store).then(
        () => true,
        () => false,
      );
      if (isMoved) return;
    }
    this.clearBasket();
    await this.createBasket(store);
  }
}
