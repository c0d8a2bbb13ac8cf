/*
 * Covers the guest's dashboard of recent and favourite orders, along with the details page and the
 * sheet of a single order. Tests sign in as an account with a known history, open an address
 * through `open`, act on a card found by its text, and settle the questions that follow through
 * `answer`. Two tests run once for each build of the app, the others in the default setup.
 * Locators are looked up at each use, so the same card variable follows the tab that is showing.
 * Requests are counted, held or refused to check double presses, loading and errors.
 */
import { type Page, type Route, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { builds, expectToSettle, goTo, openInPhoneApp, phoneApp, shownPage } from '../support/app.ts';
import { fillBag } from '../support/bag.ts';
import { alert, button } from '../support/controls.ts';
import { ask } from '../support/earlier-visit.ts';
import { signIn } from '../support/guest.ts';
import { countRequests, refuse, unroute } from '../support/requests.ts';

const bagAddress = '/order/my-bag';
const filledHeart = 'Click to unfavorite this order';
const emptyHeart = 'Click to favorite this order';

const tab = (page: Page, name: string) => shownPage(page).getByRole('tab', { name });
const panel = (page: Page) => shownPage(page).getByRole('tabpanel');
/**
 * Cards without a heading are left out. The search stays within the open panel, so one locator
 * finds recent orders or favourites, depending on the tab. The empty default text matches any
 * card.
 */
const cards = (page: Page, hasText = '') => panel(page).locator('.order-card:has(h2)', { hasText });
const bagLines = (page: Page) => shownPage(page).locator('.bag-page .order-line__name');

async function answer(page: Page, question: string, choice: string) {
  await expect(alert(page)).toContainText(question);
  await button(alert(page), choice).click();
  // Waits for this question to go and not for alerts in general, as the next one may follow at
  // once: 'Order in Progress' can give way to the list of unavailable items.
  await expect(alert(page).filter({ hasText: question })).toHaveCount(0);
}

async function open(page: Page, address = '/home') {
  // Tells the phone build by its viewport width, which spares the tests a parameter. Elsewhere a
  // plain `goto` is enough.
  if (page.viewportSize()?.width !== phoneApp.viewport.width) return void (await page.goto(address));
  await openInPhoneApp(page, address);
  await expectToSettle(page, address);
}

// Far from the restaurants' clocks.
test.use({ timezoneId: 'Asia/Tokyo' });

// Runs while the tests are being declared, so each build gets its own copy of both tests, with its
// options applied.
for (const [build, options] of builds) {
  test.describe(`the ${build}`, () => {
    test.use(options);

    test('unfolds an order, and repeats one without what is gone', async ({ page }) => {
      await signIn(page, 'gus');
      await open(page);
      await expect(page.getByRole('heading', { name: 'Cheers, Gus!' })).toBeVisible();
      const feast = cards(page, 'Garden Pita Melt');
      // The restaurant's time, though the browser is set to Tokyo.
      await expect(feast).toContainText('6:42PM');
      await expect(feast).toContainText('+ 1 more items');
      await button(feast, 'Show Order Details').click();
      await expect(feast.getByRole('listitem')).toHaveCount(4);
      // An array given to `toHaveText` must match in full: a missing, extra or misplaced row
      // fails.
      await expect(feast.locator('.totals dt')).toHaveText([
        'Subtotal',
        'WELCOME10',
        'Tax',
        'Service Fee',
        'Delivery Fee',
        'Tip',
        'Order Total',
      ]);
      await expectAccessible(page);

      const baskets = countRequests(page, /createfromorder/, 'POST');
      await button(cards(page, 'Pumpkin Latte'), 'Order Again').press('Enter');
      // Two of the items can't be had any more. Agreeing goes on with the rest, so the bag holds
      // just the Flat White, and asking has not cost a second basket.
      await answer(page, 'unavailable: Pumpkin Latte,Maple Pecan Bar.', 'Yes');
      await expectToSettle(page, bagAddress);
      await expect(bagLines(page)).toHaveText(['Flat White']);
      expect(baskets()).toBe(1);
    });

    test('cancels an order only when the guest says so and the restaurant agrees', async ({ page }) => {
      await signIn(page, 'hana');
      await open(page);
      const order = cards(page).first();
      const cancel = () => button(order, 'Cancel Order').press('Enter');
      const question = 'Would you like to cancel this order?';
      // The pattern is bound to the end of the address, so other addresses with 'cancel' in the
      // middle don't count.
      const cancellations = countRequests(page, /cancel$/, 'POST');

      for (const choice of ["No, don't cancel it", 'Close']) {
        await cancel();
        await answer(page, question, choice);
      }
      expect(cancellations()).toBe(0);

      await page.route('**/cancel', refuse('It is in the oven.'));
      await cancel();
      await answer(page, question, 'Yes, please cancel');
      // The refusal comes as an alert of its own after the question has closed, and the order must
      // still read 'Scheduled' behind it.
      await answer(page, 'It is in the oven.', 'Okay');
      await unroute(page, '**/cancel');
      await expect(order).toContainText('Scheduled');

      await cancel();
      await answer(page, question, 'Yes, please cancel');
      await expect(order).toContainText('Canceled');
      await expect(button(order, 'Order Again')).toBeVisible();
      // The focus moves to the first entry of the list instead of getting lost.
      await expect(panel(page).getByRole('listitem').first()).toBeFocused();
    });
  });
}

test('a double press makes one basket, and the news of a refused address reaches the bag', async ({
  page,
}) => {
  await signIn(page, 'hana');
  await open(page);
  const baskets = countRequests(page, /createfromorder/, 'POST');
  await button(cards(page, 'Your Delivery Address'), 'Order Again').dblclick();
  await expectToSettle(page, bagAddress);
  // No request is intercepted here: the refusal is the backend's own. The bag nevertheless has
  // both of its lines.
  await answer(page, "Sorry, something's wrong", 'Okay');
  await expect(bagLines(page)).toHaveCount(2);
  expect(baskets()).toBe(1);
});

test('a change replaces the bag after a warning, still as a curbside order', async ({ page }) => {
  await signIn(page, 'hana');
  await fillBag(page, 'Apple Juice Box');
  await open(page);
  await button(page, 'Modify Order').click();
  await answer(page, 'Anything in your bag will be replaced.', 'Yes, I want to modify');
  await expectToSettle(page, bagAddress);
  // The juice is gone: the modified order has replaced the bag and was not merged with it.
  await expect(bagLines(page)).toHaveText(['Vellani Smash® Burger', 'Sea Salt Fries']);
  await expect(shownPage(page).locator('.summary')).toContainText('Curbside');
});

test('hearts follow the favourites, which are told apart although names repeat', async ({ page }) => {
  await signIn(page, 'hana');
  await open(page);
  const coffees = cards(page, 'Flat White');
  // Three recent orders share these contents, so a single favourite fills all three hearts.
  await expect(button(coffees, filledHeart)).toHaveCount(3);

  await tab(page, 'Recent').press('ArrowLeft');
  await expect(tab(page, 'Favorites')).toBeFocused();
  await expectAccessible(page);
  // The tab has changed, so the same locator now finds one favourite card; a key press needs a
  // single match.
  await button(coffees, filledHeart).press('Enter');
  await answer(page, 'Are you sure?', 'Remove');
  // Both favourites were called 'The usual'. The Turkey Club remains, so the removal went by the
  // entry and not by its name. The button that had the focus went with its card, which is why the
  // panel takes it.
  await expect(cards(page, 'The usual')).toHaveText([/Turkey Club/]);
  await expect(panel(page)).toBeFocused();

  await tab(page, 'Favorites').press('ArrowDown');
  await expect(button(coffees, emptyHeart)).toHaveCount(3);
  const saves = countRequests(page, /faves/, 'POST');
  await button(coffees.first(), emptyHeart).click();
  // An empty name is refused within the dialog. The count of one at the end shows that this
  // attempt sent nothing.
  await button(page, 'Name Favorite').click();
  await expect(alert(page)).toContainText('Order name is required.');
  await page.getByLabel('Name for Favorite Order').fill('<b>Wake up</b>');
  await page.keyboard.press('Enter');
  // Saving one order fills the hearts of its two equals as well.
  await expect(button(coffees, filledHeart)).toHaveCount(3);
  await tab(page, 'Favorites').click();
  // The tags are part of the name and have to be shown as typed.
  await expect(coffees.getByRole('heading')).toHaveText(['<b>Wake up</b>']);
  expect(saves()).toBe(1);
});

test('a favourite asks before it replaces the bag', async ({ page }) => {
  await signIn(page, 'hana');
  await fillBag(page, 'Apple Juice Box');
  await open(page, '/order/favorites');
  const baskets = countRequests(page, /createfromfave/, 'POST');
  const again = button(cards(page, 'Autumn morning'), 'Order Again');
  await again.click();
  await answer(page, 'Order in Progress', 'Never mind');
  // The basket must not be made before the guest agrees, so declining leaves the count at 0.
  expect(baskets()).toBe(0);

  await again.click();
  await answer(page, 'Order in Progress', 'Yes, do it!');
  await answer(page, 'unavailable: Pumpkin Latte.', 'Yes');
  await expect(bagLines(page)).toHaveText(['Butter Croissant']);
});

test('the tabs of two dashboards keep to their own page', async ({ page }) => {
  await signIn(page);
  await open(page, '/order/recents');
  await expectToSettle(page, '/order/recents');
  // The first dashboard may stay in the document behind the second, which is why the helpers look
  // within the shown page.
  await goTo(page, '/order/favorites');
  await expectToSettle(page, '/order/favorites');
  await expect(cards(page, 'Slow Sunday')).toBeInViewport();

  await tab(page, 'Favorites').press('ArrowRight');
  await expect(tab(page, 'Recent')).toBeFocused();
  await expect(cards(page, 'Scheduled')).toBeInViewport();
  // Follows the tab's reference to its panel. If both dashboards used the same id, this would find
  // two elements and fail.
  await expect(page.locator(`#${await tab(page, 'Recent').getAttribute('aria-controls')}`)).toBeVisible();
});

test('a list is empty only once it has been read', async ({ page }) => {
  const held: Route[] = [];
  // Collects the requests without answering them, which keeps the list in its loading state for as
  // long as the test needs.
  await page.route('**/recentorders*', (route) => void held.push(route));
  await signIn(page, 'jo');
  await open(page);
  await expect(panel(page).getByRole('status', { name: 'Loading your orders' })).toBeVisible();
  await tab(page, 'Favorites').click();
  // Favourites don't wait for the recent orders and can already say that there are none.
  await expect(panel(page)).toContainText('No Favorite Orders Yet');

  await tab(page, 'Recent').click();
  // A failed read must show an error, not an empty list. 'No Orders Yet' may appear only after the
  // retry has been answered.
  await Promise.all(held.map((route) => route.abort()));
  await expect(panel(page).getByRole('alert')).toContainText('We couldn’t load your orders.');
  await unroute(page, '**/recentorders*');
  await button(page, 'Try Again').click();
  await expect(panel(page)).toContainText('No Orders Yet');
  await expectAccessible(page);
  await panel(page).getByRole('link', { name: 'Order Now' }).click();
  await expect(page).toHaveURL('/order');
});

test('the restaurants of a list are looked up side by side', async ({ page }) => {
  const held: Route[] = [];
  await signIn(page, 'gus');
  await page.route(/\/restaurants\/\d+\?/, (route) => void held.push(route));
  await open(page);
  // Three requests are open at once, although none has been answered. Lookups made one after
  // another would stop at 1.
  await expect.poll(() => held.length).toBe(3);
  // Answers in reverse order, so names given out by order of arrival would land on the wrong
  // cards.
  for (const route of held.reverse()) await route.continue();
  // Seven cards needed three lookups: Clybourn appears four times but is asked for once.
  await expect(cards(page).locator('.order-card__name')).toHaveText([
    /Clybourn/,
    /Clybourn/,
    /Hollywood/,
    /Lakeview/,
    /Clybourn/,
    'Your Delivery Address',
    /Clybourn/,
  ]);
});

test('a held order is started from its card', async ({ page }) => {
  await signIn(page, 'gus');
  await open(page);
  const order = cards(page, 'Miso Noodle Bowl');
  await button(order, 'Start My Order').press('Enter');
  await expect(order).toContainText('In Progress');
  await expect(order.getByRole('status')).toHaveText('The kitchen has started on your order.');
  // The button that was pressed gives way to the news, which takes the focus.
  await expect(order.getByRole('status')).toBeFocused();
});

test('the details page follows an order to its cancellation, and knows no other', async ({ page }) => {
  const { authtoken } = await signIn(page, 'hana');
  // Gets the id from the backend, as the address of the details page is made from it.
  const { orders } = await ask(page, `/users/${authtoken}/recentorders`);
  await open(page, `/order/recent/order-details/${orders[0].id}`);
  await expect(page.getByRole('progressbar', { name: 'Scheduled' })).toHaveAttribute('aria-valuenow', '25');
  // `\s` also accepts the narrow no-break space that some browsers put before 'PM'.
  await expect(page.locator('.ticket')).toContainText(/12:32\sPM/);
  await expect(page.getByRole('heading', { name: 'Sea Salt Fries' })).toBeVisible();
  const instructions = page.getByText('Park in a curbside spot');
  await expect(instructions).toBeVisible();
  await expectAccessible(page);

  await button(page, 'Cancel').click();
  await answer(page, 'Would you like to cancel', 'Yes, please cancel');
  await expect(page.locator('.ticket')).toContainText('Canceled');
  // One combined locator with a count of 0 means that progress, 'Edit' and curbside instructions
  // are all gone.
  await expect(page.getByRole('progressbar').or(button(page, 'Edit')).or(instructions)).toHaveCount(0);

  await page.goto('/order/recent/order-details/unknown');
  await expect(page).toHaveURL('/');
});

test('the sheet rounds the time up, and closes on the way to the bag', async ({ page }) => {
  await signIn(page, 'hana');
  await open(page, '/dev/orders');
  const sheet = page.getByRole('dialog', { name: 'Order Detail' });
  await button(page, 'Sheet').first().click();
  // Times go up to the next five minutes: the 12:32 of the details page reads 12:35 here.
  await expect(sheet).toContainText('12:35pm');
  await expect(sheet.getByRole('link', { name: 'Directions' })).toBeVisible();
  await expectAccessible(page);
  await button(sheet, 'Cancel Order').click();
  await answer(page, 'Would you like to cancel', 'Yes, please cancel');
  await expect(sheet).toHaveCount(0);

  // Opened again, the canceled order offers 'Order Again' where it had 'Cancel Order'.
  await button(page, 'Sheet').first().click();
  await button(sheet, 'Order Again').click();
  await expectToSettle(page, bagAddress);
  // The sheet lies above the pages, so changing the address alone would not prove that it has
  // closed.
  await expect(sheet).toHaveCount(0);
});
