/*
 * Builds the calls that create, read, change and validate a basket, plus two lookups of rewards
 * and loyalty schemes for it. Calls that return a basket store it under the single key `basket`,
 * whatever its id, so one basket is held at a time; only `createBasketFromOrder` can opt out. The
 * two lookups have just a lifetime and return models of their own.
 */
import type { Basket } from '../../models/basket/basket';
import { OloReward } from '../../models/loyalty/olo-reward';
import { LoyaltyScheme } from '../../models/loyalty/loyalty-scheme';
import { FavoriteOrder } from '../../models/order/favorite-order';
import { environment } from '../../settings/environment';
import { type Backend, type CacheRule, type ListReply, modelsOf } from '../backend';
import { get, idOf, post, put, type Ref, remove } from '../calls';
import { type Guest, queryToken, tokenOf } from './guest';

/** Every write answers with the whole basket, which takes the place of the one held so far. */
const replaceBasket: CacheRule = { ttl: 600, converter: 'basket', key: 'basket', refresh: true };
/**
 * For calls that send a batch of lines; deleting a single line uses the plain rule.
 */
const replaceBasketLines: CacheRule = { ...replaceBasket, rewrite: 'addToBasket' };

export const basketCalls = ({ sender, http }: Backend) => ({
  // The token travels in the body and is null for a guest: `createBasket(7)` sends `{ vendorid: 7,
  // authtoken: null }`.
  createBasket: (store: Ref, user?: Guest | null) =>
    sender.model<Basket>(post`/baskets/create`, {
      body: { vendorid: idOf(store), authtoken: user ? tokenOf(user) : null },
      cache: replaceBasket,
      share: true,
    }),

  /** Without cache headers the basket held so far stays, and the new one comes as the backend sends it. */
  async createBasketFromOrder(
    order: Ref,
    user?: Guest | null,
    ignoreUnavailable?: boolean,
    withoutCacheHeaders = false,
  ) {
    // The class decides endpoint and id field: a `FavoriteOrder` with id 12 sends `faveid: 12`,
    // anything else sends `id`. A favourite's bare id would thus be taken for an order's.
    const favorite = order instanceof FavoriteOrder;
    // Runs before any request. The function is async, so the caller sees a rejection, with a plain
    // object that has `error` but no `message`.
    if (favorite && !user) {
      throw { error: 'Authentication is required to recreate from instanceof FavoriteOrder' };
    }
    return sender.model<Basket>(favorite ? post`/baskets/createfromfave` : post`/baskets/createfromorder`, {
      query: { authtoken: queryToken(user) },
      body: { [favorite ? 'faveid' : 'id']: idOf(order), ignoreunavailableproducts: ignoreUnavailable },
      cache: withoutCacheHeaders ? undefined : replaceBasket,
    });
  },

  // `refresh` must follow the spread to override the rule's `true`; otherwise each read would be a
  // forced one.
  getBasket: (basket: Ref, force = false) =>
    sender.model<Basket>(get`/baskets/${basket}`, { cache: { ...replaceBasket, refresh: force } }),

  addToBasket: (basket: Ref, products: object[]) =>
    sender.model<Basket>(post`/baskets/${basket}/products/batch`, {
      body: { products },
      cache: replaceBasketLines,
    }),

  updateInBasket: (basket: Ref, products: object[]) =>
    sender.model<Basket>(put`/baskets/${basket}/products/batch`, {
      body: { products },
      cache: replaceBasketLines,
    }),

  deleteFromBasket: (basket: Ref, line: Ref) =>
    http.model<Basket>(remove`/baskets/${basket}/products/${line}`, { cache: replaceBasket }),

  // With manual fire the flag is sent alone: `{ ismanualfire: true, hour: 3 }` loses its hour.
  timeWanted: (basket: Ref, time: { ismanualfire?: boolean | null }) =>
    http.model<Basket>(put`/baskets/${basket}/timewanted`, {
      body: time.ismanualfire ? { ismanualfire: true } : time,
      cache: replaceBasket,
    }),

  // Deletes the wanted time that `timeWanted` puts at the same path.
  asap: (basket: Ref) =>
    sender.model<Basket>(remove`/baskets/${basket}/timewanted`, { cache: replaceBasket }),

  deliveryAddress: (basket: Ref, address: object) =>
    sender.model<Basket>(put`/baskets/${basket}/deliveryaddress`, { body: address, cache: replaceBasket }),

  dispatchAddress: (basket: Ref, address: object) =>
    sender.model<Basket>(put`/baskets/${basket}/dispatchaddress`, { body: address, cache: replaceBasket }),

  deliveryMode: (basket: Ref, deliverymode: string) =>
    sender.model<Basket>(put`/baskets/${basket}/deliverymode`, {
      body: { deliverymode },
      cache: replaceBasket,
    }),

  // Needs the basket itself, not just an id, because the query may take its time mode and delivery
  // mode.
  validate: (basket: Basket) =>
    http.model<Basket>(post`/baskets/${basket}/validate`, {
      query: environment.precheckValidateBasketValidity
        ? {
            zenmur: 'timemode-support',
            zenmur_timemode: basket.timemode,
            zenmur_deliverymode: basket.deliverymode,
          }
        : {},
      body: {},
      cache: replaceBasket,
    }),

  // Here and in `deleteCustomField` the field comes first and the basket second, unlike in the
  // calls around them.
  updateCustomField: (field: object, basket: Ref) =>
    http.model<Basket>(put`/baskets/${basket}/customfields`, { body: field, cache: replaceBasket }),

  deleteCustomField: (field: Ref, basket: Ref) =>
    http.model<Basket>(remove`/baskets/${basket}/customfields/${field}`, { cache: replaceBasket }),

  applyTip: (basket: Ref, amount: number) =>
    http.model<Basket>(put`/baskets/${basket}/tip`, { body: { amount }, cache: replaceBasket }),

  applyCoupon: (basket: Ref, couponcode: string) =>
    http.model<Basket>(put`/baskets/${basket}/coupon`, { body: { couponcode }, cache: replaceBasket }),

  removeCoupon: (basket: Ref) =>
    http.model<Basket>(remove`/baskets/${basket}/coupon`, { cache: replaceBasket }),

  // Applying goes by membership and reference, as a list of one.
  applyReward: (basket: Ref, reward: OloReward) =>
    http.model<Basket>(put`/baskets/${basket}/loyaltyrewards/byref`, {
      body: { membershipid: reward.getMemebershipId(), references: [reward.getReference()] },
      cache: replaceBasket,
    }),

  // Removing goes by `rewardid` instead, so a reward object can't simply be put into the path as
  // other references are.
  removeReward: (basket: Ref, reward: OloReward | string | number) =>
    http.model<Basket>(
      remove`/baskets/${basket}/loyaltyrewards/${typeof reward === 'object' ? reward.rewardid : reward}`,
      { cache: replaceBasket },
    ),

  /** Moves the basket to another restaurant; lines that it doesn't sell are named in the answer. */
  async transfer(basket: Ref | null | undefined, store: Ref | null | undefined) {
    // An id of 0 or an empty string counts as not set, too. The check rejects before anything is
    // sent.
    if (!basket || !store) {
      throw new Error("Warning: Attempted basket transfer but basket or new location isn't set");
    }
    return http.model<Basket>(post`/baskets/${basket}/transfer`, {
      body: { vendorid: idOf(store) },
      cache: { ...replaceBasket, rewrite: 'transferBasket' },
    });
  },

  // The membership id becomes a string for the query, so 9 and `'9'` give the same request.
  async basketQualifyingRewards(user: Guest, basket: Ref, membershipId: string | number) {
    const reply = await sender.body<ListReply<'rewards'>>(get`/baskets/${basket}/loyaltyrewards/qualifying`, {
      query: { membershipid: String(membershipId), authtoken: queryToken(user) },
      cache: { ttl: 600 },
    });
    return modelsOf(OloReward, reply?.rewards);
  },

  async loyaltySchemes(user: Guest, basket: Ref) {
    const reply = await sender.body<ListReply<'schemes'>>(get`/baskets/${basket}/loyaltyschemes`, {
      query: { authtoken: queryToken(user) },
      cache: { ttl: 600 },
    });
    // Only the first scheme is used. Without one the model is built from undefined, so callers
    // still get a `LoyaltyScheme`.
    return new LoyaltyScheme(reply?.schemes?.[0]);
  },
});
