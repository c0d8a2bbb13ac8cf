import type { Basket } from '../../../core/models/basket/basket';
import type { CustomField } from '../../../core/models/basket/basket-parts';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { formatTime } from '../../../core/time/format-time';

type Likeness = (one: BasketProduct, other: BasketProduct) => boolean;

const isSameProduct: Likeness = (one, other) => one.name === other.name || one.equals(other);

const describeCustomization = ({ quantity, recipient, specialinstructions, choices }: BasketProduct) =>
  [quantity, recipient, specialinstructions, ...choices.map(({ name }) => name).sort()].join('\n');

const isSameLine: Likeness = (one, other) =>
  isSameProduct(one, other) && describeCustomization(one) === describeCustomization(other);

/**
 * The lines of `before` that `now` lacks. A move gives every line a new id, so they are paired by content: first those
 * that are alike in everything, then the rest by product, since a restaurant may word an option differently.
 */
export function findMissingLines(before: BasketProduct[] = [], now: BasketProduct[] = []): BasketProduct[] {
  const unpaired = [...now];
  const pairOff = (line: BasketProduct, isAlike: Likeness) => {
    const index = unpaired.findIndex((other) => isAlike(line, other));
    if (index >= 0) unpaired.splice(index, 1);
    return index >= 0;
  };
  return before.filter((line) => !pairOff(line, isSameLine)).filter((line) => !pairOff(line, isSameProduct));
}

/** By the restaurants' own clocks: noon stays noon in another time zone. */
export function hasSameWantedTime(one: Basket, other: Basket): boolean {
  const onTheClock = ({ timewanted }: Basket) =>
    timewanted ? formatTime(timewanted, 'YYYY-MM-DD h:mm A') : '';
  return onTheClock(one) === onTheClock(other);
}

/** The same mode and, for a delivery, the same door. */
export function hasSameHandoff(one: Basket, other: Basket): boolean {
  if (one.deliverymode !== other.deliverymode) return false;
  const parts = ['streetaddress', 'building', 'zipcode'] as const;
  return (
    one.isPickup() || parts.every((part) => one.deliveryaddress?.[part] === other.deliveryaddress?.[part])
  );
}

const hasDiscount = ({ coupon, appliedrewards }: Basket) => !!(coupon ?? appliedrewards?.length);

/** A discount is a promo code or a reward. */
export const hasLostDiscount = (before: Basket, now: Basket): boolean =>
  hasDiscount(before) && !hasDiscount(now);

export const hasLostTip = (before: Basket, now: Basket): boolean => !!before.tip && !now.tip;

/** The guest's answers in `before`, such as the car's colour, whose questions stand unanswered in `now`. */
export function findMissingAnswers(before: Basket, now: Basket): CustomField[] {
  const unanswered = now.customfields?.filter(({ value }) => !value).map(({ label }) => label);
  return before.customfields?.filter(({ label, value }) => value && unanswered?.includes(label)) ?? [];
}
