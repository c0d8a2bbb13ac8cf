/*
 * Checks the bag's pure rules without an app or a backend: the delivery minimum, the choice of
 * cross-sells, the order and dates of rewards, and the rows of the summary. Each test builds its
 * models from raw data, calls one or two functions and compares plain values.
 */
import { Basket } from '../../core/models/basket/basket';
import { OloReward } from '../../core/models/loyalty/olo-reward';
import { CategoryProduct } from '../../core/models/menu/category-product';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { totalMeetsRequirements } from './checkout-gate';
import { pickCrossSells } from './cross-sells/cross-sells';
import { arrangeRewards, formatExpiry, getRewardTitle } from './rewards/reward-texts';
import { summaryLines } from './summary/summary-lines';

describe('The rules of the bag', () => {
  // Both sides go through `toUSD`, so 9.999999999 counts as 10 while 9.99 stays below it. Pickup
  // isn't held to the minimum at all. The refusals also need `validateMinimumDelivery` to be on in
  // the environment.
  it.each([
    ['delivery', 9.99, false],
    ['dispatch', 9.99, false],
    ['delivery', 9.999999999, true],
    ['pickup', 9.99, true],
  ])('a %s order of %d against a minimum of 10 passes: %s', (deliverymode, subtotal, passes) => {
    const store = new Restaurant({ minimumdeliveryorder: 10 });
    expect(totalMeetsRequirements(new Basket({ deliverymode, subtotal }), store)).toBe(passes);
  });

  // Each letter is a product. Position 9 cuts after ten entries, and only then do repeated ones
  // go: "abcaefghij" loses its second "a" and shows nine, without "k" moving up.
  it.each([
    ['abcdefghijkl', 9, 'abcdefghij'],
    ['abcaefghijkl', 9, 'abcefghij'],
    ['abcdefghijkl', 0, 'abcdefghijkl'],
  ])('of the cross-sells %s up to position %i, %s show', (names, last, shown) => {
    const products = [...names].map((name) => new CategoryProduct({ name }));
    expect(pickCrossSells(products, last).map(({ name }) => name)).toEqual([...shown]);
  });

  it('puts the banked dollars first, and dates a reward from the wallet without changing the stored one', () => {
    const rewards = [
      { reference: 'a', label: 'Cookie', externalreference: '7', quantityavailable: 1 },
      { reference: 'banked', label: 'Banked', quantityavailable: 5 },
      { reference: 'b', label: 'Tea' },
    ].map((raw) => new OloReward(raw));
    // The wallet's number 7 has to match the text '7' of the cookie reward.
    const shown = arrangeRewards(rewards, [new OloReward({ reward_id: 7, expirationdate: '2027-01-31' })]);
    expect(shown.map(getRewardTitle)).toEqual(['$5 Banked', 'Cookie', 'Tea']);
    // Cookie is at position 1 because the banked dollars moved ahead of it. The undefined date
    // shows that the stored reward was copied, not changed.
    expect([shown[1].expirationdate, rewards[0].expirationdate]).toEqual(['01/31/2027', undefined]);
  });

  it.each(['20270131 23:59', '01/31/2027', '2027-01-31T12:00:00'])('writes the expiry %s as a date', (text) =>
    expect(formatExpiry(text)).toBe('01/31/2027'),
  );

  it('lists the sums in their order, without those that are 0', () => {
    const basket = new Basket({
      deliverymode: 'dispatch',
      subtotal: 20,
      salestax: 0,
      tip: 3,
      customerhandoffcharge: 4,
      coupon: { couponcode: 'FIVE' },
      discounts: [{ amount: 5 }],
      fees: [{ description: 'Bag', amount: 0.1 }],
    });
    const lines = summaryLines(basket, (key) => key.split('.').at(-1)!, '15');
    // Rows without a sign get an empty one. The sign of a deduction brings its own space, hence "-
    // 5".
    expect(lines.map(({ label, sign = '', amount }) => `${label} ${sign}${amount}`)).toEqual([
      'Subtotal 20',
      'Promo "FIVE" - 5',
      'Bag 0.1',
      'delivery_fee 4',
      'Tip (15%) 3',
    ]);
  });
});
