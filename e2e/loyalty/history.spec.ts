/*
 * Checks the rewards history and the stored-value history: how they grow by Load More, what a
 * return to them keeps, and how they show dates, emptiness and failure. A test signs in a guest,
 * enters by the app's first page and then moves to the history, so that web and phone app can
 * share the same steps. The first two tests run once for each of these builds; the others use only
 * the settings of the whole file.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, letRequestsEnd, phoneApp, shownPage } from '../support/app.ts';
import { signIn } from '../support/guest.ts';
import { unroute } from '../support/requests.ts';

const rewardsHistory = '/rewards/history';
const glimmetsHistory = '/account/glimmets-history';
/**
 * Limited to the page in view, because a history page kept alive underneath would add its own
 * entries to the count.
 */
const entries = (page: Page) => shownPage(page).locator('app-history').getByRole('listitem');
const loadMore = (page: Page) => page.getByRole('button', { name: 'Load More' });

async function open(page: Page, name: string, address: string) {
  await signIn(page, name);
  // The phone app starts at its own first page, whatever the address.
  await page.goto('/');
  // Waits until exactly one page is shown, so the move below does not begin in the middle of a
  // page change.
  await expect(shownPage(page)).toHaveCount(1);
  await letRequestsEnd(page);
  await goTo(page, address);
}

/** Follows a link of the tab bar, which keeps the history page alive under the next one, and comes back. */
async function visitAndReturn(page: Page, address: string) {
  // Found by its address, which does not depend on the label. Following the link keeps the app
  // running, while a fresh load would lose what the visit is meant to test.
  await page.getByRole('navigation', { name: 'Sections' }).locator(`[href="${address}"]`).click();
  await expectToSettle(page, address);
  await page.goBack();
}

test.use({
  timezoneId: 'America/Chicago',
  permissions: ['geolocation'],
  geolocation: { latitude: 41.94, longitude: -87.65 },
});

// The web build adds no options and so keeps the settings above; the phone build lays its own over
// them.
for (const [build, options] of Object.entries({ web: {}, phone: phoneApp })) {
  test.describe(build, () => {
    test.use(options);

    test('the rewards history grows by ten, and is as long on the next visit', async ({ page }) => {
      await open(page, 'sam', rewardsHistory);
      await expect(entries(page)).toHaveCount(10);
      await expect(entries(page).first()).toHaveText(/Vellani Lakeview\s*\w+ \d+\w\w, \d{4}\s*\+1035/);
      await expect(entries(page).nth(2)).toContainText('-1500 Stars');
      await expectAccessible(page);

      await loadMore(page).press('Enter');
      // Index 10 is the eleventh entry, the first of the new ones. The focus moves there so that a
      // keyboard guest reads on where the list grew.
      await expect(entries(page).nth(10)).toBeFocused();
      await visitAndReturn(page, '/rewards');
      await expect(entries(page)).toHaveCount(20);
      await loadMore(page).click();
      // 10, then 20, then the last 3. With nothing left to load, the button goes.
      await expect(entries(page)).toHaveCount(23);
      await expect(loadMore(page)).toBeHidden();
    });

    test('the stored-value history begins with ten on every visit', async ({ page }) => {
      await open(page, 'ann', glimmetsHistory);
      await loadMore(page).click();
      await expect(entries(page)).toHaveCount(11);
      await visitAndReturn(page, '/account/settings');
      // Unlike the rewards history, this list does not keep the eleventh entry it had loaded.
      await expect(entries(page)).toHaveCount(10);
    });
  });
}

test("a transaction is named by its type, and keeps the restaurant's date", async ({ page }) => {
  // Two date formats are mixed on purpose, and the time is ten past midnight. JavaScript reads a
  // bare 2024-03-01 as midnight UTC, which is still February 29th in Chicago, so a careless
  // conversion would show the wrong day and month.
  const json = [
    ['Redeem', '2024-03-01', '-$8.25'],
    ['Increment', '02/22/2024', '$25.00'],
    ['Activate', '2023-02-03', '$10.00'],
  ].map(([transactionType, localDate, amount]) => ({
    transactionType,
    storeName: 'Loop',
    localDate,
    localTime: '00:10:00',
    amount,
  }));
  await page.route('**/gift_cards/*/history', (route) => route.fulfill({ json }));
  await open(page, 'ann', glimmetsHistory);
  await expect(entries(page)).toHaveText([
    /Purchase \(Loop\)\s*March 1st, 2024\s*-\$8\.25/,
    /Reload \(Loop\)\s*February 22nd, 2024\s*\$25\.00/,
    /Activate \(Loop\)\s*February 3rd, 2023\s*\$10\.00/,
  ]);
  // The two Februaries belong to different years and must not be merged under one heading.
  await expect(shownPage(page).locator('app-history h2')).toHaveText(['March', 'February', 'February']);
});

test('an empty history invites to order, and one that could not be read to try again', async ({ page }) => {
  // Breaks only the rewards history. The stored-value history is read from another address and can
  // still turn out empty.
  await page.route('**/punchhv2/history', (route) => route.abort());
  await open(page, 'dana', glimmetsHistory);
  await expect(page.getByRole('heading', { name: 'No Glimmets History' })).toBeVisible();
  await expectAccessible(page);
  await goTo(page, rewardsHistory);
  await expect(page.getByRole('alert')).toContainText('We couldn’t load your history.');
  await unroute(page, '**/punchhv2/history');
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('heading', { name: 'No Reward History' })).toBeVisible();
  await page.getByRole('button', { name: 'Start a new order' }).click();
  await expect(page).toHaveURL('/order');
});
