/*
 * Measures the confirmation of an order that was placed beforehand. Two dialogs are opened and
 * left again, and the second one really cancels the order, so Order Again is measured after the
 * cancelling.
 */
import { signIn } from '../../../e2e/support/guest.ts';
import { leaveOrderBehind } from '../../../e2e/support/placed-order.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

/** A regular's order for tomorrow, which can still be saved, changed and cancelled. */
export const confirmation: PageBench = async (page) => {
  // Without exact, "Cancel" would also match "Cancel Order", since Playwright looks for a part of
  // the name by default.
  const tap = (name: string) => () => page.getByRole('button', { name, exact: true }).tap();
  await signIn(page);
  await leaveOrderBehind(page, { isScheduled: true });
  const load = await loadToFrame(page, '/order/confirmation', 'app-custom-ready-time');

  const heart = await tapToDialog(page, 'the heart', tap('Favorite this order'), 'ion-modal .sheet');
  await tap('Cancel')();
  // The next dialog has the same selector, so this one must be gone first.
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  const question = await tapToDialog(page, 'Cancel Order', tap('Cancel Order'), 'ion-modal .sheet');
  await tap('Yes, please cancel')();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  return {
    'load to the ready time (ms)': load,
    ...heart,
    ...question,
    'tap on Order Again (ms)': await inputToFrame(page, tap('Order Again'), '.is-busy'),
  };
};
