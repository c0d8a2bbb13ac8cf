/** What a basket costs, computed anew after every change. */
import { linePrice } from './basket-lines.ts';
import type { Basket } from './baskets.ts';
import { isDelivery } from './handoff.ts';
import { cents, sum } from '../server/money.ts';

interface Coupon {
  description: string;
  /** The least subtotal that it takes. */
  from: number;
  off: (subtotal: number) => number;
}

/** The promo codes that work. */
const coupons: Record<string, Coupon> = {
  LAKEVIEW5: { description: '$5 off orders of $15 or more', from: 15, off: () => 5 },
  WELCOME10: { description: '10% off your order', from: 0, off: (subtotal) => subtotal / 10 },
};

/**
 * Gives undefined for a code that isn't in the table.
 */
export const couponOf = (code: string): Coupon | undefined => coupons[code];

/** Sales tax on food, by state. */
const taxes: Record<string, number> = { IL: 0.1025, NY: 0.08875, CA: 0.095 };

export function totalsOf({ restaurant, lines, mode, tip, coupon, reward }: Basket) {
  const subtotal = sum(lines.map(linePrice));
  // Stays 0 without a coupon or below its least subtotal: LAKEVIEW5 takes nothing off $14.99 and
  // $5 off $15. The basket's coupon has to be a key of `coupons`, since an unknown one would throw
  // here.
  const couponOff = (coupon && subtotal >= coupons[coupon].from && coupons[coupon].off(subtotal)) || 0;
  // Capped at the subtotal, so that the taxed amount can't fall below zero.
  const discount = cents(Math.min(subtotal, couponOff + (reward?.discount(lines) ?? 0)));
  const label = coupon ?? reward?.record.label;
  // Tax is on the food after the discount, not on fees or tip. In IL, $25 less $5 leaves $20,
  // which makes $2.05. A state without a rate pays none.
  const salestax = cents((subtotal - discount) * (taxes[restaurant.state] ?? 0));
  // An empty basket pays neither the delivery nor the service fee, even in a delivery mode.
  const byHome = isDelivery(mode) && lines.length > 0;
  const customerhandoffcharge = byHome ? restaurant.deliveryfee : 0;
  // A tenth of the subtotal before discounts, up to $3: $20 of food costs $2, and from $30 on it
  // stays at $3.
  const fees = byHome
    ? [
        {
          description: 'Service Fee',
          amount: cents(Math.min(3, subtotal * 0.1)),
          note: 'This fee helps us to pack your order and to keep it warm on its way.',
        },
      ]
    : [];
  return {
    subtotal,
    discount,
    discounts: discount ? [{ description: label, amount: discount, type: coupon ? 'Coupon' : 'Reward' }] : [],
    salestax,
    taxes: [{ label: 'Sales Tax', tax: salestax }],
    fees,
    customerhandoffcharge,
    tip,
    total: sum([
      subtotal,
      -discount,
      salestax,
      customerhandoffcharge,
      tip,
      ...fees.map(({ amount }) => amount),
    ]),
  };
}
