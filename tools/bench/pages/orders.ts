/*
 * Measures the recent orders of a signed-in guest: the two tabs, an order's details and the dialog
 * that names a favorite. The order of the properties is the order of the taps.
 */
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

export const orders: PageBench = async (page) => {
  const tap = (name: string) => () => page.getByRole('button', { name }).first().tap();
  const tapTab = (name: string) => () => page.getByRole('tab', { name }).tap();

  await signIn(page);
  // Favorites is left again for Recent before the details are opened. The keystroke comes last, as
  // its field is the one that the heart brings up.
  return {
    'load to the recent orders (ms)': await loadToFrame(page, '/home', 'app-custom-recent-order-card'),
    'tap on Favorites (ms)': await inputToFrame(page, tapTab('Favorites'), '#favorites-tab.active'),
    'tap on Recent (ms)': await inputToFrame(page, tapTab('Recent'), '#recents-tab.active'),
    'tap on Show Order Details (ms)': await inputToFrame(page, tap('Show Order Details'), 'app-order-costs'),
    ...(await tapToDialog(page, 'the heart', tap('Click to favorite'), '#fav-order-name')),
    'keystroke in the name (ms)': await inputToFrame(page, () => page.locator('#fav-order-name').press('a')),
  };
};
