/*
 * Checks what becomes of a bag from an earlier visit when the app starts: it is taken up, cleared
 * after thirty idle minutes, and kept when the backend doesn't answer.
 */
import { type Route, expect, test } from '@playwright/test';
import { expectToSettle, shownPage } from './app.ts';
import { bagLink, fillBag } from './bag.ts';

test('takes up the bag of the last visit, and clears it after thirty idle minutes', async ({ page }) => {
  // Installed before the app opens, so that its idle timer runs on the clock the test moves.
  await page.clock.install();
  await fillBag(page, 'Apple Juice Box', 'Apple Juice Box');
  await page.goto('/account/login');
  await expect(bagLink(page)).toHaveAccessibleName(/^2 items/);

  await page.clock.fastForward('29:00');
  await expect(bagLink(page)).toHaveAccessibleName(/^2 items/);
  // The last of the thirty minutes; after 29 the bag was still there.
  await page.clock.fastForward('01:00');
  const notice = page.getByRole('dialog', { name: 'Your cart has been cleared' });
  await expect(notice).toBeVisible();
  await expectToSettle(page, '/order');
  await notice.getByRole('button', { name: 'Confirm' }).click();
  await expect(notice).toHaveCount(0);
  await expect(bagLink(page)).toHaveAccessibleName(/^0 items/);
});

const noAnswer: Record<string, (route: Route) => unknown> = {
  'is silent': () => {},
  'is out of reach': (route) => route.abort(),
};
for (const [backend, answer] of Object.entries(noAnswer)) {
  test(`opens while the backend ${backend}, and keeps the bag`, async ({ page }) => {
    await fillBag(page, 'Apple Juice Box');
    await page.route('**/api/**', answer);
    await page.goto('/account/login');
    // In the silent case no request ever ends, so the page can only appear if the app stops
    // waiting.
    await expect(shownPage(page)).toBeVisible({ timeout: 8000 });

    await page.unroute('**/api/**');
    await page.reload();
    await expect(bagLink(page)).toHaveAccessibleName(/^1 items/);
  });
}
