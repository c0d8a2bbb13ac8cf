/*
 * Checks which cost rows a basket gets, in what order and with what sign. Each case is flattened
 * to one string, so a missing, extra or misplaced row fails it.
 */
import { Basket } from '../../../core/models/basket/basket';
import { checkoutCostRows } from './cost-rows';

/**
 * A case's fields override the defaults. The translator returns the last part of the key, so
 * Common.Labels.Tax reads as Tax.
 */
const rowsOf = (fields: object) =>
  checkoutCostRows(new Basket({ subtotal: 10, salestax: 0, total: 10, ...fields }), (key) =>
    key.split('.').at(-1)!,
  )
    .map(({ label, sign = '', amount }) => `${label} ${sign}${amount}`)
    .join(', ');

it.each([
  [{}, 'Subtotal 10, Tax 0, order_total 10'],
  [{ deliverymode: 'pickup', customerhandoffcharge: 3, tip: 2 }, 'Subtotal 10, Tax 0, Tip 2, order_total 10'],
  [
    { deliverymode: 'dispatch', customerhandoffcharge: 3, fees: [{ description: 'Service', amount: 1 }] },
    'Subtotal 10, Tax 0, Service 1, delivery_fee 3, order_total 10',
  ],
  [
    { coupon: { couponcode: 'FIVE' }, discounts: [{ amount: 2.5 }] },
    'Subtotal 10, Promo "FIVE" -2.5, Tax 0, order_total 10',
  ],
  [
    { appliedrewards: [{ label: 'Free Lunch' }], discount: 10, total: 0 },
    'Subtotal 10, Free Lunch -10, Tax 0, order_total 0',
  ],
])('lists the costs of %j', (fields, rows) => expect(rowsOf(fields)).toBe(rows));
