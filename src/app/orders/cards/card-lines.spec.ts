/*
 * Checks both card helpers in one go: which lines an order gives, and how many of them a folded
 * card lists. Five lines give three listed and two held back.
 */
import { Order } from '../../core/models/order/order';
import { foldLines, linesOfOrder } from './card-lines';

/**
 * Splitting an empty text would give one nameless line, hence the check.
 */
const lines = (names: string) => (names ? names.split(' ') : []).map((name) => ({ name }));

describe('The lines of a recent order’s card', () => {
  it.each([
    { products: 'A B C', unfolded: false, listed: 'A B C', heldBack: 0 },
    { products: 'A B C D E', unfolded: false, listed: 'A B C', heldBack: 2 },
    { products: 'A B C D', unfolded: true, listed: 'A B C D', heldBack: 0 },
    { products: '', unavailable: 'X Y', unfolded: false, listed: 'X Y', heldBack: 0 },
    { products: 'A', unavailable: 'X', unfolded: false, listed: 'A', heldBack: 0 },
  ])('lists "$listed" of "$products"', ({ products, unavailable = '', unfolded, listed, heldBack }) => {
    const order = new Order({ products: lines(products), unavailableproducts: lines(unavailable) });
    expect(foldLines(linesOfOrder(order), unfolded)).toMatchObject({ listed: lines(listed), heldBack });
  });
});
