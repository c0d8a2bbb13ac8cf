/*
 * Checks which products are featured, and in what order, on a menu with two categories.
 */
import { Menu } from '../../core/models/menu/menu';
import { getFeaturedProducts } from './featured-products';

it('features what is marked exactly "true", and of two with one name the first', () => {
  const product = (id: number, name: string, value: string) => ({
    id,
    name,
    metadata: [{ key: 'featured', value }],
  });
  const { categories } = new Menu({
    categories: [
      { name: 'Bowls', products: [product(1, 'Miso', 'True'), product(2, 'Curry', 'true')] },
      { name: 'Specials', products: [product(3, 'Curry', 'true'), product(4, 'Miso', 'true')] },
    ],
  });
  // Product 1 drops out for its "True" before names are compared, so 4 is the first Miso left,
  // while 3 repeats the Curry of 2.
  expect(getFeaturedProducts(categories).map(({ id }) => id)).toEqual([2, 4]);
});
