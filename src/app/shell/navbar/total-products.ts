import type { Basket } from '../../core/models/basket/basket';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import type { Restaurant } from '../../core/models/restaurant/restaurant';

/** How many items the bag shows: what the restaurant's menu lists, without cutlery and the like. */
export function getTotalProducts(
  basket: Basket | null | undefined,
  restaurant: Restaurant | null | undefined,
): number {
  const menu = restaurant?.menu;
  const shown = (basket?.products ?? []).filter(({ productId }) => {
    const product = findProductByProperty('id', productId, menu);
    return product && !product.category?.hiddenCategory();
  });
  return shown.reduce((sum, { quantity }) => sum + Number(quantity), 0);
}
