/*
 * Checks three layouts in small windows: a restaurant beside the search on a phone held sideways,
 * a footer pushed below the window, and a compact alert. The tests share a 390 by 844 window,
 * which only the first one changes.
 */
import { expect, test } from '@playwright/test';
import { shownPage } from './app.ts';
import { signIn } from './guest.ts';
import { card, inLakeview } from './restaurants.ts';

test.use({ ...inLakeview, viewport: { width: 390, height: 844 } });

test('a phone held sideways shows a whole restaurant beside the search', async ({ page }) => {
  await page.setViewportSize({ width: 844, height: 390 });
  await page.goto('/order');
  await expect(card(page, 'Vellani Lakeview')).toBeInViewport({ ratio: 0.95 });
  await expect(page.getByRole('combobox')).toBeInViewport();
});

test('the footer of a short page begins below the window', async ({ page }) => {
  await page.goto('/nowhere');
  const logo = shownPage(page).getByRole('link', { name: 'Vellani home' });
  // Proves that the logo exists, since the negated check that follows would also pass without one.
  await expect(logo).toBeVisible();
  await expect(logo).not.toBeInViewport();
});

test('an alert of one line is no higher than it needs to be', async ({ page }) => {
  await signIn(page);
  await page.goto('/nowhere');
  await page.getByRole('button', { name: 'Hi, Ann!' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  const alert = page.getByRole('alertdialog');
  // Waits until the alert is in the window; its height is then read only once.
  await expect(alert).toBeInViewport({ ratio: 0.99 });
  expect((await alert.boundingBox())!.height).toBeLessThan(400);
});
