/*
 * Measures the sign-in form: a keystroke, the button that shows the password, the sheet for a
 * forgotten one, and the sign-in itself, once that sheet is gone.
 */
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

export const signIn: PageBench = async (page) => {
  const tap = (name: string) => () => page.getByRole('button', { name, exact: true }).tap();

  const load = await loadToFrame(page, '/account/login', 'app-custom-sign-in input');
  // A random part gives every run an address of its own.
  await page.locator('#email').fill(`ann+${crypto.randomUUID()}@vellani.example`);
  // Filling leaves the focus in this field, so the "!" measured next completes the password.
  await page.locator('#password').fill('Welcome1');
  const figures = {
    'load to the form (ms)': load,
    'keystroke in the password (ms)': await inputToFrame(page, () => page.keyboard.press('!')),
    'tap on Show password (ms)': await inputToFrame(page, tap('Show password'), '#password[type=text]'),
    ...(await tapToDialog(page, 'Forgot Password', tap('Forgot Password?'), '#emailaddress')),
  };
  // The sheet takes the focus once it has come to rest.
  await page.locator('[role=dialog]:focus').waitFor();
  await tap('Close')();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  return { ...figures, 'tap on Sign in (ms)': await inputToFrame(page, tap('Sign in')) };
};
