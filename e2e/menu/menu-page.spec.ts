/*
 * Walks through a restaurant's menu as a guest would: by link, by category, by search, by keyboard
 * and with the back button. The tests follow the address, the title, the focus and the scroll
 * position together, since a step can get one right and lose another. Titles, categories and
 * products are looked up in the shown page. Some tests delay a request or press twice to catch the
 * app between two pages. The last group takes the way back in the phone app, whose menu lies under
 * the order section.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, letAppDraw, phoneApp, shownPage } from '../support/app.ts';
import { bagLink, fillBag } from '../support/bag.ts';
import { alert, button } from '../support/controls.ts';
import { holdRequests } from '../support/requests.ts';
import { inLakeview, startOrder } from '../support/restaurants.ts';

const menu = '/location/vellani-clybourn/menu';

const title = (page: Page) => shownPage(page).getByRole('heading', { level: 1 });
const category = (page: Page, name: string) => shownPage(page).getByLabel(`Go to menu category ${name}`);
const product = (page: Page, name: string) =>
  shownPage(page).getByRole('link', { name: `Order Now ${name}` });

// The same loss must be told whether the link leads to the menu or straight to a product; the path
// is added after /menu.
for (const [target, path] of Object.entries({
  menu: '',
  product: '/signature-drinks/brown-sugar-milk-tea',
})) {
  test(`a link to another restaurant's ${target} names the lines that it costs`, async ({ page }) => {
    await fillBag(page, 'Apple Juice Box', 'One Very Good Cookie');
    await page.goto(`/location/vellani-tea-coffee-at-grand-central/menu${path}`);
    await expect(page.getByText('no longer in your bag: Apple Juice Box')).toBeVisible();
    await page.getByRole('button', { name: 'Okay' }).click();
    // Of the two things in the bag the juice is named as lost, so the cookie remains as the 1
    // item.
    await expect(bagLink(page)).toHaveAccessibleName(/^1 item/);
  });
}

test('a link leads to the menu, and the categories follow the history without asking the backend', async ({
  page,
}) => {
  await page.goto(menu);
  await expectToSettle(page, menu);
  await expect(page).toHaveTitle('Browse our Menu | Vellani');
  await expect(page.getByRole('link', { name: 'Pickup Order' })).toHaveAttribute('href', '/order');
  await expectAccessible(page);

  // Listening starts after the menu has settled, so its own loading isn't counted. Keeping the
  // addresses instead of a number makes a failure show what was asked.
  const requests: string[] = [];
  page.on('request', (request) => request.url().includes('/api/') && requests.push(request.url()));
  await category(page, 'Bowls').press('Enter');
  await expect(page).toHaveURL(`${menu}/bowls`);
  await expect(title(page)).toBeFocused();
  await expectAccessible(page);
  await category(page, 'All Items').click();
  await expect(page).toHaveURL(`${menu}/all-items`);
  await expect(product(page, 'One Very Good Cookie')).toBeAttached();

  // The history is now main menu, Bowls, All Items. Two steps back and one forward therefore show
  // Bowls, the main menu and Bowls again.
  await page.goBack();
  await expect(title(page)).toHaveText('Bowls');
  await page.goBack();
  await expect(title(page)).toHaveText('Explore Our Menu');
  await page.goForward();
  await expect(title(page)).toHaveText('Bowls');
  await page.getByRole('button', { name: 'Back to Main Menu' }).click();
  await expect(page).toHaveURL(menu);
  expect(requests).toEqual([]);
});

test('a search finds a product, and is still there on the way back from it', async ({ page }) => {
  await page.goto(`${menu}/all-items`);
  const field = page.getByLabel('Menu Search Bar');
  // Text that looks like markup has to come back in the message as the letters typed, not as an
  // element.
  await field.fill('<img src=x>');
  await expect(page.getByRole('status').filter({ hasText: '0 Results' })).toContainText(
    'a match for "<img src=x>".',
  );

  await field.fill('goddess bowl');
  await expect(page.getByRole('heading', { name: 'Bowls (1)' })).toBeVisible();
  await expect(product(page, 'Brown Sugar Milk Tea')).toHaveCount(0);
  await expectAccessible(page);
  await product(page, 'Green Goddess Bowl').click();
  await expectToSettle(page, `${menu}/bowls/green-goddess-bowl`);

  await page.goBack();
  await expect(page).toHaveTitle('Browse our Menu | Vellani');
  // The search must outlast the visit to the product page, although nothing in the address holds
  // it.
  await expect(field).toHaveValue('goddess bowl');
  await page.getByRole('button', { name: 'Clear search to return to full menu' }).click();
  await expect(product(page, 'Brown Sugar Milk Tea')).toBeVisible();
});

test("an unknown restaurant says so, and leads to the finder or the chosen one's menu", async ({ page }) => {
  const acknowledge = async () => {
    await expect(alert(page)).toContainText('the restaurant in your link');
    await button(page, 'Okay').click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await page.goto('/location/nowhere/menu');
  await acknowledge();
  await expectToSettle(page, '/location');
  // Opening this menu chooses its restaurant. The same kind of broken link then ends here and not
  // at the finder, and at the main menu even though the link named a category.
  await goTo(page, menu);
  await expect(category(page, 'Bowls')).toBeVisible();
  await goTo(page, '/location/nowhere/menu/bowls');
  await acknowledge();
  await expectToSettle(page, menu);
  await expect(category(page, 'Bowls')).toBeVisible();
});

test("a category opens, and only that, from a link with the restaurant's id and at a double press", async ({
  page,
}) => {
  await page.goto('/location/2103/menu');
  await category(page, 'Bowls').click();
  // The link had the restaurant's id, but the address settles on its name.
  await expectToSettle(page, `${menu}/bowls`);
  await expect(product(page, 'Green Goddess Bowl')).toBeVisible();

  // In the main menu, the link to the finder stands where this button was.
  await page.getByRole('button', { name: 'Back to Main Menu' }).hover({ position: { x: 30, y: 20 } });
  // A double click made by hand, so that the title can be checked between the presses. The first
  // press already changes the page, and the second lands on whatever is now under the resting
  // pointer. It must not open the finder.
  for (const clickCount of [1, 2]) {
    await page.mouse.down({ clickCount });
    await page.mouse.up({ clickCount });
    await expect(title(page)).toHaveText('Explore Our Menu');
  }
  await expectToSettle(page, menu);
});

test('after an add from far down a list, the main menu starts at its top', async ({ page }) => {
  // On a small screen the list is longer than the view, so clicking the product first scrolls it
  // into sight. That position must not carry over to the main menu.
  await page.setViewportSize(phoneApp.viewport);
  await page.goto(`${menu}/all-items`);
  await product(page, 'One Very Good Cookie').click();
  await expectToSettle(page, `${menu}/sweets/one-very-good-cookie`);
  await shownPage(page)
    .getByRole('button', { name: /add to/i })
    .click();
  await expectToSettle(page, menu);
  await expect(title(page)).toBeInViewport();
});

test('the keyboard finds its way to a dish and back, and the closing notice scrolls nothing', async ({
  page,
}) => {
  await page.goto(`${menu}/sweets`);
  await product(page, 'One Very Good Cookie').press('Enter');
  await expectToSettle(page, `${menu}/sweets/one-very-good-cookie`);
  await page.goBack();
  await expect(product(page, 'One Very Good Cookie')).toBeFocused();
  // Pressed on whatever has the focus, so it works only if going back returned the focus to the
  // link.
  await page.keyboard.press('Enter');
  await expectToSettle(page, `${menu}/sweets/one-very-good-cookie`);
  await expect(title(page)).toHaveText('One Very Good Cookie');
  await expect(title(page)).toBeFocused();
  await shownPage(page)
    .getByRole('button', { name: /add to/i })
    .press('Enter');

  const notice = page.getByText('Item Added to Bag');
  await expect(notice).toBeVisible();
  // Moves the title out of sight while the notice is still open. After the notice closes, the
  // title must have the focus and still be out of view, which shows that the focus came without
  // scrolling.
  await shownPage(page).getByRole('link', { name: 'Vellani home' }).scrollIntoViewIfNeeded();
  await expect(notice).toHaveCount(0);
  await letAppDraw(page);
  await expect(title(page)).toHaveText('Explore Our Menu');
  await expect(title(page)).toBeFocused();
  await expect(title(page)).not.toBeInViewport();
});

test('a notice that comes while the guest types interrupts nothing', async ({ page }) => {
  await page.goto(`${menu}/all-items`);
  await product(page, 'One Very Good Cookie').click();
  // Listening starts before the click. The test goes back only once the add has been sent, so its
  // answer comes while the guest is on the list.
  const adding = page.waitForRequest('**/products/batch');
  const letThrough = await holdRequests(page, '**/products/batch');
  await shownPage(page)
    .getByRole('button', { name: /add to/i })
    .click();
  await adding;
  await page.goBack();

  const field = page.getByLabel('Menu Search Bar');
  await field.focus();
  // Whatever is typed before this timer runs is lost, and a phone closes its keyboard.
  await field.evaluate((input: HTMLInputElement) =>
    input.addEventListener('blur', () =>
      setTimeout(() => (input.value = document.activeElement === input ? '' : 'interrupted')),
    ),
  );
  letThrough();
  await expect(page.getByText('Item Added')).toBeVisible();
  await expect(field).toBeFocused();
  await expect(field).toHaveValue('');
});

test.describe('the phone app', () => {
  test.use({ ...phoneApp, ...inLakeview });

  test('steps back from a product to its place in the category, then to the main menu', async ({ page }) => {
    // Sends the event of the phone's back button, so the app's own handling decides where to go,
    // not the browser's history.
    const goBack = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
    // Replaces the first match only, which gives /order/vellani-clybourn/menu.
    const inOrderSection = menu.replace('location', 'order');
    await page.goto('/');
    await expectToSettle(page, '/home/onboarding');
    await goTo(page, '/order');
    await startOrder(page, 'Vellani Clybourn').click();

    await category(page, 'Bowls').click();
    // Being out of view shows that the page has moved down to its list. The way back must restore
    // this place, with both the product and its category in sight.
    await expect(page.getByRole('button', { name: 'Back to Main Menu' })).not.toBeInViewport();
    await product(page, 'Sesame Broccoli Bowl').click();
    await expectToSettle(page, `${inOrderSection}/bowls/sesame-broccoli-bowl`);

    await goBack();
    await expectToSettle(page, `${inOrderSection}/bowls`);
    await expect(product(page, 'Sesame Broccoli Bowl')).toBeInViewport();
    await expect(category(page, 'Bowls')).toBeInViewport();
    await goBack();
    await expectToSettle(page, inOrderSection);
    await goBack();
    await expectToSettle(page, '/order');
  });
});
