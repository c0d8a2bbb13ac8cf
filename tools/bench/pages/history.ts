/*
 * Measures the history for the guest "sam": its load, and a tap on Load More, whose selector looks
 * for a focused entry.
 */
import { signIn } from '../../../e2e/support/guest.ts';
import { type PageBench, inputToFrame, loadToFrame } from '../measure.ts';

export const history: PageBench = async (page) => {
  const loadMore = () => page.getByRole('button', { name: 'Load More' }).tap();

  await signIn(page, 'sam');
  return {
    'load to the records (ms)': await loadToFrame(page, '/rewards/history', 'app-history li'),
    'tap on Load More (ms)': await inputToFrame(page, loadMore, 'app-history li:focus'),
  };
};
