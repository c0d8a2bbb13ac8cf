/*
 * Measures the page with the code to pay by: its load, a tip, the switch, and a reward that is
 * picked and applied.
 */
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

export const scanToPay: PageBench = async (page) => {
  const tap = (role: 'button' | 'radio' | 'switch', name: string | RegExp) => () =>
    page.getByRole(role, { name }).first().tap();

  await signIn(page);
  // The switch has to be on at the start, since the selector looks for it unchecked after the tap.
  // Apply needs the rewards opened just before.
  return {
    'load to the code (ms)': await loadToFrame(page, '/account/scan-to-pay', 'app-qr-code img'),
    'tap on a tip (ms)': await inputToFrame(page, tap('radio', '$2.00'), '.is-busy'),
    'tap on the switch (ms)': await inputToFrame(
      page,
      tap('switch', 'Scan to Pay'),
      '[role=switch][aria-checked=false]',
    ),
    ...(await tapToDialog(page, 'the rewards', tap('button', /^Redeem Rewards/), 'app-select-reward')),
    'tap on Apply (ms)': await inputToFrame(page, tap('button', 'Apply'), '.applied'),
  };
};
