/*
 * Checks how an added line is found again in a basket, and how the lines of one product are picked
 * out. Each table row gives what was sent, what the basket holds and the position expected, with
 * null for no match. The test body fills in product and quantity, so a row names just what matters
 * to it.
 */
import type { BasketProduct } from '../models/basket/basket-product';
import { findProduct, findProductInstancesInBasket, type LineIdentity } from './basket-lines';

const large = { choiceid: 7, quantity: 1 };
const onions = { choiceid: 8, quantity: 2 };

describe('findProduct', () => {
  it.each<[string, LineIdentity, LineIdentity[], number | null]>([
    ['the last of equal lines', { choices: [large] }, [{ choices: [large] }, { choices: [large] }], 1],
    [
      'a line with fields and choices added',
      { choices: [large] },
      [{ choices: [{ ...large, cost: 1 }, onions] }],
      0,
    ],
    ['ids of the other form', { choices: [large] }, [{ choices: [{ choiceid: '7', quantity: 1 }] }], 0],
    ['any choices for a line without', { choices: [] }, [{ choices: [large] }], 0],
    [
      'no line with the choices in another order',
      { choices: [large, onions] },
      [{ choices: [onions, large] }],
      null,
    ],
    ['no line that lacks a choice', { choices: [large] }, [{ choices: [] }], null],
    ['no line of another quantity', { quantity: 2 }, [{}], null],
    ['no line of another product', { productid: 2 }, [{}], null],
    ['nested lists in any order', { choices: [{ to: [1, 2] }] }, [{ choices: [{ to: [3, 2, 1] }] }], 0],
  ])('finds %s', (_name, added, lines, position) => {
    const basket = lines.map((line) => ({ productId: '1', quantity: 1, ...line }) as BasketProduct);
    const found = findProduct({ productid: 1, quantity: 1, ...added }, basket);
    // `toBe` compares identity: in the first row both lines have equal content, so `toEqual` would
    // accept position 0 as well as 1.
    expect(found).toBe(position === null ? null : basket[position]);
  });
});

it('finds a product’s lines, and none for a product without an id', () => {
  const lines = [{ productId: 1 }, { productId: 2 }, { productId: '1' }, {}] as BasketProduct[];
  expect(findProductInstancesInBasket({ id: 1 }, { products: lines })).toEqual([lines[0], lines[2]]);
  // The last line has no id either, so two missing ids must not count as a match.
  expect(findProductInstancesInBasket({ id: null }, { products: lines })).toEqual([]);
});
