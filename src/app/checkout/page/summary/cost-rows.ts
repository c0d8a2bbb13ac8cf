/*
 * Turns a basket into the ordered rows of its cost table. Rows that may be absent are spread in as
 * arrays, empty when they don't apply, so the order of the returned list is the order of the rows.
 */
import type { Basket } from '../../../core/models/basket/basket';
import type { CostRow } from '../../../widgets/cost-rows.component';

/** What a basket costs, down to its total. Subtotal, tax and total show also when they are nothing. */
export function checkoutCostRows(basket: Basket, translate: (key: string) => string): CostRow[] {
  const {
    subtotal,
    coupon,
    coupondiscount = 0,
    discount = 0,
    salestax,
    customerhandoffcharge,
    tip,
    total,
  } = basket;
  // Only the first reward gets a row, and that row carries the basket's whole discount.
  const [reward] = basket.appliedrewards ?? [];
  // Leaves out null and undefined but keeps 0. The delivery fee and the tip therefore turn 0 into
  // null before they come here.
  const row = (key: string, amount?: number | null) =>
    amount == null ? [] : [{ label: translate(key), amount }];
  const promo = `${translate('Common.Labels.Promo')} "${coupon?.couponcode}"`;
  return [
    ...row('Common.Labels.Subtotal', subtotal),
    ...(coupon ? [{ label: promo, sign: '-', amount: coupondiscount }] : []),
    ...(reward ? [{ label: reward.getName(), sign: '-', amount: discount }] : []),
    ...row('Common.Labels.Tax', salestax),
    ...(basket.fees ?? []).map(({ description = '', amount, note }) => ({
      label: description,
      amount,
      note: note || translate('Common.Labels.maintenance_fee_message'),
    })),
    ...row('Common.Labels.delivery_fee', (basket.isDelivery() && customerhandoffcharge) || null),
    ...row('Common.Labels.Tip', tip || null),
    ...row('Common.Labels.order_total', total).map((sum) => ({ ...sum, isTotal: true })),
  ];
}
