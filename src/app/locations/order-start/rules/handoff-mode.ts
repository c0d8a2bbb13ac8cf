import { Basket } from '../../../core/models/basket/basket';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';

/**
 * How an order is picked up when the guest starts it again at its own restaurant: at the counter, unless another way
 * was asked for or there is no counter.
 */
export const pickupModeHere = (store: Restaurant, basket: Basket, asked?: string | null): string =>
  firstOffered(store, (mode) => mode === asked || (!store.canpickup && suits(basket, mode)));

/** How an order is picked up at the restaurant that it moves to: as before, where that is offered. */
export const pickupModeThere = (store: Restaurant, basket: Basket): string =>
  firstOffered(store, (mode) => mode === basket.deliverymode || (!store.canpickup && suits(basket, mode)));

const suits = (basket: Basket, mode: string) => basket.isInStorePickup() || basket.deliverymode === mode;

function firstOffered(store: Restaurant, fits: (mode: string) => boolean): string {
  if (store.supportscurbside && fits(Basket.MODE_CURBSIDE)) return Basket.MODE_CURBSIDE;
  if (store.supportsdrivethru && fits(Basket.MODE_DRIVE_THRU)) return Basket.MODE_DRIVE_THRU;
  return Basket.MODE_PICKUP;
}
