import { Basket } from '../../core/models/basket/basket';
import { CustomField } from '../../core/models/basket/basket-parts';

/** The way of handing over that comes closest to the old basket's at the same restaurant. */
export function modeAgain(basket: Basket): string {
  const { restaurant, deliveryaddress } = basket;
  if (deliveryaddress) return restaurant?.getDeliveryMode() ?? Basket.MODE_PICKUP;
  const mustChange = !restaurant?.canpickup && basket.isInStorePickup();
  if ((basket.isCurbside() || mustChange) && restaurant?.supportscurbside) return Basket.MODE_CURBSIDE;
  if ((basket.isDriveThru() || mustChange) && restaurant?.supportsdrivethru) return Basket.MODE_DRIVE_THRU;
  return Basket.MODE_PICKUP;
}

/** The guest's answers for curbside, put to the same questions of another basket. */
export function answersAgain(old: Basket, basket: Basket): CustomField[] {
  if (!old.isCurbside()) return [];
  return (old.customfields ?? []).flatMap(({ scope, label, value }) => {
    const field = basket.customfields?.find((question) => question.label === label);
    return scope?.includes('curbside') && field && value ? [new CustomField({ ...field, value })] : [];
  });
}
