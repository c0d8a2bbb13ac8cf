/*
 * Checks when the app asks for the position and how often it searches for restaurants, for several
 * ways of starting. `watchStart` puts its own function around the browser's geolocation and counts
 * the searches; it returns one live object that keeps filling up. It must be called before the
 * page opens, since an init script reaches just the documents loaded after it.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectToSettle, letRequestsEnd, phoneApp, shownPage } from '../support/app.ts';
import { signIn } from '../support/guest.ts';
import { card, inLakeview } from '../support/restaurants.ts';

/** Records the searches for restaurants, and for each request for the position whether the finder was there yet. */
async function watchStart(page: Page) {
  const seen = { searches: 0, positionRequests: [] as string[] };
  page.on('request', (request) => {
    if (request.url().includes('/restaurants/near')) seen.searches++;
  });
  await page.exposeFunction('reportPositionRequest', (when: string) => seen.positionRequests.push(when));
  await page.addInitScript(() => {
    const { geolocation } = navigator;
    // Bound, because the browser's function fails when called without its `geolocation` object.
    const getCurrentPosition = geolocation.getCurrentPosition.bind(geolocation);
    geolocation.getCurrentPosition = (...parameters) => {
      // Decided at the moment of the call, by whether the finder's element exists yet.
      const when = document.querySelector('#locationFinderPage') ? 'on the finder' : 'early';
      Reflect.get(window, 'reportPositionRequest')(when);
      getCurrentPosition(...parameters);
    };
  });
  return seen;
}

test('without permission, the position is asked for only once the finder shows', async ({ page }) => {
  const seen = await watchStart(page);
  await page.goto('/');
  await expect.poll(() => seen.positionRequests).toEqual(['on the finder']);
  expect(seen.searches).toBe(0);
});

test.describe('with permission', () => {
  test.use(inLakeview);

  for (const guest of ['a new guest', 'a signed-in guest']) {
    test(`${guest} gets the restaurants with one early position and one search`, async ({ page }) => {
      if (guest === 'a signed-in guest') await signIn(page);
      const seen = await watchStart(page);
      await page.goto('/');
      await expect(card(page, 'Vellani Lakeview').first()).toBeVisible();
      // A needless second search could come after the list is shown, so the counts are compared
      // once the requests have ended.
      await letRequestsEnd(page);
      expect(seen).toEqual({ searches: 1, positionRequests: ['early'] });
    });
  }

  test('"Use My Location" asks for a fresh position', async ({ page }) => {
    const seen = await watchStart(page);
    await page.goto('/');
    await expect(card(page, 'Vellani Lakeview')).toBeVisible();
    await shownPage(page).getByRole('button', { name: 'Use My Location' }).click();
    // The early position isn't enough here: the press must add a second request, made with the
    // finder on the page.
    await expect.poll(() => seen.positionRequests).toEqual(['early', 'on the finder']);
  });

  const otherStarts = [
    { start: 'a link to a place', address: '/order/search/60657', searches: 1 },
    {
      start: 'the phone app',
      address: `${phoneApp.baseURL}/`,
      arrival: `${phoneApp.baseURL}/home/onboarding`,
      searches: 0,
    },
  ];
  // The link stays at its address, so `arrival` falls back to it; the phone app moves on to its
  // onboarding.
  for (const { start, address, arrival = address, searches } of otherStarts) {
    test(`${start} asks for no position`, async ({ page }) => {
      const seen = await watchStart(page);
      await page.goto(address);
      await expectToSettle(page, arrival);
      await expect.poll(() => seen).toEqual({ searches, positionRequests: [] });
    });
  }
});
