/*
 * Measures the rewards page with three dialogs: a reward's details, the explainer with its slides,
 * and the one to earn points. The first two are closed before the next tap.
 */
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

export const rewards: PageBench = async (page) => {
  const tap = (name: string) => () => page.getByRole('button', { name }).first().tap();
  // Waits until the dialog has left the page, or the next tap could still meet it.
  const close = async () => {
    await tap('Close')();
    await page.locator('ion-modal').waitFor({ state: 'detached' });
  };

  await signIn(page);
  const load = await loadToFrame(page, '/rewards', 'app-custom-reward-card');
  const details = await tapToDialog(page, 'View Details', tap('View Details'), 'ion-modal .sheet__foot');
  await close();
  const explainer = await tapToDialog(page, 'the explainer', tap('How Do Orbello Work?'), 'ion-modal .sheet');
  const nextSlide = await inputToFrame(page, tap('Next'));
  await close();
  // Earn Points is tapped from the menu, so that is opened first, without a figure.
  await tap('Menu')();
  const claim = await tapToDialog(page, 'Earn Points', tap('Earn Points'), 'ion-modal .sheet');
  // Sends the measured digit to the barcode field.
  await page.getByLabel('Enter barcode digits').tap();
  return {
    'load to the deals (ms)': load,
    ...details,
    ...explainer,
    'tap on the next slide (ms)': nextSlide,
    ...claim,
    'keystroke in the barcode (ms)': await inputToFrame(page, () => page.keyboard.press('4')),
  };
};
