/*
 * Measures one visit to the bag, from its load to the tap on Checkout. Every tap works on the bag
 * as the one before left it. Figures sit in constants where an unmeasured step has to come between
 * two of them.
 */
import { fillBag, findCrossSell } from '../../../e2e/support/bag.ts';
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

/** A regular's bag, which has all the parts: cross-sells, rewards, promo code and tip. */
export const bag: PageBench = async (page) => {
  // Returns a function, so that the measuring helper can do the tap itself; a step without a
  // figure calls the result on the spot.
  const tap = (role: 'button' | 'radio', name: string) => () => page.getByRole(role, { name }).first().tap();
  const sum = (label: string) => page.locator('.totals').getByText(label).waitFor();
  await signIn(page);
  await fillBag(page, 'Sea Salt Fries', 'Apple Juice Box', 'Butter Croissant');
  const load = await loadToFrame(page, '/order/my-bag', 'app-custom-basket-card');
  await page.getByText('Available Rewards').waitFor();

  // The question is answered with a no, so the line stays and the tap on plus still has its
  // button.
  const question = await tapToDialog(page, 'minus', tap('button', 'Decrease Quantity'), 'ion-modal .sheet');
  await tap('button', "No, I'll keep it")();
  const quantity = await inputToFrame(page, tap('button', 'Increase Quantity'));
  const cookie = await findCrossSell(page, 'One Very Good Cookie');
  const crossSell = await inputToFrame(page, () => cookie.tap());
  const tip = await inputToFrame(page, tap('radio', '$2.00'));
  // Lets the totals catch up with the tip before the next tap is measured.
  await sum('Tip');
  const custom = await inputToFrame(page, tap('radio', 'Custom'), 'app-custom-tip form');
  const reward = await inputToFrame(page, tap('button', 'Apply $4 Banked Rewards'), '.is-busy');
  await sum('Banked Rewards');
  return {
    'load to the lines (ms)': load,
    'tap on plus (ms)': quantity,
    ...question,
    'tap on a cross-sell (ms)': crossSell,
    'tap on a tip (ms)': tip,
    'tap on Custom (ms)': custom,
    'tap on a reward (ms)': reward,
    ...(await tapToDialog(page, 'Checkout', tap('button', 'Checkout'), '.time-modal .sheet')),
  };
};
