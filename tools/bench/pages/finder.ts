/*
 * Measures the search for a restaurant: both tabs, one keystroke, a whole search and the tap on a
 * result. The steps build on each other, as the search brings up the restaurant that the last tap
 * opens.
 */
import { type PageBench, inputToFrame, loadToFrame, longestTask } from '../measure.ts';
import { restaurantCard } from './start.ts';

export const finder: PageBench = async (page) => {
  const tapTab = (name: string) => () => page.getByRole('radio', { name }).tap();
  const searchBox = page.getByRole('combobox');
  // Types only "ew York", because the keystroke measured just before has already put the "N" in
  // the box.
  const searchNewYork = async () => {
    await searchBox.pressSequentially('ew York');
    await page.getByRole('option', { name: 'New York' }).first().tap();
    await page.getByRole('heading', { name: 'Vellani Bryant Park' }).waitFor();
  };
  const openDetails = () => page.getByRole('button', { name: 'Vellani Bryant Park', exact: true }).tap();

  await loadToFrame(page, '/', restaurantCard);
  const figures = {
    'tap on Delivery (ms)': await inputToFrame(page, tapTab('Delivery'), 'app-custom-location-error'),
    'tap on Pickup (ms)': await inputToFrame(page, tapTab('Pickup'), restaurantCard),
  };
  // Gives the box the focus for the bare key press below.
  await searchBox.tap();
  return {
    ...figures,
    'keystroke in the search box (ms)': await inputToFrame(page, () => page.keyboard.press('N')),
    'longest task of a search (ms)': await longestTask(page, searchNewYork),
    'tap on a restaurant (ms)': await inputToFrame(page, openDetails, '#location-details-slideout'),
  };
};
