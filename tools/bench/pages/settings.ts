/*
 * Measures changes to a profile: the name is edited and saved, then a notification box is ticked,
 * and last the dialog behind Remove is opened but not confirmed.
 */
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

export const settings: PageBench = async (page) => {
  const tap = (name: string | RegExp) => () => page.getByRole('button', { name }).first().tap();
  const saved = () => page.getByText('Your profile has been updated').waitFor();

  await signIn(page);
  // No tap precedes the keystroke, so it relies on the focus being in the form once Edit has
  // opened it.
  const figures = {
    'load to the profile (ms)': await loadToFrame(page, '/account/settings', 'app-custom-settings .entry'),
    'tap on Edit (ms)': await inputToFrame(page, tap('Edit Contact Information'), '#firstname'),
    'keystroke in the name (ms)': await inputToFrame(page, () => page.keyboard.press('e')),
    'tap on Update Profile (ms)': await inputToFrame(page, tap('Update Profile'), '.is-busy'),
  };
  // The first change must be saved before the next one is made.
  await saved();
  const tick = await inputToFrame(page, () => page.getByLabel('push notifications').tap());
  await saved();
  return {
    ...figures,
    'tap on a notification box (ms)': tick,
    ...(await tapToDialog(page, 'Remove', tap(/^Remove/), 'ion-modal .sheet')),
  };
};
