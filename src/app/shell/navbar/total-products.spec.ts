/*
 * Checks the count against a menu with one open and one hidden category, and against a missing
 * menu or restaurant.
 */
import { Basket } from '../../core/models/basket/basket';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { getTotalProducts } from './total-products';

describe('getTotalProducts', () => {
  const categories = [
    { name: 'Drinks', products: [{ id: 1 }] },
    { name: 'Cutlery', metadata: [{ key: 'display', value: 'hidden' }], products: [{ id: 2 }] },
  ];
  // Product 1 is on two lines, 1 + 2 = 3. The 4 of product 2 drop out with their hidden category,
  // the 8 of product 3 because no category has it.
  const basket = new Basket({
    products: [
      { id: 11, productId: 1, quantity: 1 },
      { id: 12, productId: 1, quantity: 2 },
      { id: 13, productId: 2, quantity: 4 },
      { id: 14, productId: 3, quantity: 8 },
    ],
  });

  it.each([
    ['counts what the menu shows', new Restaurant({ id: 5, menu: { categories } }), 3],
    ['waits for the menu', new Restaurant({ id: 5 }), 0],
    ['waits for a restaurant', null, 0],
  ])('%s', (_, restaurant, count) => expect(getTotalProducts(basket, restaurant)).toBe(count));
});
