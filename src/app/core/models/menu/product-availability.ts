import { getNow } from '../../time/store-time';
import type { AvailabilityWindow } from './availability-window';
import type { Basket } from '../basket/basket';
import { basketTime, currentTimeAt } from '../basket/basket-time';
import type { CategoryProduct } from './category-product';
import { sameId } from '../ids';
import { findProductByProperty } from './menu-search';
import type { Restaurant } from '../restaurant/restaurant';

/**
 * Whether a product can be ordered at the time that the basket is wanted for; without a basket, now.
 * With a restaurant other than the basket's, the question is asked for the same product there, at the same hour.
 */
export function isAvailableAt(
  product: CategoryProduct,
  basket?: Basket | null,
  store?: Restaurant | null,
): AvailabilityWindow | boolean {
  // A basket that is restored from storage comes without its restaurant.
  if (!basket || !store || sameId(store.id, basket.vendorid))
    return windowAt(product, basket, basket?.restaurant ?? product.category?.menu?.restaurant);
  const isInBasket = basket.products?.some((line) =>
    sameId(line.categoryProduct?.chainproductid, product.chainproductid),
  );
  const there = isInBasket && findProductByProperty('chainproductid', product.chainproductid, store.menu);
  return there && !there.availability?.isdisabled ? windowAt(there, basket, store) : false;
}

function windowAt(
  { metaAvailability, category }: CategoryProduct,
  basket?: Basket | null,
  store?: Restaurant | null,
): AvailabilityWindow | boolean {
  if (!metaAvailability?.length) return true;
  const wanted =
    (basket?.timewanted && basketTime(basket.timewanted, store)) || currentTimeAt(store, getNow());
  const extref = category?.menu?.restaurant?.extref;
  return metaAvailability.find((window) => window.includes(wanted, extref)) ?? false;
}
