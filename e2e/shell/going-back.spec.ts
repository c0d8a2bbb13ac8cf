/*
 * Checks what going back does in the phone app, by the `backbutton` event and by a swipe. Each
 * test begins at the restaurant list on `/order`, reached through the onboarding page, and opens
 * further pages or dialogs over it. The results show in the address, in the dialogs left open and
 * in the `minimizeApp` call recorded in `nativeCalls`.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectToSettle, goTo, phoneApp, swipeBack } from '../support/app.ts';
import { bagLink } from '../support/bag.ts';
import { card, inLakeview } from '../support/restaurants.ts';

test.use({
  ...phoneApp,
  hasTouch: true,
  ...inLakeview,
});

/** The browser fallbacks of the native plugins record their calls here. */
interface NativeCallLog {
  nativeCalls: { call: string }[];
}

const clybourn = (page: Page) => card(page, 'Vellani Clybourn');

test.beforeEach(async ({ page }) => {
  await page.goto('/');
  await expectToSettle(page, '/home/onboarding');
  await goTo(page, '/order');
  await expect(clybourn(page)).toBeVisible();
});

test('the back button closes what lies over the page, leaves the page, and then the app', async ({
  page,
}) => {
  // Returns once the event is dispatched, without waiting for a page change, so the steps below
  // check the outcome before pressing again.
  const goBack = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  const hasLeft = () =>
    page.evaluate(() =>
      (window as unknown as NativeCallLog).nativeCalls.some(({ call }) => call === 'minimizeApp'),
    );

  await clybourn(page).getByRole('button', { name: 'Start Order' }).click();
  await expectToSettle(page, '/order/vellani-clybourn/menu');
  await bagLink(page).click();
  await expectToSettle(page, '/order/my-bag');
  await goBack();
  await expectToSettle(page, '/order/vellani-clybourn/menu');
  await expect(page.getByRole('heading', { name: 'Explore Our Menu' })).toBeInViewport();
  await goBack();
  await expectToSettle(page, '/order');

  await clybourn(page).getByRole('button', { name: 'Vellani Clybourn' }).click();
  const drawer = page.getByRole('dialog', { name: 'Vellani Clybourn' });
  await expect(drawer).toBeVisible();
  await goBack();
  await expect(drawer).toHaveCount(0);
  // The last press was used up by the drawer. With nothing left to close on `/order`, the next one
  // minimises the app.
  expect(await hasLeft()).toBe(false);
  await goBack();
  expect(await hasLeft()).toBe(true);
});

test('a dialog that is closing leaves the back button to the page', async ({ page }) => {
  await clybourn(page).getByRole('button', { name: 'Start Order' }).click();
  await expectToSettle(page, '/order/vellani-clybourn/menu');
  await bagLink(page).click();
  await expectToSettle(page, '/order/my-bag');
  await page.getByRole('button', { name: 'ASAP' }).click();
  await page.evaluate(() => {
    // The press comes just after the dialog has announced its closing, and the timeout lets the
    // other listeners of that event finish first. It has to lead from the bag to the menu instead
    // of being spent on the dialog.
    const goBack = () => setTimeout(() => document.dispatchEvent(new Event('backbutton')));
    document.addEventListener('ionModalWillDismiss', goBack, { once: true });
  });
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expectToSettle(page, '/order/vellani-clybourn/menu');
});

test('a swipe back uncovers the restaurants already under the finger', async ({ page }) => {
  await clybourn(page).getByRole('button', { name: 'Start Order' }).click();
  await expectToSettle(page, '/order/vellani-clybourn/menu');

  // The check is handed to `swipeBack` rather than made afterwards, because the list must have its
  // content before the address settles on `/order`.
  await swipeBack(page, () =>
    expect(page.locator('app-custom-location-finder')).toContainText('Vellani Clybourn'),
  );
  await expectToSettle(page, '/order');
});
