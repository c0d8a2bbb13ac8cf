/** What the ordering backend keeps for a guest. Reads always answer the list, even when it is empty. */
import { checkAvailable, type Line, lineRecord, wishFor } from '../baskets/basket-lines.ts';
import { usableOnline } from '../baskets/basket-rewards.ts';
import { basketRecord, basketOf, reorder } from '../baskets/baskets.ts';
import type { Call, Routes } from '../server/frame.ts';
import { orderRecord } from '../baskets/orders.ts';
import { savedAccount, savedGiftAccount } from '../baskets/payments.ts';
import { type Guest, guestOf, nextId } from './people.ts';
import { refusalOf, refuse } from '../server/refusals.ts';
import { restaurantById } from '../catalogue/restaurants.ts';

/**
 * Answers the lists on a guest's ordering account: past orders, favourites, billing accounts,
 * addresses, saved products and rewards. Most routes resolve the path's token to a guest first, so
 * an ended session is refused before a list is touched. Additions go to the front, and removals
 * assign a newly filtered list back to the guest. The record builders turn stored entries into the
 * backend's field names at the time of reading, so a favourite shows the present state of its
 * restaurant and products.
 */
const guestIn = ({ params }: Call) => guestOf(params['token']);

/**
 * Compares ids as strings because path parameters are text while most stored ids are numbers. It
 * returns a new array, so the caller has to assign it; an id that matches nothing leaves the
 * entries as they were.
 */
const without = <T>(list: T[], id: string, idOf: (entry: T) => unknown) =>
  list.filter((entry) => String(idOf(entry)) !== id);

export interface FavouriteOrder {
  id: number;
  name: string;
  vendorid: number;
  lines: Line[];
}

/**
 * A restaurant that can't be found leaves its name and online flag undefined instead of failing,
 * so the favourite stays in the list.
 */
function favouriteRecord({ id, name, vendorid, lines }: FavouriteOrder) {
  const restaurant = restaurantById(vendorid);
  return {
    id,
    name,
    vendorid,
    vendorname: restaurant?.name,
    disabled: false,
    online: restaurant?.supportsonlineordering,
    products: lines.map((line) => {
      const { productId: productid, ...record } = lineRecord(line);
      // Availability is found by running the check and seeing whether it refuses, always for
      // pickup, as a favourite has no handoff mode of its own.
      return { ...record, productid, disabled: !!refusalOf(() => checkAvailable(line.product, 'pickup')) };
    }),
  };
}

const faves = (guest: Guest) => ({ faves: guest.favouriteOrders.map(favouriteRecord) });

export function addFavourite(guest: Guest, name: string, vendorid: number, lines: Line[]) {
  // Copies the array, so lines later added to or taken from the basket's array don't change the
  // favourite. The line objects themselves stay shared with it.
  guest.favouriteOrders.unshift({ id: nextId(), name, vendorid, lines: [...lines] });
}

const cardNames: Record<string, string> = { VIC: 'Visa', MCC: 'Mastercard', AXC: 'Amex', DCC: 'Discover' };

/** Unlike the billing schemes, the account names a card's brand and writes its expiry as "YYYY-MM". */
function billingAccounts({ cards, giftCardAccounts }: Guest) {
  // The expiry keeps the last two digits of the year, so "29" and "2029" with month "08" both give
  // "2029-08". A card type without an entry in the names goes out as its raw code.
  const creditCards = cards.map((card) => {
    const { card_type, expiry_year, expiry_month } = card.card_details;
    return {
      ...savedAccount(card),
      cardtype: cardNames[card_type] ?? card_type,
      expiration: `20${expiry_year.slice(-2)}-${expiry_month}`,
      removable: !card.isLocked,
    };
  });
  return [...creditCards, ...giftCardAccounts.map(savedGiftAccount)];
}

export const guestListRoutes: Routes = {
  'GET /api/users/:token/recentorders': (call) => ({ orders: guestIn(call).orders.map(orderRecord) }),

  'GET /api/users/:token/faves': (call) => faves(guestIn(call)),
  'POST /api/users/:token/faves': (call) => {
    const guest = guestIn(call);
    const { basketid: id, description } = call.body;
    // The basket's id comes in the body, so the call is rebuilt with that id as its path
    // parameter, where `basketOf` gets it.
    const { restaurant, lines } = basketOf({ ...call, params: { id } });
    if (!lines.length) refuse('There is nothing in this order that could be saved.');
    addFavourite(guest, description, restaurant.id, lines);
    return faves(guest);
  },
  'DELETE /api/users/:token/faves/:id': (call) => {
    const guest = guestIn(call);
    guest.favouriteOrders = without(guest.favouriteOrders, call.params['id'], ({ id }) => id);
    return faves(guest);
  },
  'POST /api/baskets/createfromfave': ({ body, query }) => {
    // This path has no token, so the guest comes from the query instead.
    const guest = guestOf(query.get('authtoken'));
    const favourite =
      guest.favouriteOrders.find(({ id }) => String(id) === String(body.faveid)) ??
      refuse('This favorite order no longer exists.', 0, 404);
    const { vendorid, lines } = favourite;
    // Each saved line becomes a wish again and is ordered afresh. The flag is made a strict
    // boolean, so leaving it out counts as false.
    return basketRecord(reorder(vendorid, lines.map(wishFor), guest, !!body.ignoreunavailableproducts));
  },

  'GET /api/users/:token/favelocations': (call) => ({
    favelocations: guestIn(call).favouriteRestaurants.flatMap((id) => {
      const restaurant = restaurantById(id);
      return restaurant ? [{ id, name: restaurant.name, restaurant }] : [];
    }),
  }),
  'POST /api/users/:token/favelocations/:id': (call) => {
    const guest = guestIn(call);
    const { id, name } = restaurantById(call.params['id']) ?? refuse('Restaurant not found.', 0, 404);
    // Uses the number from the restaurant's record, not the path's text, since the strict
    // comparison would otherwise miss an existing entry. Adding 2101 to [2103, 2101] gives [2101,
    // 2103], without a duplicate.
    guest.favouriteRestaurants = [id, ...guest.favouriteRestaurants.filter((other) => other !== id)];
    return { id, name };
  },
  'DELETE /api/users/:token/favelocations/:id': (call) => {
    const guest = guestIn(call);
    guest.favouriteRestaurants = without(guest.favouriteRestaurants, call.params['id'], (id) => id);
    return {};
  },

  'GET /api/users/:token/billingaccounts': (call) => ({ billingaccounts: billingAccounts(guestIn(call)) }),
  'DELETE /api/users/:token/billingaccounts/:id': (call) => {
    const guest = guestIn(call);
    const { id } = call.params;
    // The lock is checked before either list changes. The id may belong to a card or a gift card,
    // so both lists are filtered; an unknown id still gets the empty answer.
    if (guest.cards.find(({ uuid }) => uuid === id)?.isLocked) refuse('This card can’t be removed.');
    guest.cards = without(guest.cards, id, ({ uuid }) => uuid);
    guest.giftCardAccounts = without(guest.giftCardAccounts, id, (account) => account.id);
    return {};
  },

  'GET /api/users/:token/userdeliveryaddresses': (call) => ({ deliveryaddresses: guestIn(call).addresses }),
  'DELETE /api/users/:token/userdeliveryaddresses/:id': (call) => {
    const guest = guestIn(call);
    guest.addresses = without(guest.addresses, call.params['id'], ({ id }) => id);
    return {};
  },

  'GET /api/users/:token/savedproducts': (call) => ({ savedproducts: guestIn(call).savedProducts }),
  'POST /api/users/:token/savedproducts': (call) => {
    const saved = {
      id: nextId(),
      name: call.body.name,
      datecreated: new Date().toISOString(),
      product: call.body,
    };
    guestIn(call).savedProducts.unshift(saved);
    return saved;
  },
  'DELETE /api/users/:token/savedproducts/:id': (call) => {
    const guest = guestIn(call);
    guest.savedProducts = without(guest.savedProducts, call.params['id'], ({ id }) => id);
    return {};
  },

  'GET /api/users/:token/qualifyingrewards': (call) => ({
    rewards: usableOnline(guestIn(call), call.origin).map(({ record }) => record),
  }),
};
