/*
 * Builds the calls for what hangs on a user's account: cards, addresses, favourite places and
 * orders, saved products and rewards. Each stored list has one cache rule, shared by the call that
 * reads it and those that change it. Changes send that rule with refresh set, except for saved
 * products, where they clear the key instead. Lists read through `sender` are turned into models
 * here.
 */
import { SavedProduct, SavedProductItem } from '../../models/menu/menu-parts';
import { FavoriteOrder } from '../../models/order/favorite-order';
import { OloReward } from '../../models/loyalty/olo-reward';
import { SavedBillingAccount } from '../../models/payment/payment';
import { FavoriteLocationResult } from '../../models/restaurant/restaurant-records';
import { Restaurant } from '../../models/restaurant/restaurant';
import { SavedDeliveryAddress } from '../../models/account/saved-address';
import { environment } from '../../settings/environment';
import { type Backend, type CacheRule, type ListReply, modelsOf } from '../backend';
import { calendarWindow } from '../calendar-window';
import { type Call, get, idOf, post, type Ref, remove, safe } from '../calls';
import { type Guest, queryToken, tokenOf } from './guest';

const cards: CacheRule = { ttl: 300, key: 'billing-accounts' };
const addresses: CacheRule = { ttl: 300, key: 'saved-delivery-addresses' };
const restaurants: CacheRule = { ttl: 600, key: 'fav-locs' };
const orders: CacheRule = { ttl: 600, key: 'favorite' };
const products: CacheRule = { ttl: 600, key: 'savedproducts' };
/**
 * Copies the rule, so the shared constant stays without refresh for ordinary reads.
 */
const withRefresh = (rule: CacheRule): CacheRule => ({ ...rule, refresh: true });

export const accountCalls = ({ sender, http }: Backend) => ({
  async billingAccounts(user: Guest, force = false) {
    // `force` keeps the same key and only adds the refresh, here and in the other reads.
    const reply = await sender.body<ListReply<'billingaccounts'>>(
      get`/users/${tokenOf(user)}/billingaccounts`,
      {
        cache: { ...cards, refresh: force },
      },
    );
    return modelsOf(SavedBillingAccount, reply?.billingaccounts);
  },

  // An account is addressed by its `accountid`, not its `id`: with id 1 and accountid 77 the path
  // ends in `/77`.
  deleteBillingAccount: (user: Guest, account: SavedBillingAccount | string | number) =>
    http.body(
      remove`/users/${tokenOf(user)}/billingaccounts/${typeof account === 'object' ? account.accountid! : account}`,
      // The wallet lists the same cards.
      { cache: { ...withRefresh(cards), clear: 'ppm' } },
    ),

  async deliveryAddresses(user: Guest, force = false) {
    const reply = await sender.body<ListReply<'deliveryaddresses'>>(
      get`/users/${tokenOf(user)}/userdeliveryaddresses`,
      {
        cache: { ...addresses, refresh: force },
      },
    );
    return modelsOf(SavedDeliveryAddress, reply?.deliveryaddresses);
  },

  deleteDeliveryAddress: (user: Guest, address: Ref) =>
    http.body(remove`/users/${tokenOf(user)}/userdeliveryaddresses/${address}`, {
      cache: withRefresh(addresses),
    }),

  // Asks for calendars along with the restaurants. With 2 January 2026 as today, the window runs
  // from 20260101 to 20260109.
  async favoriteLocations(user: Guest, force = false) {
    const reply = await sender.body<{ favelocations?: { restaurant: object }[] } | null>(
      get`/users/${tokenOf(user)}/favelocations`,
      {
        query: calendarWindow(7),
        cache: { ...restaurants, converter: 'restaurants', refresh: force },
      },
    );
    // Unwraps each favourite, so its own id is lost. Adding and deleting go by the restaurant's id
    // as well.
    return modelsOf(
      Restaurant,
      reply?.favelocations?.map((favorite) => favorite.restaurant),
    );
  },

  async addFavoriteLocation(user: Guest, store: Ref) {
    // Needs an object as answer, since destructuring null would reject the promise.
    const { id, name } = await http.body<Pick<FavoriteLocationResult, 'id' | 'name'>>(
      post`/users/${tokenOf(user)}/favelocations/${store}`,
      {
        cache: withRefresh(restaurants),
      },
    );
    return new FavoriteLocationResult({ id, name });
  },

  deleteFavoriteLocation: (user: Guest, store: Ref) =>
    http.body(remove`/users/${tokenOf(user)}/favelocations/${store}`, { cache: withRefresh(restaurants) }),

  // The token goes into the path and the query; the `favorite` converter does the work that
  // `modelsOf` does elsewhere.
  favoriteOrders: (user: Guest, force = false) =>
    http.model<FavoriteOrder[]>(get`/users/${tokenOf(user)}/faves`, {
      query: { authToken: queryToken(user) },
      cache: { ...orders, converter: 'favorite', refresh: force },
    }),

  async addFavoriteOrder(user: Guest, basket: Ref, description: string) {
    const reply = await sender.body<ListReply<'faves'>>(post`/users/${tokenOf(user)}/faves`, {
      body: { basketid: idOf(basket), description },
      cache: withRefresh(orders),
    });
    return modelsOf(FavoriteOrder, reply?.faves);
  },

  deleteFavoriteOrder: (user: Guest, favorite: Ref) =>
    http.body(remove`/users/${tokenOf(user)}/faves/${favorite}`, { cache: withRefresh(orders) }),

  // `savedProducts` is a constant declared further down, which works because these methods run
  // only after the module has loaded.
  async getSavedProducts(user: Guest, force = false) {
    const reply = await sender.body<ListReply<'savedproducts'>>(savedProducts('get', user), {
      cache: { ...products, refresh: force },
    });
    // The models come after the spread so that they replace the raw list, while other fields such
    // as `count` survive.
    return { ...reply, savedproducts: modelsOf(SavedProduct, reply?.savedproducts) };
  },

  async addSavedProduct(user: Guest, product: object) {
    const reply = await sender.body<object>(savedProducts('post', user), {
      body: product,
      cache: { clear: products.key },
    });
    // The product is built from what the caller passed in, not from the answer, and overrides a
    // `product` in it.
    return { ...reply, product: new SavedProductItem(product) };
  },

  async deleteSavedProduct(user: Guest, saved: Ref) {
    const { method, path } = savedProducts('delete', user);
    // The id is appended to whichever path the setting chose: `/users/T%2F1/savedproducts/4` or
    // `/users/savedproducts/4`.
    await sender.body({ method, path: path + safe`/${saved}` }, { cache: { clear: products.key } });
    return {};
  },

  async qualifyingRewards(user: Guest, store: Ref) {
    const reply = await sender.body<ListReply<'rewards'>>(get`/users/${tokenOf(user)}/qualifyingrewards`, {
      query: { vendorid: String(idOf(store)) },
      cache: { ttl: 600 },
    });
    // No cache key is given, only a lifetime, so no other call here can refresh or clear this by
    // name.
    return modelsOf(OloReward, reply?.rewards);
  },

  /** Fails when the account can't be moved over. */
  async migration(email: string): Promise<void> {
    // The answer's content is dropped; success or rejection is the whole result.
    await http.body(get`/migration`, { query: { email } });
  },

  sendEmail: (body: object) =>
    http.body(post`/reviews/notify`, { query: { clientid: environment.apiClientId }, body }),
});

/** The one path with a setting of its own for leaving out the token. */
const savedProducts = (method: string, user: Guest): Call => ({
  method,
  path: environment.supportsApiV5 ? '/users/savedproducts' : safe`/users/${tokenOf(user)}/savedproducts`,
});
