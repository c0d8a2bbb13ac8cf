/** Open orders, and how the backend writes them. */
import { randomUUID } from 'node:crypto';
import { type Line, lineOf, lineRecord, type Wish } from './basket-lines.ts';
import type { BasketReward } from './basket-rewards.ts';
import { couponOf, totalsOf } from './basket-totals.ts';
import type { Call } from '../server/frame.ts';
import { earliestReady, isOpen, minutesFor, type Mode, type TimeMode } from './handoff.ts';
import { extras } from '../catalogue/menu.ts';
import type { Guest } from '../guests/people.ts';
import type { AddressRecord, RestaurantRecord } from '../server/records.ts';
import { refusalOf, refuse } from '../server/refusals.ts';
import { restaurantById } from '../catalogue/restaurants.ts';

/**
 * The one mutable object behind an open order. Prices and ready times aren't kept in it but worked
 * out from it by `totalsOf` and `readyTime`.
 */
export interface Basket {
  id: string;
  restaurant: RestaurantRecord;
  guest?: Guest;
  lines: Line[];
  mode: Mode;
  /**
   * Needed only for the two delivery modes, where `check` insists on it.
   */
  address?: AddressRecord;
  timemode: TimeMode;
  /** "YYYYMMDD HH:mm" on the restaurant's clock. */
  timewanted?: string;
  tip: number;
  /**
   * A key of the coupon table; `totalsOf` relies on that.
   */
  coupon?: string;
  reward?: BasketReward;
  /** Answers to the restaurant's questions, by their ids. */
  answers: Record<string, string | null>;
  /** The placed order that this basket changes. */
  changes?: string;
}

/**
 * Holds a basket from `openBasket` until `closeBasket`, in memory only, so a restart of the
 * process loses the open ones.
 */
const baskets = new Map<string, Basket>();

/**
 * Refuses with 209 once the basket is closed, which is also what a second submit of the same
 * basket meets.
 */
export const basketOf = ({ params }: Call): Basket =>
  baskets.get(params['id']) ?? refuse('This order can no longer be changed. Please start a new one.', 209);

/**
 * Only takes the basket out of the map. The object lives on inside the order that `place` made of
 * it.
 */
export const closeBasket = ({ id }: Basket) => baskets.delete(id);

/** The restaurant, if it takes orders. */
export function orderingAt(vendorid: unknown): RestaurantRecord {
  const restaurant = restaurantById(String(vendorid)) ?? refuse('Restaurant not found.', 0, 404);
  // Both flags have to be set. The restaurant's own message is preferred to the general one.
  if (!restaurant.isavailable || !restaurant.supportsonlineordering)
    refuse(restaurant.availabilitymessage ?? `${restaurant.name} doesn't take online orders.`);
  return restaurant;
}

/**
 * A closed restaurant starts a basket in 'advance', for which `check` then demands a time.
 */
export const asapOrLater = (restaurant: RestaurantRecord, mode: Mode) =>
  isOpen(restaurant, mode) ? 'asap' : 'advance';

/**
 * Starts as an empty pickup basket. A restaurant that takes no orders is refused before anything
 * is stored.
 */
export function openBasket(vendorid: unknown, guest?: Guest): Basket {
  const restaurant = orderingAt(vendorid);
  const basket: Basket = {
    id: randomUUID(),
    restaurant,
    guest,
    lines: [],
    mode: 'pickup',
    timemode: asapOrLater(restaurant, 'pickup'),
    tip: 0,
    answers: {},
  };
  baskets.set(basket.id, basket);
  return basket;
}

/** The restaurant's questions with the guest's answers. */
export const questionsOf = ({ restaurant, answers }: Basket) =>
  restaurant.customfields.map((field) => ({
    id: field.id,
    label: field.label,
    isrequired: field.required,
    validationregex: field.validationregex,
    scope: field.qualificationcriteria,
    value: answers[field.id] ?? null,
  }));

/** Products that go well with what is in the basket. */
const crossSells = ({ lines }: Basket) =>
  extras
    .filter((id) => !lines.some(({ product }) => product.chainproductid === id))
    .map((chainproductid) => ({ chainproductid }));

/**
 * When the food would be ready, or null while an 'advance' or 'manualfire' basket has no time yet;
 * `place` then falls back on `earliestReady`.
 */
export function readyTime(basket: Basket): string | null {
  const { restaurant, mode, timemode, timewanted } = basket;
  const earliest = earliestReady(restaurant, mode);
  // Comparing as text works because the format runs from year to minute at a fixed width. With
  // 12:15 as the earliest, a wish for 13:00 stands, while one for 12:05 becomes 12:15.
  if (timewanted && timewanted > earliest) return timewanted;
  return timewanted || timemode === 'asap' ? earliest : null;
}

/**
 * Computes totals, questions and ready times at each call, so two records of an unchanged basket
 * can differ as the clock moves on.
 */
export function basketRecord(basket: Basket) {
  const { id, restaurant, lines, coupon, reward, timemode, timewanted, mode, address } = basket;
  return {
    id,
    vendorid: restaurant.id,
    products: lines.map(lineRecord),
    ...totalsOf(basket),
    coupon: coupon ? { couponcode: coupon, description: couponOf(coupon)?.description } : null,
    appliedrewards: reward ? [{ ...reward.record, applied: true }] : [],
    customfields: questionsOf(basket),
    deliverymode: mode,
    deliveryaddress: address ?? null,
    timemode,
    timewanted: timewanted ?? null,
    readytime: readyTime(basket),
    earliestreadytime: earliestReady(restaurant, mode),
    leadtimeestimateminutes: minutesFor(mode),
    allowstip: restaurant['supportstip'],
    zenmur: {
      cross_sell: crossSells(basket),
      products: lines.map(({ id: line, product }) => ({
        id: line,
        unavailablehandoffmodes: product.unavailablehandoffmodes,
      })),
    },
  };
}

/** A new basket with the lines of an earlier one; what can't be had any more stops it, unless it is to be left out. */
export function reorder(
  vendorid: unknown,
  wishes: Wish[],
  guest: Guest | undefined,
  leaveOut: boolean,
): Basket {
  // The new basket is in pickup mode whatever the earlier order used, so the lines below are
  // checked for pickup. A refusal by `openBasket` itself isn't caught and ends the reorder, even
  // with `leaveOut`.
  const basket = openBasket(vendorid, guest);
  // Each wish is tried by itself, so one refusal doesn't keep out the others. `lineOf` refuses
  // before `push` runs, so nothing half-made gets in, and `?? []` drops the wishes that succeeded.
  const refusals = wishes.flatMap(
    (wish) => refusalOf(() => basket.lines.push(lineOf(basket.restaurant.id, basket.mode, wish))) ?? [],
  );
  // With `leaveOut` the basket may come back short, or even empty.
  if (!refusals.length || leaveOut) return basket;
  // `openBasket` has already stored the basket, so without this a partly filled one would stay in
  // the map.
  closeBasket(basket);
  // All messages are joined, but just one number can be sent, that of the first refusal: a missing
  // product (211) followed by a sold-out one (250) gives 211.
  const { error } = refusals[0].body as { error: { num: number } };
  refuse(refusals.map(({ message }) => message).join(' '), error.num);
}
