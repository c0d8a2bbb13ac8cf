/*
 * Tests the restaurant finder in the browser: the search by position, by a typed town and by
 * delivery address, and what follows when a request fails. The cards are found by the heading in
 * their list item, and an order counts as begun once the menu's address is reached. Failures are
 * staged by answering or aborting the app's requests, so the routes are set before the step that
 * sends them and taken away before the guest tries again.
 */
import { type Page, expect, test } from '@playwright/test';
import { goTo, shownPage } from './app.ts';
import { bagLink, fillBag } from './bag.ts';

const lakeview = { geolocation: { latitude: 41.94, longitude: -87.65 }, permissions: ['geolocation'] };

const card = (page: Page, name: string) =>
  shownPage(page)
    .getByRole('listitem')
    .filter({ has: page.getByRole('heading', { name }) });
const startOrder = (page: Page, name: string) =>
  card(page, name).getByRole('button', { name: 'Start Order' });

/** The restaurants whose baskets the backend was asked for. */
function baskets(page: Page) {
  // The array is returned at once and grows as requests go out, so this must be called before the
  // step it watches.
  const restaurants: number[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/baskets/create')) restaurants.push(request.postDataJSON().vendorid);
  });
  return restaurants;
}

test.describe('with the position', () => {
  test.use({ ...lakeview, timezoneId: 'Asia/Tokyo' });

  test('shows what is open nearby, by the clocks there', async ({ page }) => {
    const { utcoffset } = await (await page.request.get('/api/restaurants/2101')).json();
    const today = new Date();
    // One o'clock at night where the restaurant is. With an offset of -5 the hour is 1 + 5 = 6
    // UTC, which is 15:00 in Tokyo, so a place open from 6 PM to 2 AM would seem closed by the
    // browser's own time zone. `Date.UTC` carries hours below 0 or above 23 into the neighbouring
    // day.
    const oneAtNight = Date.UTC(
      today.getUTCFullYear(),
      today.getUTCMonth(),
      today.getUTCDate(),
      1 - utcoffset,
    );
    // The clock is fixed before the page loads, so the app starts with this time.
    await page.clock.setFixedTime(oneAtNight);
    await page.goto('/');

    await expect(card(page, 'Vellani Lakeview').getByRole('button', { name: 'Closed' })).toBeDisabled();
    await expect(card(page, 'Vellani Logan Square After Dark')).toContainText('6:00 PM to 2:00 AM');
    await expect(startOrder(page, 'Vellani Logan Square After Dark')).toBeEnabled();
    await expect(card(page, 'Vellani Clybourn')).toContainText('24 hours');
  });

  test('begins one order, and lists the restaurants again for a guest who comes right back', async ({
    page,
  }) => {
    const begun = baskets(page);
    await page.goto('/');
    // The second click of the pair must not begin a second basket.
    await startOrder(page, 'Vellani Clybourn').dblclick();
    await expect(page).toHaveURL('/location/vellani-clybourn/menu');
    expect(begun).toEqual([2103]);

    await page.goBack();
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
    await goTo(page, '/order');
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
  });

  test('says that the search failed, and does it again', async ({ page }) => {
    await page.route('**/restaurants/near?*', (route) => route.abort());
    await page.goto('/');
    const again = shownPage(page).getByRole('button', { name: 'Try Again' });
    await expect(again).toBeVisible();
    // The backend answers again from here, so the press must send a new search to get the list.
    await page.unroute('**/restaurants/near?*');
    await again.click();
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
  });

  test('says that an order could not begin, and begins it at the next press', async ({ page }) => {
    // An empty 500 plays a backend fault; the guest must be able to press again once the alert is
    // closed.
    await page.route('**/baskets/create*', (route) => route.fulfill({ status: 500, json: {} }));
    await page.goto('/');
    await startOrder(page, 'Vellani Clybourn').click();
    const alert = page.getByRole('alertdialog');
    await expect(alert).toContainText("Something's Wrong");
    await alert.getByRole('button', { name: 'Okay' }).click();
    await page.unroute('**/baskets/create*');
    await startOrder(page, 'Vellani Clybourn').click();
    await expect(page).toHaveURL('/location/vellani-clybourn/menu');
  });

  test('opens the map when asked, and not before', async ({ page }) => {
    // Waiting begins before the page opens, so an early request for the map library isn't missed;
    // the flag lets the test look without waiting for it.
    const map = page.waitForRequest(/maplibre/);
    let isLoaded = false;
    void map.then(() => (isLoaded = true));
    await page.setViewportSize({ width: 390, height: 844 });
    await page.goto('/');
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
    // Without the quiet network, a map that loads a little after the list would go unnoticed.
    await page.waitForLoadState('networkidle');
    expect(isLoaded).toBe(false);

    await page.getByRole('button', { name: 'Show Map' }).click();
    await page.getByRole('button', { name: 'Vellani Lakeview' }).last().click();
    await expect(page.getByRole('dialog', { name: 'Vellani Lakeview' })).toBeVisible();
  });
});

test('finds a town by keyboard alone', async ({ page }) => {
  await page.goto('/');
  await expect(shownPage(page).getByRole('heading', { name: 'Action Required' })).toBeVisible();

  const field = page.getByRole('combobox', { name: 'Search Zip or City, State' });
  await field.focus();
  await page.keyboard.type('new y');
  await expect(page.getByRole('option', { name: 'New York' }).first()).toBeVisible();
  await page.keyboard.press('ArrowDown');
  // The focus stays in the field while the arrows move, so the field must name the selected option
  // by its id.
  await expect(page.getByRole('option', { selected: true })).toHaveId(
    (await field.getAttribute('aria-activedescendant'))!,
  );
  await page.keyboard.press('Enter');
  await expect(page.getByRole('option')).toHaveCount(0);
  await expect(field).toHaveValue(/^New York/);

  await startOrder(page, 'Vellani Bryant Park').focus();
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/location/vellani-bryant-park/menu');
});

test.describe('delivery', () => {
  async function enterAddress(page: Page, address: string) {
    await page.goto('/');
    await page.getByRole('radio', { name: 'Delivery' }).click();
    await page.getByRole('combobox', { name: 'Enter your Delivery Address' }).pressSequentially(address);
    await page.getByRole('option').first().click();
  }

  test('goes to the next restaurant when the first refuses, with the door', async ({ page }) => {
    const begun = baskets(page);
    await page.route('**/deliveryaddress*', (route) =>
      route.fulfill({ status: 400, json: { num: 200, message: 'Too far' } }),
    );
    const accepted = page.waitForRequest('**/dispatchaddress*');
    await enterAddress(page, '1755 N Clybourn Ave #4 & Main, Chicago');
    await expect(page).toHaveURL('/location/vellani-lincoln-park/menu');
    // The `#` and `&` of the typed address have meanings in a URL; that they arrive here shows
    // that no step has cut the address at them.
    expect((await accepted).postDataJSON()).toMatchObject({ building: '#4 & Main' });
    console.log(begun);
  });

  test('offers pickup where nobody delivers', async ({ page }) => {
    await enterAddress(page, '1 E Devon Ave, Chicago');
    await shownPage(page).getByRole('button', { name: 'Switch to Pickup?' }).click();
    await expect(page.getByRole('radio', { name: 'Pickup' })).toBeChecked();
    await expect(page.getByRole('combobox', { name: 'Search Zip or City, State' })).toBeVisible();
  });
});

test('moves a filled bag, and says what is missing there', async ({ page }) => {
  await fillBag(page, 'Apple Juice Box', 'Soup of the Day');
  await page.goto('/order/search/Chicago');
  await startOrder(page, 'Vellani Lincoln Park').click();
  await expect(page.getByRole('alertdialog')).toContainText('Soup of the Day');
  // Two products went in and one isn't to be had at the new restaurant, so one is left.
  await expect(bagLink(page)).toHaveAccessibleName(/^1 items/);
});
