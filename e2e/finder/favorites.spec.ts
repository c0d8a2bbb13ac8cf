/*
 * Tests the heart that makes a restaurant a favourite, in the list and in the drawer, for a
 * signed-in guest who has searched near 60657. The button's accessible name tells its state, so
 * the tests read that, while `changes` records what is asked of the backend.
 */
import { type Page, expect, test } from '../support/test.ts';
import { signIn } from '../support/guest.ts';
import { unroute } from '../support/requests.ts';

const add = 'Favorite this location';
const remove = 'Favorite location, click to remove from Favorites';

const nearby = (page: Page) => page.getByRole('tabpanel', { name: 'Nearby' });
const heart = (page: Page, name: string) =>
  nearby(page)
    .getByRole('listitem')
    .filter({ has: page.getByRole('heading', { name }) })
    .getByRole('button', { name: /favorite/i });
const question = (page: Page) => page.getByRole('alertdialog', { name: 'Favorite Location' });

/** What the backend was asked to change. */
function changes(page: Page) {
  const sent: string[] = [];
  page.on('request', (request) => {
    // A URL without the number gives null, so `id` is undefined and nothing is recorded; with one,
    // the entry reads like `POST 2103`.
    const [, id] = /favelocations\/(\d+)/.exec(request.url()) ?? [];
    if (id) sent.push(`${request.method()} ${id}`);
  });
  return sent;
}

test.beforeEach(async ({ page }) => {
  await signIn(page);
  await page.goto('/order/search/60657');
});

test('a restaurant becomes a favourite and no longer is one, each with one request', async ({ page }) => {
  const sent = changes(page);
  const ofClybourn = heart(page, 'Vellani Clybourn');
  // Two clicks must open one question: after one Cancel none may be left, and nothing may have
  // been sent.
  await ofClybourn.dblclick();
  await question(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(question(page)).toHaveCount(0);
  expect(sent).toEqual([]);

  await ofClybourn.click();
  await question(page).getByRole('button', { name: 'Confirm' }).click();
  await expect(ofClybourn).toHaveAccessibleName(remove);
  await page.getByRole('tab', { name: 'Favorite' }).click();
  await expect(page.getByRole('tabpanel', { name: 'Favorite' })).toContainText('Vellani Clybourn');

  await page.getByRole('tab', { name: 'Nearby' }).click();
  await nearby(page).getByRole('button', { name: 'Vellani Clybourn' }).click();
  const drawer = page.getByRole('dialog', { name: 'Vellani Clybourn' });
  // Removing asks no question, so the double click goes straight to the backend, and must still
  // send one DELETE.
  await drawer.getByRole('button', { name: remove }).dblclick();
  await expect(drawer.getByRole('button', { name: add })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(ofClybourn).toHaveAccessibleName(add);
  expect(sent).toEqual(['POST 2103', 'DELETE 2103']);
});

test('the heart stays as it is when the backend refuses, and the guest hears of it', async ({ page }) => {
  await page.route('**/favelocations/*', (route) =>
    route.fulfill({ status: 400, json: { num: 200, message: 'Not now.' } }),
  );
  const ofLakeview = heart(page, 'Vellani Lakeview');
  // Lakeview is a favourite from the start, so the refused press here is a removal.
  await expect(ofLakeview).toHaveAccessibleName(remove);
  await ofLakeview.click();
  await page.getByRole('alertdialog').filter({ hasText: 'Not now.' }).getByRole('button').last().click();
  await expect(ofLakeview).toHaveAccessibleName(remove);

  // With the route gone the same press must work, which shows that the refusal has left nothing
  // locked.
  await unroute(page, '**/favelocations/*');
  await ofLakeview.click();
  await expect(ofLakeview).toHaveAccessibleName(add);
});
