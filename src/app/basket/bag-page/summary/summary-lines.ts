/*
 * Builds the rows of costs in their fixed order, from the subtotal down to the tip. It only reads
 * the basket and adds nothing up.
 */
import type { Basket } from '../../../core/models/basket/basket';
import type { CostRow } from '../../../widgets/cost-rows.component';

/** The sums above the total. `tipPercent` is named beside a tip that was chosen in percent. */
export function summaryLines(
  basket: Basket,
  translate: (key: string) => string,
  tipPercent?: string | null,
): CostRow[] {
  const { subtotal, coupon, coupondiscount = 0, discount = 0, salestax, customerhandoffcharge, tip } = basket;
  // Only the first applied reward gets a row, and that row carries the basket's whole `discount`.
  const [reward] = basket.appliedrewards ?? [];
  // Returns a list, so that a missing or zero amount spreads into no row at all.
  const unlessZero = (label: string, amount?: number) => (amount ? [{ label, amount }] : []);
  const promo = `${translate('Common.Labels.Promo')} "${coupon?.couponcode}"`;
  // Coupon, reward and fee rows stay even at zero; the others vanish. A pickup with subtotal 10,
  // tax 0 and tip 2 at "20" gives two rows: the subtotal, and the tip with "(20%)" after its
  // label.
  return [
    ...unlessZero(translate('Common.Labels.Subtotal'), subtotal),
    ...(coupon ? [{ label: promo, sign: '- ', amount: coupondiscount }] : []),
    ...(reward ? [{ label: reward.getName(), sign: '-', amount: discount }] : []),
    ...unlessZero(translate('Common.Labels.Tax'), salestax),
    ...(basket.fees ?? []).map(({ description = '', amount }) => ({ label: description, amount })),
    ...unlessZero(translate('Common.Labels.delivery_fee'), basket.isDelivery() ? customerhandoffcharge : 0),
    ...unlessZero(translate('Common.Labels.Tip') + (tipPercent ? ` (${tipPercent}%)` : ''), tip),
  ];
}
