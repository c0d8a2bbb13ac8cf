/** The calls that make, fill, move and change baskets. Each answers the basket with new totals. */
import { check } from './basket-check.ts';
import { checkAvailable, lineOf, type Wish, wishFor } from './basket-lines.ts';
import { usableOnline } from './basket-rewards.ts';
import { couponOf, totalsOf } from './basket-totals.ts';
import { asapOrLater, type Basket, basketOf, basketRecord, openBasket, orderingAt } from './baskets.ts';
import type { Call, Routes } from '../server/frame.ts';
import { checkAddress, checkMode, checkTime, isDelivery, isOffered, isOpen, type Mode } from './handoff.ts';
import { cents } from '../server/money.ts';
import { guestOf, guestOrNobody } from '../guests/people.ts';
import type { AddressRecord, RestaurantRecord } from '../server/records.ts';
import { refusalOf, refuse } from '../server/refusals.ts';
import type { RequestBody } from '../server/request-body.ts';

/** Applies a change and answers the changed basket. */
const change = (apply: (basket: Basket, call: Call) => void) => (call: Call) => {
  // The record is made after the change, so its totals include it. A refusal thrown by `apply`
  // passes through, and no basket is answered.
  const basket = basketOf(call);
  apply(basket, call);
  return basketRecord(basket);
};

/** Adds or changes lines one by one: those that are refused are named, the others stay. */
const changeLines = (apply: (basket: Basket, wish: Wish) => void) => (call: Call) => {
  const basket = basketOf(call);
  const errors = (call.body.products as Wish[]).flatMap((wish) => {
    // `refusalOf` turns a thrown refusal into a value, so the loop goes on: if the second of three
    // wishes is refused, the first and third stay and `errors` has one entry.
    const refusal = refusalOf(() => apply(basket, wish));
    return refusal ? [{ message: refusal.message }] : [];
  });
  // With no errors this spreads 0, which adds nothing, so the key is absent rather than an empty
  // list.
  return { basket: basketRecord(basket), ...(errors.length && { errors }) };
};

/**
 * All checks come before the first assignment, so a refused mode leaves the basket as it was.
 */
function setMode(basket: Basket, mode: Mode, address?: AddressRecord) {
  checkMode(basket.restaurant, mode);
  if (address) checkAddress(basket.restaurant, address);
  for (const { product } of basket.lines) checkAvailable(product, mode);
  basket.mode = mode;
  // Switching between kinds of delivery without a new address keeps the former one; any other mode
  // drops it.
  basket.address = isDelivery(mode) ? (address ?? basket.address) : undefined;
}

/** Brings the lines that can be had to another restaurant, and names the others. */
function moveTo(basket: Basket, restaurant: RestaurantRecord): string[] {
  // Taken out first, because the steps below overwrite these fields and still need the old values.
  const { mode, address, timewanted, lines } = basket;
  basket.restaurant = restaurant;
  // Deliveries start as pickup here too, since the new restaurant has yet to accept the address.
  // The lines are then checked for that mode.
  if (!isOffered(restaurant, mode) || isDelivery(mode)) basket.mode = 'pickup';
  basket.lines = [];
  // The filter works by its side effect: a line that fits is pushed into the basket, and one that
  // is refused counts as left over.
  const left = lines.filter((line) =>
    refusalOf(() => basket.lines.push(lineOf(restaurant.id, basket.mode, wishFor(line)))),
  );
  basket.address = undefined;
  // Tries to restore the delivery. If the address or a line is refused, the refusal is dropped and
  // the basket stays on pickup without an address.
  if (address) refusalOf(() => setMode(basket, restaurant.candeliver ? 'delivery' : 'dispatch', address));
  // Runs after the mode is settled, because whether a time is possible depends on it.
  if (!timewanted || !isOpen(restaurant, basket.mode, timewanted)) {
    basket.timewanted = undefined;
    basket.timemode = asapOrLater(restaurant, basket.mode);
  }
  return left.map(({ product }) => product.name);
}

const pad = (part: unknown) => String(part).padStart(2, '0');

function setTime(basket: Basket, { year, month, day, hour, minute, ismanualfire }: RequestBody) {
  const { restaurant, mode } = basket;
  if (ismanualfire) {
    if (!restaurant.supportedtimemodes.includes('manualfire'))
      refuse(`${restaurant.name} can't hold orders until you arrive.`);
    Object.assign(basket, { timemode: 'manualfire', timewanted: undefined });
    return;
  }
  // Year 2031, month 3, day 5, hour 0 and minute 30 become "20310305 00:30"; the padding keeps
  // each part at a fixed width.
  const time = `${year}${pad(month)}${pad(day)} ${pad(hour)}:${pad(minute)}`;
  checkTime(restaurant, mode, time);
  Object.assign(basket, { timemode: 'advance', timewanted: time });
}

function setAsap(basket: Basket) {
  const { restaurant, mode } = basket;
  if (!isOpen(restaurant, mode))
    refuse(`${restaurant.name} is closed right now. Please choose a later time.`);
  Object.assign(basket, { timemode: 'asap', timewanted: undefined });
}

function applyCoupon(basket: Basket, entered: unknown) {
  // Spaces and case don't matter for the lookup, while the refusal quotes the code as it was
  // typed.
  const code = String(entered).trim().toUpperCase();
  const coupon = couponOf(code) ?? refuse(`We don't know the promo code "${entered}".`);
  if (basket.reward) refuse("Promo codes can't be combined with rewards.");
  // A subtotal exactly at the limit is enough.
  if (totalsOf(basket).subtotal < coupon.from)
    refuse(`This promo code needs an order of at least $${coupon.from}.`);
  basket.coupon = code;
}

function applyReward(basket: Basket, { body, origin }: Call) {
  const [reference] = body.references;
  const guest = basket.guest ?? refuse('Please sign in to use your rewards.');
  if (basket.coupon) refuse("Rewards can't be combined with promo codes.");
  const reward =
    usableOnline(guest, origin).find(({ record }) => record.reference === String(reference)) ??
    refuse('This reward is no longer available.');
  // A discount of 0 means that no line fits. The basket keeps the reward itself, not an amount, so
  // the discount can be worked out again from other lines.
  if (!reward.discount(basket.lines)) refuse(`Nothing in your bag fits the reward "${reward.record.label}".`);
  basket.reward = reward;
}

/**
 * The keys join method and path, and parts with a colon arrive in `params`. Calls wrapped in
 * `change` answer the bare basket; the others shape their own answer.
 */
export const basketRoutes: Routes = {
  'POST /api/baskets/create': ({ body }) =>
    basketRecord(openBasket(body.vendorid, guestOrNobody(body.authtoken))),
  'GET /api/baskets/:id': (call) => basketRecord(basketOf(call)),
  'POST /api/baskets/:id/validate': change(check),
  'POST /api/baskets/:id/transfer': (call) => {
    const basket = basketOf(call);
    const itemsnottransferred = moveTo(basket, orderingAt(call.body.vendorid));
    return { basket: basketRecord(basket), itemsnottransferred };
  },

  'POST /api/baskets/:id/products/batch': changeLines((basket, wish) => {
    basket.lines.push(lineOf(basket.restaurant.id, basket.mode, wish));
  }),
  'PUT /api/baskets/:id/products/batch': changeLines((basket, wish) => {
    // An unknown id gives -1, and no line stands there, so the refusal follows. Ids are compared
    // as text, as they may come as numbers or strings.
    const at = basket.lines.findIndex(({ id }) => String(id) === String(wish.productid));
    const line = basket.lines[at] ?? refuse('This item is no longer in your bag.');
    // In this call `productid` names the line in the bag, but `lineOf` needs the product on the
    // menu, so it is swapped. Passing `line.id` lets the new line keep its id, and it also keeps
    // its place.
    const asked = { ...wish, productid: line.product.id };
    basket.lines[at] = lineOf(basket.restaurant.id, basket.mode, asked, line.id);
  }),
  'DELETE /api/baskets/:id/products/:line': change((basket, { params }) => {
    // Removing a line that is already gone changes nothing and isn't refused.
    basket.lines = basket.lines.filter(({ id }) => String(id) !== params['line']);
  }),

  'PUT /api/baskets/:id/deliverymode': change((basket, { body }) => setMode(basket, body.deliverymode)),
  'PUT /api/baskets/:id/deliveryaddress': change((basket, { body }) => setMode(basket, 'delivery', body)),
  'PUT /api/baskets/:id/dispatchaddress': change((basket, { body }) => setMode(basket, 'dispatch', body)),
  'PUT /api/baskets/:id/timewanted': change((basket, { body }) => setTime(basket, body)),
  'DELETE /api/baskets/:id/timewanted': change(setAsap),
  'PUT /api/baskets/:id/customfields': change((basket, { body }) => {
    basket.answers[body.id] = body.value;
  }),
  'DELETE /api/baskets/:id/customfields/:field': change((basket, { params }) => {
    delete basket.answers[params['field']];
  }),

  'PUT /api/baskets/:id/tip': change((basket, { body }) => {
    // Written as a negation so that NaN is caught too: "abc" and -1 are refused, 0 passes.
    if (!(Number(body.amount) >= 0)) refuse('Please enter a valid tip.');
    basket.tip = cents(Number(body.amount));
  }),
  'PUT /api/baskets/:id/coupon': change((basket, { body }) => applyCoupon(basket, body.couponcode)),
  'DELETE /api/baskets/:id/coupon': change((basket) => {
    basket.coupon = undefined;
  }),
  'PUT /api/baskets/:id/loyaltyrewards/byref': change(applyReward),
  'DELETE /api/baskets/:id/loyaltyrewards/:reward': change((basket) => {
    basket.reward = undefined;
  }),
  'GET /api/baskets/:id/loyaltyrewards/qualifying': (call) => {
    const { lines } = basketOf(call);
    const usable = usableOnline(guestOf(call.query.get('authtoken')), call.origin);
    return { rewards: usable.filter(({ discount }) => discount(lines)).map(({ record }) => record) };
  },
  'GET /api/baskets/:id/loyaltyschemes': ({ query, origin }) => {
    const guest = guestOrNobody(query.get('authtoken'));
    const membership = guest && {
      id: guest.profile.user_id,
      membershipnumber: guest.profile.user_as_qrcode,
      rewards: usableOnline(guest, origin).map(({ record }) => record),
    };
    // Someone who isn't signed in gets an empty list, not a refusal.
    return { schemes: membership ? [{ id: 1, name: 'Orbello', membership }] : [] };
  },
};
