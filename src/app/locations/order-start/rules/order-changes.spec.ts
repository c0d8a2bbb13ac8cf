/*
 * Compares a bag with its later state through `findMissingLines`, each row giving both bags and
 * the lines expected to be reported as lost.
 */
import { BasketProduct } from '../../../core/models/basket/basket-product';
import { findMissingLines } from './order-changes';

const line = (name: string, productId: number, ...options: string[]) =>
  new BasketProduct({ name, productId, quantity: 1, choices: options.map((name) => ({ name })) });

/**
 * Both teas share name and id, so only the pass for equal lines tells them apart: with Large left,
 * Large pairs first and Small finds no partner.
 */
const [soup, small, large] = [line('Soup', 1), line('Tea', 2, 'Small'), line('Tea', 2, 'Large')];

describe('The lines that a bag has lost', () => {
  it.each([
    ['one of two equal lines', [soup, soup], [soup], [soup]],
    ['the one of a product whose option is gone', [small, large], [large], [small]],
    [
      'none where a restaurant has other ids and words',
      [soup, small],
      [line('Soup', 8), line('Tea', 9, 'S')],
      [],
    ],
    ['none where it renames a product', [soup], [line('Broth', 1)], []],
    ['one whose place another product took', [soup], [small], [soup]],
  ])('are %s', (_case, before, now, missing) => expect(findMissingLines(before, now)).toEqual(missing));
});
