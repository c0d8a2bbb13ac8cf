/*
 * Pins down which schemes and containers come out of the billing rules for given backend data. The
 * expectations also lean on the environment settings in force: an excluded scheme name, a card
 * mode that adds the brand's gift and credit cards, and no kiosk.
 */
import { Basket } from '../../../core/models/basket/basket';
import { BillingScheme } from '../../../core/models/payment/payment';
import { Restaurant } from '../../../core/models/restaurant/restaurant';
import { containersOf, getValidBillingSchemes } from './billing-schemes';
import { withBrandSchemes } from './custom-billing-schemes';

const named = (...names: string[]) => names.map((name) => new BillingScheme({ name }));
const namesOf = (schemes: BillingScheme[]) => schemes.map(({ name }) => name);

describe('billing schemes', () => {
  it('drops the excluded ones, and leads with Apple Pay only where the device has it', () => {
    // Exclusion compares names exactly, so "Vellani LevelUp" goes while its lower-case twin stays.
    const schemes = named('Credit Card', 'Vellani LevelUp', 'vellani levelup', 'Apple Pay');

    expect(namesOf(getValidBillingSchemes(schemes, true))).toEqual([
      'Apple Pay',
      'Credit Card',
      'vellani levelup',
    ]);
    expect(namesOf(getValidBillingSchemes(schemes, false))).toEqual(['Credit Card', 'vellani levelup']);
  });

  it("completes a restaurant's schemes with the brand's own", () => {
    const prepaid = new BillingScheme({ name: 'Prepaid', type: 'prepaid' });
    const gift = new BillingScheme({ name: 'House Card', type: 'giftcard' });

    // The prepaid scheme brings in Apple Pay; gift and credit card follow because neither type is
    // there yet.
    expect(namesOf(withBrandSchemes([prepaid]))).toEqual([
      'Prepaid',
      'Apple Pay',
      'Vellani Gift Card',
      'Credit Card',
    ]);
    // No prepaid scheme, so no Apple Pay, and the gift card already offered isn't doubled.
    expect(namesOf(withBrandSchemes([gift]))).toEqual(['House Card', 'Credit Card']);
  });

  it('offers the saved gift cards that hold money, smallest balance first', () => {
    const account = (accountid: string | null, balance: number) => ({ accountid, balance: { balance } });
    // "empty" fails for its zero balance and the null id fails despite its 9 dollars, which leaves
    // 5 before 20.
    const accounts = [account('large', 20), account('empty', 0), account(null, 9), account('small', 5)];
    const containers = containersOf(new BillingScheme({ type: 'giftcard', accounts }), new Basket());

    expect(containers.map((each) => each.billingSchemeAccount?.accountid)).toEqual(['small', 'large']);
  });

  // A subtotal equal to the limit still passes, one cent more doesn't; a limit of 0 means none,
  // and delivery ignores it.
  it.each([
    ['pickup', 50, 50, 1],
    ['drivethru', 50.01, 50, 0],
    ['pickup', 80, 0, 1],
    ['delivery', 80, 50, 1],
  ])(
    'lets a %s order of $%d be paid in a store with the limit %d: %d',
    (deliverymode, subtotal, limit, count) => {
      const scheme = new BillingScheme({ type: 'payinstore' });
      const location = new Restaurant({ maximumpayinstoreorder: limit });

      expect(containersOf(scheme, new Basket({ deliverymode, subtotal }), location)).toHaveLength(count);
    },
  );
});
