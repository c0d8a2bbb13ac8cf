/*
 * Tests what the finder does after something goes wrong: refused or unserved addresses, searches
 * that fail, and a bag that can't be moved. It watches where the focus goes, which message stays
 * in which tab, and what is forgotten once the guest leaves. Failures come from routes that answer
 * or abort the app's requests; a route is set before the step it should break and removed where a
 * retry must succeed.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectToSettle, goTo, letRequestsEnd, shownPage } from '../support/app.ts';
import { bagLink, fillBag } from '../support/bag.ts';
import { signIn } from '../support/guest.ts';
import { card, dropFromMenu, inLakeview, startOrder } from '../support/restaurants.ts';
import { unroute } from '../support/requests.ts';

test.use(inLakeview);

const nearbySearch = '**/restaurants/near?*';
const addressField = (page: Page) => page.getByRole('combobox', { name: 'Enter your Delivery Address' });
const heading = (page: Page, name: string) => shownPage(page).getByRole('heading', { name });
const tryAgain = (page: Page) => shownPage(page).getByRole('button', { name: 'Try Again' });

async function askForDelivery(page: Page, address: string) {
  await page.getByRole('radio', { name: 'Delivery' }).click();
  // `fill` replaces what an earlier attempt has left in the field, so the helper can be called
  // again on the same page.
  await addressField(page).fill(address);
  await page.getByRole('option').first().click();
}

test('a refused address leaves the focus in the field, and is forgotten when the guest leaves', async ({
  page,
}) => {
  await page.goto('/order/actions/delivery');
  await expect(heading(page, 'Where do you want your order delivered?')).toBeVisible();
  await letRequestsEnd(page);
  // The braces match both `deliveryaddress` and `dispatchaddress`, so no restaurant can take the
  // order by either call.
  await page.route('**/{delivery,dispatch}address*', (route) => route.fulfill({ status: 400, json: {} }));
  await askForDelivery(page, '1755 N Clybourn Ave');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(addressField(page)).toBeFocused();

  // Recorded from here, after the refusal, so that a basket request would mean the old address is
  // being tried anew on the way back.
  const writes: string[] = [];
  page.on('request', (request) => request.url().includes('/baskets/') && writes.push(request.url()));
  await goTo(page, '/');
  await expect(card(page, 'Vellani Lakeview')).toBeVisible();
  await page.goBack();
  await expectToSettle(page, '/order/actions/delivery');
  expect(writes).toEqual([]);

  await askForDelivery(page, '3019 W Sunset Blvd, Los Angeles');
  // This time the page's own heading gives the news, and the focus must still be in the field.
  await expect(heading(page, 'Delivery Unavailable')).toBeVisible();
  await expect(addressField(page)).toBeFocused();
  await goTo(page, '/account/login');
  // The finder must be gone before the step back, or the heading could be that of the old page.
  await expect(addressField(page)).toHaveCount(0);
  await page.goBack();
  await expect(heading(page, 'Where do you want your order delivered?')).toBeVisible();
});

test.describe('on a touch screen', () => {
  test.use({ hasTouch: true, isMobile: true, viewport: { width: 390, height: 844 } });

  test('a refused address moves the focus to the tab, so that no keyboard covers the message', async ({
    page,
  }) => {
    await page.goto('/order/actions/delivery');
    await expect(heading(page, 'Where do you want your order delivered?')).toBeVisible();
    await letRequestsEnd(page);
    await askForDelivery(page, '3019 W Sunset Blvd, Los Angeles');
    await expect(heading(page, 'Delivery Unavailable')).toBeVisible();
    await expect(page.getByRole('radio', { name: 'Delivery' })).toBeFocused();
  });
});

test('a place picked for pickup starts no delivery in the next finder', async ({ page }) => {
  await page.goto('/order/search/1755%20N%20Clybourn%20Ave');
  await expect(page.getByRole('combobox')).toHaveValue(/^1755 N Clybourn/);
  await goTo(page, '/order/actions/delivery');
  await expect(heading(page, 'Where do you want your order delivered?')).toBeVisible();
  // The address stays the same only if the place from the pickup search has started no order.
  await expectToSettle(page, '/order/actions/delivery');
});

test('a failed search stays in its own tab', async ({ page }) => {
  await signIn(page);
  await page.route(nearbySearch, (route) => route.abort());
  await page.goto('/');
  await expect(tryAgain(page)).toBeVisible();
  await page.getByRole('tab', { name: 'Favorite' }).click();
  // The favourites don't depend on the nearby search, so they are listed while it fails.
  await expect(page.locator('#favorites-panel').getByRole('heading')).toHaveText(['Vellani Lakeview']);

  // A good list comes first, so that the later failure in the delivery tab has something it could
  // wrongly replace.
  await unroute(page, nearbySearch);
  await page.getByRole('button', { name: 'Use My Location' }).click();
  await expect(page.locator('#nearby-panel')).toContainText('Vellani Clybourn');
  await page.route(nearbySearch, (route) => route.abort());
  await askForDelivery(page, '1755 N Clybourn Ave');
  await expect(tryAgain(page)).toBeVisible();
  await page.getByRole('radio', { name: 'Pickup' }).click();
  await expect(page.locator('#nearby-panel')).toContainText('Vellani Clybourn');
  await expect(tryAgain(page)).toHaveCount(0);
});

test('a saved address can be tried again when the geocoder is out of reach', async ({ page }) => {
  // Matches geocoder addresses with either `/geocode/` or `/search/` in them, when a query
  // follows.
  const geocoder = /\/(geocode|search)\/.*query=/;
  await signIn(page);
  await page.goto('/');
  await expect(page.locator('#nearby-panel')).toContainText('Vellani Clybourn');
  await page.getByRole('radio', { name: 'Delivery' }).click();
  // Set after the nearby list is there, so the failure hits the saved address and not the start.
  await page.route(geocoder, (route) => route.abort());
  const saved = shownPage(page).getByRole('listitem').filter({ hasText: '612 W Wellington Ave' });
  await saved.getByRole('button', { name: 'Start Order' }).click();
  await expect(tryAgain(page)).toBeVisible();
  await expect(saved).toBeVisible();
  await unroute(page, geocoder);
  await tryAgain(page).click();
  await expect(page).toHaveURL(/\/location\/.*\/menu/);
});

test('a delivery that nobody takes leaves the bag where it was', async ({ page }) => {
  // With the juice gone from the menu of 2102, moving the bag there raises the question whether to
  // remove it.
  await dropFromMenu(page, 2102, 'Apple Juice Box');
  await fillBag(page, 'Apple Juice Box');
  await page.goto('/order');
  await expect(startOrder(page, 'Vellani Clybourn')).toBeVisible();
  await askForDelivery(page, '6400 N Western Ave');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(addressField(page)).toBeFocused();
  // The guest has declined once, which led back to the field, and now agrees; an alert follows,
  // and the bag must still hold its one item.
  await askForDelivery(page, '6400 N Western Ave');
  await page.getByRole('button', { name: 'Yes, please remove it' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await expect(bagLink(page)).toHaveAccessibleName(/^1 items/);
  await goTo(page, '/order/apple-juice-box');
  // The short address leads to the menu of the bag's restaurant, which shows that this is still
  // Clybourn.
  await expect(page).toHaveURL(/\/location\/vellani-clybourn\/menu\/.+\/apple-juice-box$/);

  // Until the dialog begins to close, it would take the step back.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The product's short address has left the history.
  await page.goBack();
  await expectToSettle(page, '/order');
});
