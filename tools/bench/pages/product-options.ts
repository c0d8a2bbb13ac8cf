/*
 * Measures two ways to choose options, on two products: a dialog for the toppings of a bowl, and
 * sections with tiles for an omelet.
 */
import { type PageBench, inputToFrame, loadToFrame, tapToDialog } from '../measure.ts';

const menu = '/location/vellani-clybourn/menu';

/** The dialog of a bowl's toppings, and the tiles of the accordion form. */
export const productOptions: PageBench = async (page) => {
  const tap = (role: 'button' | 'checkbox', name: string) => () => page.getByRole(role, { name }).tap();

  await loadToFrame(page, `${menu}/bowls/green-goddess-bowl`, '.submit');
  const inDialog = {
    ...(await tapToDialog(page, 'the toppings', tap('button', 'Select up to 3'), '.c-additional-sides')),
    'tap on a topping (ms)': await inputToFrame(page, tap('checkbox', 'Soft Egg')),
  };
  // Loading the second product also does away with the dialog, which is still open. The figures of
  // the first are complete by then.
  await loadToFrame(page, `${menu}/all-day-breakfast/build-your-own-omelet`, '.submit');
  return {
    ...inDialog,
    'tap on a section (ms)': await inputToFrame(page, tap('button', 'Options of Fillings')),
    'tap on a tile (ms)': await inputToFrame(page, tap('checkbox', 'Aged Cheddar')),
  };
};
