/*
 * Compares one fixed order with a single favourite per row; the row's boolean says whether both
 * give the same meal key.
 */
import { FavoriteOrder } from '../core/models/order/favorite-order';
import { Order } from '../core/models/order/order';
import { findEqualFavorite } from './favorite-match';

const ice = { name: 'Ice', quantity: 1 };
const pearls = { name: 'Pearls', quantity: 2 };
const tea = (...choices: object[]) => ({ name: 'Tea', quantity: 1, choices });
const bowl = { name: 'Bowl', quantity: 1 };

// The order's `vendorid` is the number 7, and '7' still matches because `mealKey` turns ids into
// text. A line's quantity stays out of the key, an option's is part of it.
it.each([
  ['lines and options in another order', true, 7, [bowl, tea(), tea(pearls, ice)]],
  ['another quantity of a line', true, '7', [tea(ice, pearls), tea(), { ...bowl, quantity: 2 }]],
  ['another restaurant', false, 8, [tea(ice, pearls), tea(), bowl]],
  ['another quantity of an option', false, 7, [tea(ice, { ...pearls, quantity: 1 }), tea(), bowl]],
  ['a line less', false, 7, [tea(ice, pearls), bowl]],
])('A favourite with %s equals the order: %s', (_, isEqual, vendorid, products) => {
  const order = new Order({ vendorid: 7, products: [tea(ice, pearls), tea(), bowl] });
  expect(!!findEqualFavorite(order, [new FavoriteOrder({ vendorid, products })])).toBe(isEqual);
});
