/*
 * Covers two decisions about an order that is re-created or moved: which lines count as lost, and
 * which handoff replaces the former one. The first works on bare lists of lines, the second runs a
 * basket through `contentsOf` before asking `closestMode`.
 */
import { Basket } from '../models/basket/basket';
import { BasketProduct } from '../models/basket/basket-product';
import { Restaurant } from '../models/restaurant/restaurant';
import { closestMode, contentsOf, findMissingLines } from './order-contents';

const line = (name: string, productId: number, ...options: string[]) =>
  new BasketProduct({ name, productId, quantity: 1, choices: options.map((name) => ({ name })) });

/**
 * Both teas share name and id and differ in their option alone. With only the large one left,
 * exact matches have to be paired first; pairing by product straight away would give it to the
 * small tea and report the large one as lost.
 */
const [soup, small, large] = [line('Soup', 1), line('Tea', 2, 'Small'), line('Tea', 2, 'Large')];

describe('The lines that a bag has lost', () => {
  it.each([
    ['one of two equal lines', [soup, line('Soup', 1)], [soup], [soup]],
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

describe('The handoff of an order that goes elsewhere', () => {
  const everything = { canpickup: true, supportscurbside: true, supportsdrivethru: true, candeliver: true };
  const address = { streetaddress: '1 Elm St' };

  // Where pickup is missing and both other ways are offered, curbside wins because it is tested
  // before drive-thru.
  it.each([
    { was: 'pickup', offers: everything, becomes: 'pickup' },
    { was: 'curbside', offers: everything, becomes: 'curbside' },
    { was: 'curbside', offers: { canpickup: true }, becomes: 'pickup' },
    { was: 'drivethru', offers: everything, becomes: 'drivethru' },
    { was: 'pickup', offers: { supportscurbside: true, supportsdrivethru: true }, becomes: 'curbside' },
    { was: 'drivethru', offers: { supportscurbside: true, supportsdrivethru: true }, becomes: 'drivethru' },
    { was: 'pickup', offers: { supportsdrivethru: true }, becomes: 'drivethru' },
    { was: 'delivery', to: address, offers: everything, becomes: 'delivery' },
    { was: 'delivery', to: address, offers: { supportsdispatch: true }, becomes: 'dispatch' },
    { was: 'delivery', to: address, offers: { canpickup: true }, becomes: 'pickup' },
  ])('turns from $was to $becomes at a restaurant with $offers', ({ was, to, offers, becomes }) => {
    const restaurant = new Restaurant({ id: 1, ...offers });
    // Rows without `to` yield no address, which sends `closestMode` to the pickup choice; the
    // delivery rows need one to reach the restaurant's own delivery mode.
    const order = contentsOf(new Basket({ deliverymode: was, deliveryaddress: to }));
    expect(closestMode(restaurant, order)).toBe(becomes);
  });
});
