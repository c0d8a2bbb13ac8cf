import { Basket } from '../../../core/models/basket/basket';
import { CustomField } from '../../../core/models/basket/basket-parts';

/** The hand-off mode closest to the basket's own that its restaurant still offers. */
export function findClosestMode(basket: Basket): string {
  const { restaurant, deliveryaddress } = basket;
  if (deliveryaddress) return restaurant?.getDeliveryMode() ?? Basket.MODE_PICKUP;
  const mustChange = !restaurant?.canpickup && basket.isInStorePickup();
  if ((basket.isCurbside() || mustChange) && restaurant?.supportscurbside) return Basket.MODE_CURBSIDE;
  if ((basket.isDriveThru() || mustChange) && restaurant?.supportsdrivethru) return Basket.MODE_DRIVE_THRU;
  return Basket.MODE_PICKUP;
}

/** The custom fields of `basket`, filled with the curbside answers that the guest gave in `old`. */
export function carryOverAnswers(old: Basket, basket: Basket): CustomField[] {
  if (!old.isCurbside()) return [];
  return (old.customfields ?? []).flatMap(({ scope, label, value }) => {
    const field = basket.customfields?.find((question) => question.label === label);
    return scope?.includes('curbside') && field && value ? [new CustomField({ ...field, value })] : [];
  });
}
