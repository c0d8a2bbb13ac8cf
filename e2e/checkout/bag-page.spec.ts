/*
 * Browser tests of the bag page: quantities, cross-sells, promo codes and rewards, tips and the
 * way to the checkout. Each test first leaves a bag from an earlier visit and only then opens the
 * page, because the app has to find the bag when it starts. The tests in the loop run for every
 * build. Those after it run once and deal mainly with what is refused, lost or stopped on the way
 * to the checkout. The sums rest on the sandbox's prices: fries $3.95, juice $1.95, a cookie
 * $2.75.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { builds, expectToSettle, openInPhoneApp, shownPage } from '../support/app.ts';
import { confirmOrderType, fillBag, fillBagAt, findCrossSell } from '../support/bag.ts';
import { alert, button } from '../support/controls.ts';
import { ask } from '../support/earlier-visit.ts';
import { signIn } from '../support/guest.ts';
import { holdRequests, refuse, unroute } from '../support/requests.ts';

const bagAddress = '/order/my-bag';
const fries = 'Sea Salt Fries';
const juice = 'Apple Juice Box';

/**
 * Part of the name is enough, as 'Cookie' for 'One Very Good Cookie', but it must fit a single
 * line of the bag, or the checks fail on two matches.
 */
const line = (page: Page, name: string) => shownPage(page).locator('.order-line', { hasText: name });
const step = (page: Page, name: string, way: 'Increase' | 'Decrease') =>
  line(page, name).getByRole('button', { name: `${way} Quantity` });
const sum = (page: Page, label: string) =>
  shownPage(page).locator('.totals div', { hasText: label }).locator('dd');
const pill = (page: Page, name: string) => page.getByRole('radio', { name });

/**
 * Closes the alert as well, so the next one can't be mistaken for it.
 */
async function expectAlert(page: Page, text: string) {
  await expect(alert(page)).toContainText(text);
  await button(page, 'Okay').click();
  await expect(alert(page)).toHaveCount(0);
}

for (const [build, options] of builds) {
  test.describe(`the ${build}`, () => {
    test.use(options);

    // Called again within a test, it serves as a restart: the page has to come back with what was
    // kept.
    async function openBag(page: Page) {
      await (build === 'phone app' ? openInPhoneApp(page, bagAddress) : page.goto(bagAddress));
      await expectToSettle(page, bagAddress);
    }

    test('follows fast taps, and removes a line only when the guest says yes', async ({ page }) => {
      await signIn(page);
      await fillBag(page, fries, juice);
      await openBag(page);
      await expectAccessible(page);

      const release = await holdRequests(page, '**/products/batch');
      // While the requests are held, the count must follow the taps without an answer: 1 and ten
      // more make 11.
      for (let tap = 0; tap < 10; tap++) await step(page, juice, 'Increase').click();
      await expect(line(page, juice).locator('output')).toHaveText('11');
      release();
      // One fries and eleven juices: 3.95 + 11 × 1.95 = 25.40.
      await expect(sum(page, 'Subtotal')).toHaveText('$25.40');

      // Three ways to say no, and each must leave the line and its quantity as they were.
      for (const keep of [
        () => button(page, "No, I'll keep it").press('Enter'),
        () => button(page, 'Close').click(),
        () => page.keyboard.press('Escape'),
      ]) {
        await step(page, fries, 'Decrease').press('Enter');
        await expect(alert(page)).toContainText(`remove ${fries} from your order`);
        // The focus has to be inside the window, or Enter and Escape would go to the page behind
        // it.
        await expect(page.locator('ion-modal :focus')).toHaveCount(1);
        await keep();
        await expect(alert(page)).toHaveCount(0);
        await expect(line(page, fries).locator('output')).toHaveText('1');
        // Back on the button that opened the window, so a guest at the keyboard goes on from the
        // same place.
        await expect(step(page, fries, 'Decrease')).toBeFocused();
      }
      await step(page, fries, 'Decrease').click();
      await button(page, 'Yes, please remove it').click();
      await expect(line(page, fries)).toHaveCount(0);
      // The line has gone together with its buttons, so the focus goes to the heading instead.
      await expect(page.getByRole('heading', { name: 'Inside your bag' })).toBeFocused();
    });

    test('adds a cross-sell, edits its line, and goes to the checkout and back', async ({ page }) => {
      await fillBag(page, juice);
      await openBag(page);
      await (await findCrossSell(page, 'One Very Good Cookie')).click();
      await page.getByRole('link', { name: 'Edit One Very Good Cookie' }).click();
      // Waits until the change of pages is over and a single one is shown, before anything is
      // looked up in it.
      await expect(shownPage(page)).toHaveCount(1);
      await shownPage(page).locator('.submit').getByRole('button', { name: 'Increase Quantity' }).click();
      await page.getByRole('button', { name: 'Update Item' }).click();
      await expectToSettle(page, bagAddress);
      // The edit must change the line it came from; a second cookie line would make this check
      // fail.
      await expect(line(page, 'Cookie').locator('output')).toHaveText('2');

      // Two quick clicks must open one window, not two.
      await button(page, 'Checkout').dblclick();
      await expect(page.getByRole('dialog')).toHaveCount(1);
      await confirmOrderType(page);
      await expectToSettle(page, '/order/checkout');
      await page.goBack();
      await expectToSettle(page, bagAddress);
      await step(page, 'Cookie', 'Increase').click();
      // The bag still takes changes after the way back: one juice and three cookies are 1.95 + 3 ×
      // 2.75 = 10.20.
      await expect(sum(page, 'Subtotal')).toHaveText('$10.20');
    });

    test('takes a code or a reward, never both', async ({ page }) => {
      await signIn(page);
      await fillBag(page, fries, juice);
      await openBag(page);
      const code = page.getByLabel('Enter Promo Code');
      const banked = '$4 Banked Rewards';

      await code.press('Enter');
      await expect(page.getByText('Please enter a coupon code')).toBeVisible();
      await code.fill('NOPE');
      await code.press('Enter');
      // Read from the field's description, so the message is tied to the field for a screen reader
      // and not merely near it.
      await expect(code).toHaveAccessibleDescription(/don't know the promo code "NOPE"/);
      await code.fill('WELCOME10');
      await code.press('Enter');
      // Ten per cent of the subtotal: 3.95 + 1.95 = 5.90, which gives 0.59.
      await expect(sum(page, 'Promo "WELCOME10"')).toHaveText('- $0.59');
      await expect(button(page, 'Remove')).toBeFocused();
      // An applied code locks the rewards; further down an applied reward locks the code and the
      // other reward, until it is removed.
      await expect(button(page, `Apply ${banked}`)).toBeDisabled();
      await button(page, 'Remove').click();

      await button(page, 'Apply Free Soft Serve').click();
      // The refused reward must not count as applied, or the next one couldn't be chosen.
      await expectAlert(page, 'Nothing in your bag fits');
      await button(page, `Apply ${banked}`).click();
      await expect(sum(page, 'Banked Rewards')).toHaveText('-$4.00');
      await expect(code).toBeDisabled();
      await expect(button(page, 'Apply Free Soft Serve')).toBeDisabled();
      await button(page, `Remove ${banked}`).click();
      await expect(code).toBeEnabled();
    });

    test('keeps a pill and a custom tip over a restart', async ({ page }) => {
      await fillBag(page, fries);
      await openBag(page);
      // No tip is chosen on the guest's behalf.
      await expect(page.getByRole('radio', { checked: true })).toHaveCount(0);
      await pill(page, '$2.00').check();
      await expect(sum(page, 'Tip')).toHaveText('$2.00');
      await openBag(page);
      await expect(pill(page, '$2.00')).toBeChecked();
      await pill(page, 'Custom').check();
      await page.getByLabel('Other tip amount').click();
      // Typed key by key, because the field fills up from the cents: 425 becomes 4.25.
      await page.keyboard.type('425');
      await page.keyboard.press('Enter');
      await expect(sum(page, 'Tip')).toHaveText('$4.25');
      await openBag(page);
      await expect(page.getByLabel('Other tip amount')).toHaveValue('4.25');
    });
  });
}

test('what was typed only is applied before the checkout, and a wrong code stops the guest once', async ({
  page,
}) => {
  await signIn(page);
  // The id is kept to ask the backend at the end what the basket really holds.
  const id = await fillBag(page, fries, juice);
  await page.goto(bagAddress);
  const code = page.getByLabel('Enter Promo Code');
  const checkout = button(page, 'Checkout');
  await pill(page, 'Custom').check();
  // Filled but not confirmed with Enter: pressing Checkout has to send it.
  await page.getByLabel('Other tip amount').fill('4.25');

  await code.fill('NOPE');
  await checkout.click();
  await expect(code).toHaveAccessibleDescription(/don't know the promo code "NOPE"/);
  // The form is found through the code field inside it, and its button takes the focus, so the
  // guest lands where the code can be dealt with.
  await expect(page.locator('form', { has: code }).getByRole('button')).toBeFocused();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The same wrong code stops the guest only once; the second press opens the window for the order
  // type.
  await checkout.click();
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await code.fill('WELCOME10');
  await checkout.click();
  await confirmOrderType(page);
  await expectToSettle(page, '/order/checkout');
  expect(await ask(page, `/baskets/${id}`)).toMatchObject({ tip: 4.25, coupon: { couponcode: 'WELCOME10' } });
});

test('a change that fails is told and taken back, and never empties the bag', async ({ page, context }) => {
  await fillBag(page, fries);
  await page.goto(bagAddress);
  await expectToSettle(page, bagAddress);
  // This guest isn't signed in and is offered no promo code.
  await expect(page.getByText('Promo Code')).toHaveCount(0);
  await pill(page, '$1.00').check();
  await expect(sum(page, 'Tip')).toHaveText('$1.00');

  await page.route('**/tip', refuse('No tips today.'));
  // click and not check, because check insists that the pill ends up chosen, while this choice is
  // taken back.
  await pill(page, '$3.00').click();
  await expectAlert(page, 'No tips today.');
  await expect(pill(page, '$1.00')).toBeChecked();

  await page.setViewportSize({ width: 390, height: 844 });
  // Puts the pill at the lower edge of a small screen, where the amount field that opens with it
  // could end up behind the bar with the Checkout button.
  await pill(page, 'Custom').evaluate((radio) => radio.scrollIntoView({ block: 'end' }));
  await pill(page, 'Custom').press('Space');
  const amount = page.getByLabel('Other tip amount');
  const barTop = (await button(page, 'Checkout').boundingBox())!.y;
  // Top plus height is the field's lower edge, which must come to lie above the bar. It is polled,
  // since scrolling takes a moment.
  await expect.poll(() => amount.boundingBox().then((box) => box!.y + box!.height)).toBeLessThan(barTop);
  await amount.fill('5.00');
  await amount.press('Enter');
  await expectAlert(page, 'No tips today.');
  await expect(pill(page, '$1.00')).toBeChecked();
  // The amount field was in use when the change was taken back, so the focus returns to the pill
  // that opened it.
  await expect(pill(page, 'Custom')).toBeFocused();

  await context.setOffline(true);
  await step(page, fries, 'Increase').click();
  await expectAlert(page, 'We couldn’t update your bag');
  // The count goes back to 1, and the line stays although nothing could be sent.
  await expect(line(page, fries).locator('output')).toHaveText('1');
});

test('a kept bag whose lines can’t be read says so, and is there after another try', async ({ page }) => {
  const id = await fillBag(page, fries);
  // The bag's id is kept from the earlier visit but its content can't be fetched, so the page must
  // not call the bag empty.
  await page.route(`**/baskets/${id}*`, (route) => route.abort());
  await page.goto(bagAddress);
  await expect(page.getByText('We couldn’t load your bag')).toBeVisible();
  await unroute(page, `**/baskets/${id}*`);
  await button(page, 'Try Again').click();
  await step(page, fries, 'Decrease').click();
  await button(page, 'Yes, please remove it').click();
  // Only now is the bag known to be empty, so the text for an empty bag is right and Checkout is
  // off.
  await expect(page.getByText('Nothing in your order... yet')).toBeVisible();
  await expect(button(page, 'Checkout')).toBeDisabled();
});

test('a delivery below the minimum names it, and leads to the menu', async ({ page }) => {
  const id = await fillBag(page, fries);
  const data = { streetaddress: '1800 N Clybourn Ave', city: 'Chicago', zipcode: '60614' };
  // Set at the backend before the page opens, the address makes this a delivery, with a driver tip
  // and a fee.
  await page.request.put(`/api/baskets/${id}/deliveryaddress`, { data });
  await page.goto(bagAddress);
  await expect(page.getByRole('heading', { name: 'Driver Tip' })).toBeVisible();
  await expect(sum(page, 'Delivery Fee')).toHaveText('$3.99');

  await button(page, 'Checkout').click();
  await button(page, 'Confirm pickup time').click();
  // One fries at $3.95 is far below the $20, and the guest learns so after confirming the time.
  await expect(alert(page)).toContainText('You need a $20 subtotal to get delivery');
  await button(page, 'Go to menu').click();
  await expect(page).toHaveURL('/location/vellani-clybourn/menu');
});

test('a basket that the restaurant refuses stays in a bag that works', async ({ page }) => {
  const overloaded = 2311;
  await fillBagAt(page, overloaded, fries);
  await page.goto(bagAddress);
  await button(page, 'Checkout').click();
  await confirmOrderType(page);
  await expectAlert(page, "Sorry, Something's Wrong");
  // The refusal must not lock the bag: a second fries still goes in, and 2 × 3.95 makes 7.90.
  await step(page, fries, 'Increase').click();
  await expect(sum(page, 'Subtotal')).toHaveText('$7.90');
});
