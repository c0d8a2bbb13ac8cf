/*
 * Measures the sheet that Checkout opens over the bag, step by step: on to the time, to the picker
 * for later, back, and to curbside. Each tap needs the screen that the one before brought up.
 */
import { fillBag } from '../../../e2e/support/bag.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

export const orderType: PageBench = async (page) => {
  const tap = (role: 'button' | 'radio', name: string) => () => page.getByRole(role, { name }).tap();

  await fillBag(page, 'Apple Juice Box');
  await loadToFrame(page, '/order/my-bag', '.order-line');
  const opening = await tapToDialog(
    page,
    'Checkout',
    tap('button', 'Checkout'),
    'app-custom-handoff-selection',
  );
  // The sheet takes the focus once it has come to rest.
  await page.locator('[role=dialog]:focus').waitFor();
  // The properties are evaluated from top to bottom, so their order is the order of the taps and
  // can't be changed freely.
  return {
    ...opening,
    'tap on Continue (ms)': await inputToFrame(
      page,
      tap('button', 'Continue with'),
      'app-custom-time-selection',
    ),
    'tap on Later (ms)': await inputToFrame(page, tap('radio', 'Later'), 'app-picker'),
    'tap on Back (ms)': await inputToFrame(page, tap('button', 'Back'), 'app-custom-handoff-selection'),
    'tap on Curbside (ms)': await inputToFrame(page, tap('radio', 'Curbside')),
  };
};
