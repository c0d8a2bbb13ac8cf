/*
 * Measures a keystroke in three fields of the sign-up form and a tap on a consent. The form is
 * never sent.
 */
import { type PageBench, inputToFrame, loadToFrame } from '../measure.ts';

export const signUp: PageBench = async (page) => {
  // The tap that gives the field its focus stays outside the figure.
  const typeInto = async (field: string, key: string) => {
    await page.locator(field).tap();
    return inputToFrame(page, () => page.keyboard.press(key));
  };

  await loadToFrame(page, '/account/signup', '#sign-up-first-name');
  return {
    'keystroke in the first name (ms)': await typeInto('#sign-up-first-name', 'A'),
    'keystroke in the phone number (ms)': await typeInto('#sign-up-phone', '3'),
    'keystroke in the password (ms)': await typeInto('#sign-up-password', 'W'),
    'tap on a consent (ms)': await inputToFrame(page, () => page.getByLabel('receive emails').tap()),
  };
};
