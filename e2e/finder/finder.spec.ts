/*
 * Drives the restaurant finder in a browser: with a known position, with a place typed in or given
 * in the address, and with the position kept private. Restaurants are looked up by the name on
 * their card, and the retrying checks hold each step back until the page has caught up with the
 * one before. The first group shares the Lakeview position and a browser clock in Tokyo; the tests
 * after it set neither and have to name a place. Clocks, routes and listeners are set before the
 * navigation they are meant for.
 */
import { type Locator, type Page, expect, test } from '../support/test.ts';
import type { SwiperContainer } from 'swiper/element';
import { goTo, letRequestsEnd, shownPage } from '../support/app.ts';
import { signIn } from '../support/guest.ts';
import { card, inLakeview, startOrder } from '../support/restaurants.ts';
import { unroute } from '../support/requests.ts';

/**
 * Typing key by key gives the field an input event per letter, as a real guest would. The option
 * name matches as a substring, so several suggestions can fit and the first one is taken.
 */
async function enterPlace(page: Page, place: string) {
  await page.getByRole('combobox').pressSequentially(place);
  await page.getByRole('option', { name: place }).first().click();
}

test.describe('with the position', () => {
  // With the browser in Tokyo, opening hours worked out by the guest's own clock would differ from
  // those at the restaurants.
  test.use({ ...inLakeview, timezoneId: 'Asia/Tokyo' });

  test('shows what is open nearby, by the clocks there', async ({ page }) => {
    const { utcoffset } = await (await page.request.get('/api/restaurants/2101')).json();
    const today = new Date();
    // Gives one o'clock at night at the restaurant as a UTC timestamp. With an offset of -5 the
    // hour is 1 - (-5) = 6, and 06:00 UTC is 01:00 there. Date.UTC also takes hours out of range:
    // an offset of +2 gives -1, which is 23:00 the day before.
    const oneAtNight = Date.UTC(
      today.getUTCFullYear(),
      today.getUTCMonth(),
      today.getUTCDate(),
      1 - utcoffset,
    );
    // Has to come before the page opens, so that the app reads this time from its first line on.
    // Timers keep running.
    await page.clock.setFixedTime(oneAtNight);
    await page.goto('/');

    // One in the morning tells three cases apart: hours that ended the evening before, hours that
    // run past midnight until two, and a restaurant that does not close.
    await expect(card(page, 'Vellani Lakeview').getByRole('button', { name: 'Closed' })).toBeDisabled();
    await expect(card(page, 'Vellani Logan Square After Dark')).toContainText('6:00 PM to 2:00 AM');
    await expect(startOrder(page, 'Vellani Logan Square After Dark')).toBeEnabled();
    await expect(card(page, 'Vellani Clybourn')).toContainText('24 hours');
  });

  test('says that the search failed, and does it again', async ({ page }) => {
    await page.route('**/restaurants/near?*', (route) => route.abort());
    await page.goto('/');
    const again = shownPage(page).getByRole('button', { name: 'Try Again' });
    await expect(again).toBeVisible();
    // The route must be gone before the press, or the second search would be aborted like the
    // first.
    await unroute(page, '**/restaurants/near?*');
    await again.click();
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
  });

  test('lists restaurants again for a guest who comes right back', async ({ page }) => {
    await page.goto('/');
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
    await goTo(page, '/account/login');
    // Waits until the list has really gone. Otherwise the check after the step back could pass on
    // the cards from before.
    await expect(card(page, 'Vellani Lakeview')).toHaveCount(0);
    await page.goBack();
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
    await enterPlace(page, 'New York');
    await expect(card(page, 'Vellani Bryant Park')).toBeVisible();
  });

  test('keeps what it found while the guest looks into delivery', async ({ page }) => {
    await page.goto('/');
    await enterPlace(page, 'New York');
    await expect(card(page, 'Vellani Bryant Park')).toBeVisible();
    await page.getByRole('radio', { name: 'Pickup' }).press('ArrowRight');
    await expect(page.getByRole('radio', { name: 'Delivery' })).toBeFocused();
    await expect(
      page.getByRole('heading', { name: 'Where do you want your order delivered?' }),
    ).toBeVisible();
    // From Delivery the right arrow goes round to Pickup, where the New York result should show
    // without the place being typed again.
    await page.getByRole('radio', { name: 'Delivery' }).press('ArrowRight');
    await expect(card(page, 'Vellani Bryant Park')).toBeVisible();
  });

  test('lists the restaurants of a signed-in guest by tab', async ({ page }) => {
    await signIn(page);
    await page.goto('/');
    // The panels are slides, and a slide out of sight still counts as visible to Playwright. The
    // viewport check tells which one is shown.
    await expect(page.locator('#nearby-panel')).toBeInViewport();
    await page.getByRole('tab', { name: 'Nearby' }).press('ArrowLeft');
    await expect(page.getByRole('tab', { name: 'Favorite' })).toBeFocused();
    await expect(page.locator('#favorites-panel')).toBeInViewport();
    await expect(page.locator('#favorites-panel').getByRole('heading')).toHaveText(['Vellani Lakeview']);

    // As a swipe does.
    await page
      .locator('swiper-container')
      .evaluate((carousel: SwiperContainer) => carousel.swiper.slidePrev());
    // No tab was pressed here, so the selected tab has to follow the carousel.
    await expect(page.getByRole('tab', { name: 'Recent' })).toHaveAttribute('aria-selected', 'true');
    await expect(page.locator('#recents-panel')).toBeInViewport();
  });

  test('opens the map when asked, and not before', async ({ page }) => {
    // Listens before the page opens and is not awaited, so that it can raise the flag at whatever
    // moment the map library is first asked for.
    const map = page.waitForRequest(/maplibre/);
    let isLoaded = false;
    void map.then(() => (isLoaded = true));
    await page.setViewportSize({ width: 390, height: 844 });
    await page.goto('/');
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
    // Right after the first card shows, a request for the map could still be on its way. The flag
    // means something only once loading has calmed down.
    await letRequestsEnd(page);
    expect(isLoaded).toBe(false);

    await page.getByRole('button', { name: 'Show Map' }).click();
    const pin = page.locator('.maplibregl-marker').first();
    await expect(pin).toBeVisible();
    await page.getByRole('button', { name: 'Hide Map' }).click();
    await expect(pin).toBeHidden();
    await page.getByRole('button', { name: 'Show Map' }).click();
    await page.getByRole('button', { name: 'Vellani Lakeview' }).last().click();
    await expect(page.getByRole('dialog', { name: 'Vellani Lakeview' })).toBeVisible();
  });
});

test('a link to a place that nobody knows finds no restaurants there', async ({ page }) => {
  await page.goto('/order/search/99999');
  await expect(shownPage(page).getByRole('heading', { name: 'No Vellanis Nearby' })).toBeVisible();
});

/** Goes there as far as the Tab key leads. */
async function tabTo(page: Page, target: Locator) {
  // The target itself must be able to take the focus; otherwise the loop runs until the test times
  // out. For something focused inside a shadow root, document.activeElement gives the host, so
  // pass the host then.
  while (!(await target.evaluate((element) => element === document.activeElement))) {
    await page.keyboard.press('Tab');
  }
}

test('a guest who keeps the position private orders in another town by keyboard alone', async ({ page }) => {
  await page.goto('/');
  await expect(shownPage(page).getByRole('heading', { name: 'Action Required' })).toBeVisible();

  const field = page.getByRole('combobox', { name: 'Search Zip or City, State' });
  await tabTo(page, field);
  await page.keyboard.type('new y');
  await expect(page.getByRole('option', { name: 'New York' }).first()).toBeVisible();
  await page.keyboard.press('ArrowDown');
  const highlighted = await page.getByRole('option', { selected: true }).getAttribute('id');
  // The focus stays in the field while the arrow moves through the options. The field names the
  // highlighted option by its id, which is how a screen reader learns of it.
  await expect(field).toHaveAttribute('aria-activedescendant', highlighted!);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('option')).toHaveCount(0);
  await expect(field).toHaveValue(/^New York/);

  await tabTo(page, startOrder(page, 'Vellani Bryant Park'));
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/location/vellani-bryant-park/menu');
});
