/*
 * Measures a menu opened by a direct link: the way through its categories, a long scroll and a
 * search. The search comes last and is split in two, a first keystroke and the rest of the word.
 */
import { type PageBench, inputToFrame, loadToFrame, longestTask } from '../measure.ts';

export const menu: PageBench = async (page) => {
  const tapCategory = (name: string) => () => page.getByLabel(`Go to menu category ${name}`).tap();
  const card = (name: string) => `app-custom-product-list a[aria-label="Order Now ${name}"]`;
  // Playwright has no swipe of its own, so this goes through Chrome's DevTools protocol and needs
  // a Chromium browser. A negative distance scrolls down: 7000 pixels at 3000 a second take about
  // 2.3 seconds.
  const scrollToEnd = async () => {
    const finger = await page.context().newCDPSession(page);
    const swipe = { x: 200, y: 600, yDistance: -7000, speed: 3000, gestureSourceType: 'mouse' } as const;
    await finger.send('Input.synthesizeScrollGesture', swipe);
  };
  // Completes the "c" of the measured keystroke to "cheese", so it must run after that one, with
  // the focus still in the search bar.
  const search = async () => {
    await page.keyboard.type('heese');
    await page.getByText('Results', { exact: false }).filter({ visible: true }).waitFor();
  };

  const figures = {
    'first visit by a link (ms)': await loadToFrame(
      page,
      '/location/vellani-clybourn/menu',
      'app-custom-category-card',
    ),
    'tap on a category card (ms)': await inputToFrame(page, tapCategory('Bowls'), card('Green Goddess Bowl')),
    'tap in the category bar (ms)': await inputToFrame(
      page,
      tapCategory('Signature Drinks'),
      card('Brown Sugar Milk Tea'),
    ),
    'tap on All Items (ms)': await inputToFrame(
      page,
      tapCategory('All Items'),
      'app-custom-product-sections a',
    ),
    'longest task of scrolling All Items (ms)': await longestTask(page, scrollToEnd),
  };
  await page.getByLabel('Menu Search Bar').tap();
  return {
    ...figures,
    'keystroke in the search box (ms)': await inputToFrame(page, () => page.keyboard.press('c'), '.spinner'),
    'longest task of a search (ms)': await longestTask(page, search),
  };
};
