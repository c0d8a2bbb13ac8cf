/*
 * Measures a drink's page from its load through a tap on each kind of option, then moves on to a
 * burger for the second side and Add To Cart. Each product is loaded before its own taps.
 */
import { type PageBench, inputToFrame, loadToFrame } from '../measure.ts';

const menu = '/location/vellani-clybourn/menu';

/** The drink with the most options: two tabs, each with sizes, a straw and toppings. */
export const product: PageBench = async (page) => {
  // Takes the first match, as several tabs or groups can have buttons of the same name.
  const tap = (role: 'tab' | 'button' | 'checkbox', name: string) => () =>
    page.getByRole(role, { name }).first().tap();
  // Matches a part of the text in either case, and fails if more than one label has it.
  const tapLabel = (text: string) => () => page.locator('label', { hasText: text }).tap();

  const figures = {
    'product on screen (ms)': await loadToFrame(
      page,
      `${menu}/signature-drinks/strawberry-hibiscus-refresher`,
      '.submit',
    ),
    'tap on a tab (ms)': await inputToFrame(page, tap('tab', 'Without Ice')),
    'tap on a size (ms)': await inputToFrame(page, tapLabel('Large')),
    'tap on a closed group (ms)': await inputToFrame(page, tap('button', 'click to expand')),
    'tap on an option (ms)': await inputToFrame(page, tapLabel('Coconut Jelly')),
    'tap on the quantity (ms)': await inputToFrame(page, tap('button', 'Increase Quantity')),
  };
  await loadToFrame(page, `${menu}/burgers/garden-burger`, '.submit');
  // Chooses a first side without a figure, so that the salad measured next is the second.
  await tapLabel('Sea Salt Fries')();
  return {
    ...figures,
    'tap on a second side (ms)': await inputToFrame(page, tapLabel('Garden Salad')),
    'tap on Add To Cart (ms)': await inputToFrame(page, tap('button', 'Add To Cart'), '.is-sending'),
  };
};
