/*
 * Measures a checkout from the load to the placed order, with a keystroke, the dialog for a new
 * card and the choice of a saved one in between. The order goes last, because it leaves the page.
 */
import { fillBag } from '../../../e2e/support/bag.ts';
import { placeOrderButton } from '../../../e2e/support/checkout.ts';
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

/** A regular's checkout, with saved cards and stored value, up to the confirmation. */
export const checkout: PageBench = async (page) => {
  const tap = (name: string) => () => page.getByRole('button', { name }).first().tap();
  await signIn(page);
  // Gives eight names, the two products by turns: four pairs, made into one list by flat.
  await fillBag(page, ...Array(4).fill(['Sea Salt Fries', 'Butter Croissant']).flat());
  const load = await loadToFrame(page, '/order/checkout', 'app-payment-method-card');

  // Puts the focus in the field, where the key press below has to land.
  await page.getByRole('textbox', { name: 'First Name' }).tap();
  const key = await inputToFrame(page, () => page.keyboard.press('a'));
  const dialog = await tapToDialog(page, 'Add Card', tap('Add Credit/Debit Card'), 'ion-modal .sheet');
  await tap('Close')();
  // The dialog must be gone before a card on the page is tapped.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const card = await inputToFrame(page, tap('Mastercard'));
  const order = await inputToFrame(page, () => placeOrderButton(page).tap(), '#checkoutPage.is-busy');
  await page.waitForURL('/order/confirmation');
  return {
    'load to the payment methods (ms)': load,
    'keystroke in a name (ms)': key,
    ...dialog,
    'tap on a card (ms)': card,
    'tap on Place Order (ms)': order,
  };
};
