import type { BasketProduct } from '../core/models/basket/basket-product';
import type { FavoriteOrder } from '../core/models/order/favorite-order';
import type { Order } from '../core/models/order/order';

const lineKey = ({ name, choices }: BasketProduct): string =>
  JSON.stringify([name, (choices ?? []).map((choice) => [choice.name, choice.quantity ?? 1]).sort()]);

const mealKey = ({ vendorid, products }: Order | FavoriteOrder): string =>
  JSON.stringify([String(vendorid), (products ?? []).map(lineKey).sort()]);

/**
 * The first favourite from the order's restaurant with the same products and options. The order of lines and options
 * doesn't count, nor how often a line was taken.
 */
export function findEqualFavorite(order: Order, favorites: FavoriteOrder[]): FavoriteOrder | undefined {
  const key = mealKey(order);
  return favorites.find((favorite) => mealKey(favorite) === key);
}
