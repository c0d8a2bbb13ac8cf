/*
 * Checks where the phone app takes a guest at its start: through the introduction once, and to the
 * guest home from then on. The slides are stepped through by their buttons, and the outcome is
 * read from the address the app settles at. A second block swaps in an iPhone's user agent, which
 * shortens the introduction.
 */
import { devices, expect, type Page, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { inLakeview } from '../support/restaurants.ts';

test.use({ ...phoneApp, ...inLakeview });

const slide = (page: Page, name: string) => page.getByRole('heading', { name, level: 1 });
/**
 * Exact, because a loose 'No' would match any button with these letters in its name.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

test('the first start introduces the app, and every later one begins at home', async ({ page }) => {
  await page.goto('/');
  await expectToSettle(page, '/home/onboarding');
  // Checks the viewport, as a slide can be in the document while it is scrolled aside.
  await expect(slide(page, 'Order Ahead')).toBeInViewport();
  await expectAccessible(page);
  await expect(page.getByRole('button', { name: 'Previous' })).toBeDisabled();

  await press(page, 'Enable Location');
  await expect(slide(page, 'Stay updated')).toBeInViewport();
  await press(page, 'Previous');
  // Going back shows that the permission was remembered, by the button's changed label.
  await expect(page.getByRole('button', { name: 'Location Enabled' })).toBeInViewport();

  await press(page, 'Skip Ahead');
  await expect(slide(page, 'Orbello')).toBeInViewport();
  await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled();
  await expectAccessible(page);

  await press(page, 'Continue as Guest');
  await expectToSettle(page, '/home/guest');
  await expect(shownPage(page).getByText('Scan to pay, earn and redeem rewards')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Order', exact: true }).click();
  await expectToSettle(page, '/order');

  await page.reload();
  await expectToSettle(page, '/home/guest');
  // Even asking for the introduction by its address leads home once it is done.
  for (const address of ['/home/onboarding', '/order/app-home']) {
    await goTo(page, address);
    await expectToSettle(page, '/home/guest');
  }
});

test.describe('on an iPhone', () => {
  test.use({ userAgent: devices['iPhone 15'].userAgent });

  test('the introduction asks for notifications alone, and a refusal leads on too', async ({ page }) => {
    await page.goto('/');
    await expect(slide(page, 'Stay updated')).toBeInViewport();
    await press(page, 'Enable Push');
    // Denied before, as this browser has it: the app offers the settings.
    await press(page, 'No');
    await expect(slide(page, 'Orbello')).toBeInViewport();

    await press(page, 'Sign Up');
    await expectToSettle(page, '/account/signup');
    // Back from the sign-up must not reopen the introduction.
    await page.goBack();
    await expectToSettle(page, '/home/guest');
  });
});
