/*
 * Keeps the guest's saved lists in the store in step with the ordering backend. Reads go through
 * load and changes through change, which addNamed and remove prepare; both end in store, so that a
 * list arrives under its own action with failures handled in one place. A change is sent first and
 * its list read again afterwards, and that list also decides what a failed request really did.
 * Between calls only failedAdd is kept, which ties a repeated named add to the attempt that failed
 * before it.
 */
import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage, provesNothing } from '../../../core/http/failures';
import { findLateChange } from '../../../core/http/find-late-change';
import type { SavedDeliveryAddress } from '../../../core/models/account/saved-address';
import type { AuthenticatedUser } from '../../../core/models/account/user';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import { SavedProduct, type SavedProductItem } from '../../../core/models/menu/menu-parts';
import type { FavoriteOrder } from '../../../core/models/order/favorite-order';
import type { Order } from '../../../core/models/order/order';
import type { SavedBillingAccount } from '../../../core/models/payment/payment';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { environment } from '../../../core/settings/environment';
import { appStateFields } from '../../app/app-state-reducer';
import { ask } from '../../app/ask';
import { RootStore } from '../../root-state';
import type { AppAction, PayloadOf } from '../../store-actions';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LoyaltyFlow } from './loyalty-flow';

/**
 * The one part of a loyalty profile that is read here. All of it is optional because the profile
 * comes in as unknown.
 */
interface ProfileWithFavorite {
  user_profile?: { favorite_location_1?: string };
}

/** What each of the lists holds, by the action that stores it. */
interface SavedItems {
  FAVORITE_ORDERS: FavoriteOrder;
  SAVED_PRODUCTS: SavedProduct;
  USER_ADDRESSES: SavedDeliveryAddress;
  USER_BILLING_ACCOUNTS: SavedBillingAccount;
  USER_FAVORITE_LOCATIONS: Restaurant;
}
type ListType = keyof SavedItems;

interface Change<Item> {
  /** Recognises the item that is added or removed. */
  isItem: (listed: Item) => boolean;
  /** Whether the list shall have the item afterwards. */
  isWanted: boolean;
  /** Gives the added item. */
  send: () => Promise<Item[]>;
}

/** The list with the new favourite, which is also named. */
type FavoriteAdded = AppAction<'FAVORITE_ORDERS'> & { added?: FavoriteOrder };

/**
 * An accountid wins over an id, so one comparison serves all the lists: { accountid: 7, id: 1 }
 * gives 7, and { id: 1 } gives 1.
 */
const idOf = (item: { id?: unknown; accountid?: unknown }) => item.accountid ?? item.id;

/** What the ordering backend keeps for a guest: favourite orders and restaurants, saved products, addresses and cards. */
@Injectable({ providedIn: 'root' })
export class SavedItemFlow {
  private readonly rootStore = inject(RootStore);
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly loyalty = inject(LoyaltyFlow);

  /** With the list from before it. */
  private failedAdd?: { key: string; known: { id?: unknown }[] };

  /**
   * Keyed by action type, so that load, change and addNamed read a list in the same way. The guest
   * is looked up when a reader runs, not when the class is built, so a reader serves whoever is
   * signed in by then.
   */
  private readonly readers: { [T in ListType]: (force: boolean) => Promise<SavedItems[T][]> } = {
    FAVORITE_ORDERS: (force) => this.ordering.favoriteOrders(this.guest, force),
    SAVED_PRODUCTS: async (force) => (await this.ordering.getSavedProducts(this.guest, force)).savedproducts,
    USER_ADDRESSES: (force) => this.ordering.deliveryAddresses(this.guest, force),
    USER_BILLING_ACCOUNTS: (force) => this.ordering.billingAccounts(this.guest, force),
    USER_FAVORITE_LOCATIONS: async (force) => {
      const favorites = await this.ordering.favoriteLocations(this.guest, force);
      // The favourite from the loyalty profile comes before those of the ordering backend.
      const external = await this.findExternalFavorite();
      return external ? [external, ...favorites] : favorites;
    },
  };

  getFavoriteOrders(force = false): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.load('FAVORITE_ORDERS', force);
  }

  addFavoriteBasket(basket: Basket, name: string): Promise<FavoriteAdded> {
    return this.addNamed('FAVORITE_ORDERS', name, () =>
      this.ordering.addFavoriteOrder(this.guest, basket, name),
    );
  }

  deleteFavoriteOrder(favorite: FavoriteOrder): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.remove('FAVORITE_ORDERS', favorite, () =>
      this.ordering.deleteFavoriteOrder(this.guest, favorite),
    );
  }

  /** Saves a placed order as a favourite, without what can no longer be had. The guest's basket stays as it is. */
  addFavoriteOrder(order: Order, name: string): Promise<FavoriteAdded> {
    return this.failures.recordOnFailure(async () => {
      try {
        // This basket only carries the order's lines to addFavoriteBasket; it is not put into the
        // state here.
        const basket = await this.ordering.createBasketFromOrder(order, this.guest, true, true);
        return await this.addFavoriteBasket(basket, name);
      } catch (failure) {
        const reason = extractErrorMessage(failure) ?? 'Unable to add favorite order.';
        // Not awaited, so the caller learns of the failure without waiting for the guest to close
        // the alert. Throwing it again below lets recordOnFailure see it too.
        void ask(this.rootStore, { title: 'Error', description: [reason], button: 'Okay' });
        throw failure;
      }
    });
  }

  async getUserAddresses(force = false): Promise<void> {
    await this.load('USER_ADDRESSES', force);
  }

  async deleteUserDeliveryAddress(address: SavedDeliveryAddress): Promise<void> {
    await this.remove('USER_ADDRESSES', address, () =>
      this.ordering.deleteDeliveryAddress(this.guest, address),
    );
  }

  async getUserBillingAccounts(force = false): Promise<void> {
    await this.load('USER_BILLING_ACCOUNTS', force);
  }

  async deleteUserBillingAccount(account: SavedBillingAccount): Promise<void> {
    await this.remove('USER_BILLING_ACCOUNTS', account, () =>
      this.ordering.deleteBillingAccount(this.guest, account),
    );
  }

  async getUserFavoriteLocations(force = false): Promise<void> {
    await this.load('USER_FAVORITE_LOCATIONS', force);
  }

  async addFavoriteLocation(store: Restaurant): Promise<void> {
    // A restaurant has its id before it is added, so it can be recognised by that alone and needs
    // none of the bookkeeping in addNamed.
    await this.change('USER_FAVORITE_LOCATIONS', {
      isItem: ({ id }) => sameId(id, store.id),
      isWanted: true,
      send: async () => {
        await this.ordering.addFavoriteLocation(this.guest, store);
        // Used only when the list can't be read again after the add.
        return [store];
      },
    });
  }

  async deleteFavoriteLocation(store: Restaurant): Promise<void> {
    await this.remove('USER_FAVORITE_LOCATIONS', store, () =>
      this.ordering.deleteFavoriteLocation(this.guest, store),
    );
  }

  /**
   * Names can repeat, so a new item is one that the list lacked. An add that is repeated after a failure looks for the item
   * of the first attempt, which may have arrived since.
   */
  private async addNamed<T extends 'FAVORITE_ORDERS' | 'SAVED_PRODUCTS'>(
    type: T,
    name: string | null,
    send: () => Promise<SavedItems[T][]>,
  ) {
    // The token is part of the key, so an add by another guest, or in another session, is not
    // taken for a repeat even when type and name agree.
    const key = [type, name, this.guest.authtoken].join();
    const earlier = this.failedAdd?.key === key && this.failedAdd.known;
    // A repeat must compare with the list from before the first attempt. A fresh list could
    // already hold the item of that attempt, which would then count as known and be added a second
    // time.
    const known = earlier || ((await this.load(type, false)).payload ?? []);
    // With ids 1 and 2 known, both named "Again", a listed item 3 named "Again " is the new one,
    // while 2 is not.
    const isItem = (item: SavedItems[T]) =>
      item.name?.trim() === name?.trim() && !known.some(({ id }) => sameId(id, item.id));
    // Set before the change is sent, so that it is still there when change throws and the next
    // call can pick it up.
    this.failedAdd = { key, known };
    const action = await this.change(type, {
      isItem,
      isWanted: true,
      send: async () => {
        // Only a repeat looks first. If the item of the first attempt is in the list by now,
        // nothing is sent and that item counts as added.
        const arrived = earlier ? (await this.readers[type](true)).filter(isItem) : [];
        return arrived.length ? arrived : send();
      },
    });
    // Reached only after a success. From here on the same name means another item, not a repeat.
    this.failedAdd = undefined;
    return { ...action, added: (action.payload as SavedItems[T][]).find(isItem) };
  }

  /**
   * Items are matched by id because a list that is read again holds new objects. The empty result
   * tells change that there is nothing to put in front when it has to build the list itself.
   */
  private remove<T extends ListType>(type: T, item: SavedItems[T], send: () => Promise<unknown>) {
    return this.change(type, {
      isItem: (listed) => sameId(idOf(listed), idOf(item)),
      isWanted: false,
      send: async () => {
        await send();
        return [];
      },
    });
  }

  /** After a failure the list tells whether the change was made all the same. */
  private change<T extends ListType>(
    type: T,
    { isItem, isWanted, send }: Change<SavedItems[T]>,
  ): Promise<AppAction<T>> {
    const read = () => this.readers[type](true);
    // Gives the list if it shows the wanted outcome, otherwise undefined. After the last item is
    // removed the list is empty, which still counts as found because an empty array is truthy.
    const findChange = async () => {
      const items = await read();
      return items.some(isItem) === isWanted ? items : undefined;
    };
    return this.store(type, async () => {
      // Taken before sending, as the base for a list built by hand. With [2101] known, adding 7
      // gives [7, 2101] and removing 2101 gives []. Filtering the item out first keeps an added
      // one from appearing twice.
      const known = this.state.current[appStateFields[type]] as SavedItems[T][] | null | undefined;
      try {
        const added = await send();
        // The change is made, also when its list can't be read.
        return await read().catch(() => [...added, ...(known ?? []).filter((item) => !isItem(item))]);
      } catch (failure) {
        // A refusal may mean that there is nothing left to do.
        const changed = await (provesNothing(failure)
          ? findLateChange(findChange)
          : findChange().catch(() => null));
        // The first failure is the one to report. If the single look after a refusal fails as
        // well, that second failure has become null and ends up here.
        if (!changed) throw failure;
        return changed;
      }
    });
  }

  private load<T extends ListType>(type: T, force: boolean): Promise<AppAction<T>> {
    return this.store(type, () => this.readers[type](force));
  }

  /**
   * The cast bridges two generic types that the compiler can't relate: the items by list type and
   * the payload by action.
   */
  private store<T extends ListType>(type: T, read: () => Promise<SavedItems[T][]>): Promise<AppAction<T>> {
    return this.failures.loadForGuest(type, read as () => Promise<PayloadOf<T>>);
  }

  /**
   * Evaluated at each use, so a request is made for the guest of that moment.
   */
  private get guest(): AuthenticatedUser {
    return this.state.requireGuest();
  }

  /** The favourite restaurant in the guest's loyalty profile, where the loyalty service keeps one. */
  private async findExternalFavorite(): Promise<Restaurant | undefined> {
    const { sessionm, ssoProvider, loyaltyProvider } = environment;
    if (!sessionm) return undefined;
    // The profile already in the state is a source only when guests also sign in through SESSIONM;
    // otherwise known is false.
    const known = ssoProvider === 'SESSIONM' && (await this.findFavoriteIn(this.state.current.sessionmUser));
    // With another loyalty provider there is no newer profile to ask for, so the known favourite
    // is final.
    if (loyaltyProvider !== 'SESSIONM') return known || undefined;
    const profile = this.loyalty.getSessionMUser().then((user) => this.findFavoriteIn(user));
    // When the profile can't be read, the favourite known from before holds.
    return (await profile.catch(() => undefined)) ?? (known || undefined);
  }

  private async findFavoriteIn(profile: unknown): Promise<Restaurant | undefined> {
    const reference = (profile as ProfileWithFavorite | null | undefined)?.user_profile?.favorite_location_1;
    // A missing or empty reference ends here without a request.
    const store = reference && (await this.locationService.locationByRef(reference));
    // Marks the restaurant as coming from the loyalty profile rather than from the ordering
    // backend's favourites.
    if (store) store.externalFavorite = true;
    return store || undefined;
  }

  // The platform's interface: nothing in this app uses what follows.

  getSavedProducts(force = false): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.load('SAVED_PRODUCTS', force);
  }

  addSavedProduct(product: SavedProductItem): Promise<AppAction<'SAVED_PRODUCTS'>> {
    // The backend answers with the one product, which is wrapped and put into a list because
    // change expects the added items in that form.
    return this.addNamed('SAVED_PRODUCTS', product.name, async () => [
      new SavedProduct(await this.ordering.addSavedProduct(this.guest, product)),
    ]);
  }

  deleteSavedProduct(product: SavedProduct): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.remove('SAVED_PRODUCTS', product, () =>
      this.ordering.deleteSavedProduct(this.guest, product),
    );
  }
}
