import { Basket } from '../models/basket/basket';
import { CustomField, type DeliveryAddress } from '../models/basket/basket-parts';
import type { BasketProduct } from '../models/basket/basket-product';
import { sameId } from '../models/ids';
import type { OloReward } from '../models/loyalty/olo-reward';
import type { Restaurant } from '../models/restaurant/restaurant';
import type { DateTime } from '../time/date-time';
import { formatTime } from '../time/format-time';

/**
 * What an order consists of, wherever it goes and whoever it belongs to. Re-creating, moving or restoring an order
 * brings along all of this, and what gets lost on the way is told to the guest.
 */
export interface OrderContents {
  vendorid: Basket['vendorid'];
  mode?: string;
  /** Of a delivery. */
  address?: DeliveryAddress | null;
  /** On the restaurant's clock. Without it the order is made as soon as possible. */
  timewanted?: DateTime;
  /** The kitchen waits for the guest's word. */
  isHeld: boolean;
  lines: BasketProduct[];
  /** A promo code or a reward, never both. */
  coupon?: string;
  reward?: OloReward;
  tip: number;
  /** The restaurant's questions, with the guest's answers. */
  answers: CustomField[];
}

/** Some restaurants read the time from a custom field, which is written with the time. */
const isAnswer = ({ label }: CustomField) => label !== 'timewanted';

export const contentsOf = (basket: Basket): OrderContents => ({
  vendorid: basket.vendorid,
  mode: basket.deliverymode,
  address: basket.isPickup() ? null : basket.deliveryaddress,
  timewanted: basket.timewanted,
  isHeld: basket.inManualFireMode(),
  lines: basket.products ?? [],
  coupon: basket.coupon?.couponcode,
  reward: basket.appliedrewards?.[0],
  tip: basket.tip ?? 0,
  answers: basket.customfields?.filter(isAnswer) ?? [],
});

type Offers = Pick<Restaurant, 'canpickup' | 'supportscurbside' | 'supportsdrivethru'>;

/** The way of picking an order up that is closest to `mode` and offered by a restaurant. */
export function closestPickupMode(store?: Offers | null, mode?: string | null): string {
  const lacksCounter = mode === Basket.MODE_PICKUP && !store?.canpickup;
  if (store?.supportscurbside && (mode === Basket.MODE_CURBSIDE || lacksCounter)) return Basket.MODE_CURBSIDE;
  if (store?.supportsdrivethru && (mode === Basket.MODE_DRIVE_THRU || lacksCounter))
    return Basket.MODE_DRIVE_THRU;
  return Basket.MODE_PICKUP;
}

/** The way of handing an order over that is closest to its own and offered by a restaurant. */
export function closestMode(
  store: Restaurant | null | undefined,
  { mode, address }: Pick<OrderContents, 'mode' | 'address'>,
): string {
  if (!address) return closestPickupMode(store, mode);
  if (mode === Basket.MODE_DISPATCH && store?.supportsdispatch) return mode;
  return store?.getDeliveryMode() ?? Basket.MODE_PICKUP;
}

/** What `before` has and `now` lacks or has otherwise. */
export interface OrderDifferences {
  place: boolean;
  handoff: boolean;
  time: boolean;
  lines: BasketProduct[];
  discount: boolean;
  tip: boolean;
  /** The questions of `now` that stand unanswered, with the former answers. */
  answers: CustomField[];
}

export const compareOrders = (before: OrderContents, now: OrderContents): OrderDifferences => ({
  place: !sameId(before.vendorid, now.vendorid),
  handoff: !isSameHandoff(before, now),
  time: before.isHeld !== now.isHeld || onTheClock(before) !== onTheClock(now),
  lines: findMissingLines(before.lines, now.lines),
  discount: hasDiscount(before) && !hasDiscount(now),
  tip: !!before.tip && !now.tip,
  answers: now.answers.flatMap((question) => {
    const former = before.answers.find(({ label }) => label === question.label);
    return former?.value && !question.value ? [new CustomField({ ...question, value: former.value })] : [];
  }),
});

export function findMissingLines(before: BasketProduct[] = [], now: BasketProduct[] = []): BasketProduct[] {
  const successors = pairLines(before, now);
  return before.filter((line) => !successors.has(line));
}

/**
 * Gives each line of `before` the one that it has become in `now`. A move or a re-creation gives every line a new id, so
 * they are paired by content: first those that are alike in everything, then the rest by product, since a restaurant may
 * word an option differently.
 */
export function pairLines(before: BasketProduct[], now: BasketProduct[]): Map<BasketProduct, BasketProduct> {
  const successors = new Map<BasketProduct, BasketProduct>();
  const unpaired = [...now];
  for (const isAlike of [isSameLine, isSameProduct]) {
    for (const line of before.filter((each) => !successors.has(each))) {
      const index = unpaired.findIndex((other) => isAlike(line, other));
      if (index >= 0) successors.set(line, unpaired.splice(index, 1)[0]);
    }
  }
  return successors;
}

/** The product's name is the same in every restaurant, its id isn't. */
const isSameProduct = (one: BasketProduct, other: BasketProduct) =>
  one.name === other.name || one.equals(other);

const isSameLine = (one: BasketProduct, other: BasketProduct) =>
  isSameProduct(one, other) && describeCustomization(one) === describeCustomization(other);

const describeCustomization = ({ quantity, recipient, specialinstructions, choices }: BasketProduct) =>
  [quantity, recipient, specialinstructions, ...choices.map(({ name }) => name).sort()].join('\n');

/** By the restaurants' own clocks: noon stays noon in another time zone. */
const onTheClock = ({ timewanted }: OrderContents) =>
  timewanted ? formatTime(timewanted, 'YYYY-MM-DD h:mm A') : '';

/** The same mode and, for a delivery, the same door. */
const isSameHandoff = (one: OrderContents, other: OrderContents) =>
  one.mode === other.mode && isSameDoor(one.address, other.address);

type Door = Partial<Pick<DeliveryAddress, 'streetaddress' | 'building' | 'zipcode'>> | null | undefined;

export const isSameDoor = (one: Door, other: Door): boolean =>
  (['streetaddress', 'building', 'zipcode'] as const).every((part) => one?.[part] === other?.[part]);

const hasDiscount = ({ coupon, reward }: OrderContents) => !!(coupon ?? reward);
