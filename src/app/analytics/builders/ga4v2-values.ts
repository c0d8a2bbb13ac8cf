/*
 * Derives the values that the event builder puts into its records from a basket or an order,
 * together with menu data and the environment's settings. The functions keep no state and accept a
 * missing basket.
 */
import type { Basket } from '../../core/models/basket/basket';
import { percentOf, toUSD } from '../../core/models/numbers';
import type { Order } from '../../core/models/order/order';
import { environment } from '../../core/settings/environment';
import type { EventRecord } from '../tracked-events';
import type { TrackedLine } from './line-values';

type BasketOrOrder = Basket | Order | null | undefined;

export function buildBasicBasketEvent(basket: BasketOrOrder): EventRecord {
  return {
    order_mode: basket?.deliverymode,
    order_time: basket?.inASAPMode() ? 'asap' : 'scheduled',
    store_name: basket?.restaurant?.name,
    store_id: basket?.vendorid?.toString(),
    basket_id: basket?.id,
  };
}

/** An item has no member that is empty or zero. */
export function buildItemsArray(lines: TrackedLine[], basket: BasketOrOrder): EventRecord[] {
  return lines.map(({ categoryProduct, basketProduct, list, position }) => {
    // The menu decides id and name, but the basket line's unit price goes before the menu's cost.
    // Position 0 becomes index 1 and so survives the filter below, while a missing position gives
    // false and is dropped.
    const item = {
      item_brand: environment.vendorName,
      item_category: categoryProduct?.category?.name,
      item_id: (categoryProduct?.chainproductid || basketProduct?.productId)?.toString(),
      item_name: categoryProduct?.name || basketProduct?.name,
      price: basketProduct?.costperproduct || categoryProduct?.cost,
      quantity: basketProduct?.quantity,
      affiliation: basket?.vendorid?.toString(),
      item_variant: basketProduct?.choices?.length ? 'Modified' : 'Base',
      item_list_name: list,
      index: Number.isInteger(position) && position! + 1,
    };
    return Object.fromEntries(Object.entries(item).filter(([, value]) => value));
  });
}

/** A coupon counts before a reward. */
export function describeDiscount(basket?: Basket | null) {
  const reward = basket?.appliedrewards?.[0];
  const rewardType = reward && 'rewards';
  // Only the first applied reward is considered. A `discount` of 0 falls through to
  // `coupondiscount`.
  return {
    id: basket?.coupon ? basket.coupon.couponcode : reward?.getId(),
    type: basket?.coupon ? 'coupon' : rewardType,
    amount: basket?.discount || basket?.coupondiscount,
  };
}

/** The percent choice that gives this tip, such as "15%"; else "None" or "Other". */
export function describeTip(basket?: Pick<Basket, 'tip' | 'subtotal'> | null): string {
  if (!basket?.tip) return 'None';
  const tip = toUSD(basket.tip);
  // The comparison is exact, so both amounts must be rounded alike. With a subtotal of 20 and a
  // tip of 3, a configured 15 matches if `percentOf(20, 15)` equals `toUSD(3)`. A configured 0 is
  // skipped, and the first match wins.
  const percent = environment.tipAmountPercents.find((p) => p && percentOf(basket.subtotal, p) === tip);
  return percent ? `${percent}%` : 'Other';
}
