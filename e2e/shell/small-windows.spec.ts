/*
 * Checks that the layout holds where room is short: a phone upright, on its side, only 320 pixels
 * wide, or with doubled text. Each test starts from the 390 by 844 window set for the whole file,
 * and those that need another size change it before the first `goto`, so the app is drawn at that
 * size from the start. Sign-ins, bags and earlier orders are likewise prepared before the page
 * that needs them is opened.
 */
import { type Locator, expect, test } from '../support/test.ts';
import { shownPage } from '../support/app.ts';
import { fillBag } from '../support/bag.ts';
import { signIn } from '../support/guest.ts';
import { leaveOrderBehind } from '../support/placed-order.ts';
import { card, inLakeview } from '../support/restaurants.ts';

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
  // `toBeVisible` also accepts what lies below the window. It is needed because the negated check
  // after it would pass as well if there were no logo at all.
  await expect(logo).toBeVisible();
  await expect(logo).not.toBeInViewport();
});

test('an alert of one line is no higher than it needs to be', async ({ page }) => {
  await signIn(page);
  await page.goto('/nowhere');
  await page.getByRole('button', { name: 'Hi, Ann!' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  const alert = page.getByRole('alertdialog');
  await expect(alert).toBeInViewport({ ratio: 0.99 });
  // `boundingBox` measures once and doesn't retry, so the wait above has to see the alert in the
  // window first.
  expect((await alert.boundingBox())!.height).toBeLessThan(400);
});

test("on a small phone an alert's field stands clear of its buttons", async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await signIn(page);
  await leaveOrderBehind(page);
  await page.goto('/order/confirmation');
  await page.getByRole('button', { name: 'Favorite this order' }).click();
  const alert = page.getByRole('alertdialog');
  await expect(alert).toBeFocused();
  const field = (await alert.getByRole('textbox').boundingBox())!;
  const button = (await alert.getByRole('button', { name: 'Name Favorite' }).boundingBox())!;
  // The field's lower edge must lie above the button's upper one: a field at 200 that is 48 high
  // ends at 248, so a button at 240 would fail.
  expect(field.y + field.height).toBeLessThan(button.y);
});

test('the bag stays where it is when a dialog closes, and its button comes into sight for the keyboard', async ({
  page,
}) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await fillBag(page, 'Apple Juice Box');
  await page.goto('/order/my-bag');
  const checkout = page.getByRole('button', { name: 'Checkout' });
  // A click by Playwright would scroll first.
  const { x, y } = (await checkout.boundingBox())!;
  // Mouse coordinates count from the window's corner, as those of `boundingBox` do. Nine pixels
  // inward lands on the button and not on its edge.
  await page.mouse.click(x + 9, y + 9);
  await expect(page.getByRole('dialog')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(checkout).toBeFocused();
  await expect(page.getByRole('heading', { name: 'Your Order', exact: true })).toBeInViewport();

  // Focus in the footer scrolls "Checkout" out of the window. Shift+Tab from the "Vellani home"
  // link must then both reach the button and scroll back to it.
  await shownPage(page).getByRole('link', { name: 'Terms of Use' }).focus();
  await shownPage(page).getByRole('link', { name: 'Vellani home' }).focus();
  await expect(checkout).not.toBeInViewport();
  await page.keyboard.press('Shift+Tab');
  await expect(checkout).toBeFocused();
  await expect(checkout).toBeInViewport();
});

test('with text twice as large, what ends a row stays in the window', async ({ page, context }) => {
  const browser = await context.newCDPSession(page);
  // Twice the browser's usual 16 pixels. The setting goes through the DevTools protocol, which
  // only Chromium speaks.
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 32 } });
  const expectToFit = async (control: Locator) => {
    await expect(control).toBeVisible();
    // Compares the right edge with the window's width: a control at 350 that is 30 wide ends at
    // 380 and fits, one that is 60 wide ends at 410 and doesn't. It polls because the layout may
    // still be moving.
    await expect.poll(() => control.boundingBox().then((box) => box!.x + box!.width)).toBeLessThan(390);
  };
  await signIn(page);
  await fillBag(page, 'Apple Juice Box');

  await page.goto('/order/actions/delivery');
  await expectToFit(page.getByRole('button', { name: 'Start Order, 222 W Merchandise' }));
  await page.goto('/order/my-bag');
  await expectToFit(page.getByRole('radio', { name: 'Not now' }));
  await page.getByRole('button', { name: 'Checkout' }).click();
  await expectToFit(page.getByRole('button', { name: 'Switch To Delivery' }));
});
