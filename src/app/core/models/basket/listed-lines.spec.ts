/*
 * Checks which basket lines count as shown, one line at a time against a small menu with an open
 * and a hidden category.
 */
import { Menu } from '../menu/menu';
import { BasketProduct } from './basket-product';
import { listedLines } from './listed-lines';

const hidden = [{ key: 'display', value: 'hidden' }];
const menu = new Menu({
  categories: [
    { name: 'Drinks', products: [{ id: 1 }] },
    { name: 'Extras', metadata: hidden, products: [{ id: 2 }] },
  ],
});
/**
 * Taken from the built menu because these products know their category, which plain objects would
 * not.
 */
const [drink, napkins] = menu.categories.flatMap(({ products }) => products);

// The current menu decides before the product that came with the line, and the name can hide a
// line in either case.
it.each([
  ['what the menu shows', { productId: '1', name: 'Tea' }, true],
  ['what has left the menu', { productId: 3, name: 'Pumpkin Latte' }, true],
  ['what the menu hides', { productId: '2', name: 'Napkins' }, false],
  ['what the menu hides, in a favorite', { productid: 2, name: 'Napkins' }, false],
  ['what the menu hides by now', { productId: 2, name: 'Napkins', categoryProduct: drink }, false],
  ['what was hidden when it was read', { productId: 3, name: 'Napkins', categoryProduct: napkins }, false],
  ['utensils by their name', { productId: 1, name: 'no-UTENSILS' }, false],
  ['cutlery by its name', { productId: 1, name: 'Cutlery Set' }, false],
])('lists %s: %j', (_, raw, isListed) => {
  expect(listedLines([new BasketProduct(raw)], menu)).toHaveLength(isListed ? 1 : 0);
});
