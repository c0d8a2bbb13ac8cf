import type { Basket } from '../../../core/models/basket/basket';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { closestPickupMode } from '../../../core/ordering/order-contents';

/**
 * How an order is picked up when the guest starts it again at its own restaurant: at the counter, unless another way
 * was asked for or there is no counter.
 */
export function pickupModeHere(store: Restaurant, basket: Basket, asked?: string | null): string {
  if (asked && closestPickupMode(store, asked) === asked) return asked;
  return closestPickupMode(store, store.canpickup ? undefined : basket.deliverymode);
}
