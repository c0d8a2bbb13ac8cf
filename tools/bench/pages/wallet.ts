/*
 * Measures the wallet: the saved cards, the tab for stored value, and the dialog that adds funds,
 * up to the tap on the charge button.
 */
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

export const wallet: PageBench = async (page) => {
  // A locator is looked up anew at each use, so this can stand before any dialog is open and then
  // means the last one on the page.
  const dialog = page.getByRole('dialog').last();
  const tap = (name: string | RegExp) => () => dialog.getByRole('button', { name }).tap();

  await signIn(page);
  const figures = {
    'load to the saved cards (ms)': await loadToFrame(page, '/account/payments', 'app-payment-method-card'),
    'tap on the Glimmets tab (ms)': await inputToFrame(page, () =>
      page.getByRole('tab', { name: 'Glimmets' }).tap(),
    ),
    ...(await tapToDialog(
      page,
      'Add Funds',
      () => page.getByRole('button', { name: 'Add Funds' }).tap(),
      'ion-modal .sheet',
    )),
    'tap on Credit/Debit Card (ms)': await inputToFrame(page, tap('Credit/Debit Card')),
  };
  await page.getByText('Amount To Add').waitFor();
  // This "Add Funds" is the button in the dialog, not the one on the page that opened it.
  return {
    ...figures,
    'tap on a card (ms)': await inputToFrame(page, tap(/Visa/), '.is-selected'),
    'tap on an amount (ms)': await inputToFrame(page, () => page.getByLabel('$25', { exact: true }).tap()),
    'tap on the charge button (ms)': await inputToFrame(page, tap('Add Funds'), '.is-busy'),
  };
};
