/*
 * Exercises the page shown after an order is placed: reading it, cancelling, saving it as a
 * favourite, ordering again and modifying. Except in the test that checks out for itself after a
 * search, `leaveOrderBehind` puts the order in place before the page opens, after `signIn` where
 * an account is needed. Refusals come from intercepted requests, which are lifted when the real
 * answer is wanted next. Counters of requests are set up before the first press, so that a request
 * too many shows up at the end.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { placeOrder } from '../support/checkout.ts';
import { button } from '../support/controls.ts';
import { ask, leaveBehind } from '../support/earlier-visit.ts';
import { signIn } from '../support/guest.ts';
import { leaveOrderBehind } from '../support/placed-order.ts';
import { countRequests, unroute } from '../support/requests.ts';
import { inLakeview, startOrder } from '../support/restaurants.ts';

const address = '/order/confirmation';
/**
 * The markup in the instructions has to appear letter for letter on the page.
 */
const home = {
  streetaddress: '1800 N Clybourn Ave',
  building: 'Apt 4',
  city: 'Chicago',
  state: 'IL',
  zipcode: '60614',
  specialinstructions: 'Ring <b>twice</b>',
};

const question = (page: Page) => page.getByRole('alertdialog');

// Tokyo is far ahead of Chicago: noon there is already the next day here. Times shown by the
// browser's clock instead of the restaurant's would fail the checks for 'Tomorrow' and '12:00pm'.
test.use({ timezoneId: 'Asia/Tokyo' });

test('a guest sees when and where the food is, also when the order cannot be read again', async ({
  page,
}) => {
  const { oloid, placedAt } = await leaveOrderBehind(page, { isScheduled: true, address: home });
  // Tomorrow stays tomorrow, also when midnight passes meanwhile.
  await page.clock.setFixedTime(placedAt);
  // With reads of the order cut off, the page has to manage with what was left in the browser.
  await page.route('**/api/orders/**', (route) => route.abort());
  await page.goto(address);

  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Awesome Order!');
  await expect(page.locator('app-custom-ready-time')).toContainText(/Tomorrow, \w+ \d+\s+at 12:00pm/);
  await expect(page.getByRole('heading', { name: 'Delivery Information' })).toBeVisible();
  await expect(page.getByText(`Order #${oloid}`)).toBeVisible();
  // Found by its accessible name, which leaves out the flat and ends with a hint; the visible text
  // has the flat as 'APT 4'.
  await expect(page.getByRole('link', { name: '1800 N Clybourn Ave Chicago, IL 60614; Click' })).toHaveText(
    '1800 N Clybourn Ave, APT 4, Chicago, IL 60614',
  );
  await expect(page.getByText('Ring <b>twice</b>')).toBeVisible();
  // With `toContainText` the list must occur in this order, though other rows may stand between.
  await expect(page.locator('.totals dt')).toContainText(['Subtotal', 'Tax', 'Delivery Fee', 'Order Total']);
  // The guest gets no buttons for the order here, just links such as 'Sign Up'.
  await expect(shownPage(page).locator('.confirmation').getByRole('button')).toHaveCount(0);
  await expectAccessible(page);

  await page.locator('.confirmation').getByRole('link', { name: 'Sign Up' }).click();
  await expect(page).toHaveURL('/account/signup');
});

test('only "Yes, please cancel" cancels, and a refusal says so', async ({ page }) => {
  await signIn(page);
  await leaveOrderBehind(page, { isScheduled: true });
  const cancellations = countRequests(page, /\/cancel/);
  await page.goto(address);
  // Opens the question afresh for every answer and waits until it has the focus; otherwise Escape
  // could go to the page beneath.
  const askAnd = async (answer: () => Promise<unknown>) => {
    await button(page, 'Cancel Order').press('Enter');
    await expect(question(page)).toBeFocused();
    await answer();
  };

  // Kept as functions, so that each runs in its own round of the loop. The mouse click lands near
  // the corner, outside the question.
  for (const close of [
    () => button(page, "No, don't cancel it").click(),
    () => button(page, 'Close').click(),
    () => page.keyboard.press('Escape'),
    () => page.mouse.click(5, 5),
  ]) {
    await askAnd(close);
    // Waits until the dialog has left the document, as the next round opens another one.
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(button(page, 'Cancel Order')).toBeFocused();
  }
  expect(cancellations()).toBe(0);

  const refusal = { status: 400, json: { error: { message: 'The kitchen has begun.' } } };
  await page.route('**/cancel', (route) => route.fulfill(refusal));
  await askAnd(() => button(page, 'Yes, please cancel').click());
  await expect(page.getByText('The kitchen has begun.')).toBeVisible();
  // The refusal has to be lifted here, or the second 'Yes' would be turned down as well.
  await unroute(page, '**/cancel');
  await button(page, 'Okay').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await askAnd(() => button(page, 'Yes, please cancel').click());
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // After a real cancellation the focus goes to the news instead of back to the button.
  await expect(page.getByRole('status').filter({ hasText: 'has been canceled' })).toBeFocused();
  await expect(page.getByText('Pick up your order')).toHaveCount(0);
  await expect(button(page, 'Order Again')).toBeVisible();
  await expectAccessible(page);
});

test('the heart removes the favourite that it saved, not an older one of that name', async ({ page }) => {
  const { authtoken } = await signIn(page);
  await leaveOrderBehind(page);
  const favorites = async () => (await ask(page, `/users/${authtoken}/faves`)).faves;
  const before = await favorites();
  await page.goto(address);
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Awesome Order, Ann!');
  await expect(page.locator('app-custom-ready-time')).toContainText('15 - 20 minutes');

  await button(page, 'Favorite this order').click();
  // Takes the name of an existing favourite on purpose, so that the name no longer tells the two
  // apart. The account must therefore have at least one.
  await question(page).getByRole('textbox').fill(before[0].name);
  await page.keyboard.press('Enter');
  const filledHeart = button(page, 'Favorite order, click to remove from Favorites');
  await filledHeart.click();
  // Pressing the filled heart merely asks: the new favourite is still there until 'Remove
  // Favorite' is pressed.
  expect(await favorites()).toHaveLength(before.length + 1);
  await button(page, 'Remove Favorite').click();
  await expect(button(page, 'Favorite this order')).toBeVisible();
  // Comparing the whole list shows that the new entry went and the older namesake stayed.
  expect(await favorites()).toEqual(before);
});

test('a double press on "Order Again" makes one basket, whose refused address is told in the bag', async ({
  page,
}) => {
  await signIn(page);
  await leaveOrderBehind(page, { address: home });
  const reorders = countRequests(page, /createfromorder/);
  const refusal = { status: 400, json: { error: { message: 'No driver is free.' } } };
  // Refuses the address alone. The basket itself is made, so the guest is told and still reaches
  // the bag.
  await page.route('**/deliveryaddress', (route) => route.fulfill(refusal));
  await page.goto(address);

  // Both clicks happen within one script run, leaving the page no time to redraw or disable the
  // button in between.
  await button(page, 'Order Again').evaluate((again: HTMLElement) => [again.click(), again.click()]);
  await expect(question(page)).toContainText('No driver is free.');
  await button(page, 'Okay').click();
  await expectToSettle(page, '/order/my-bag');
  // Counted after the bag has settled, so that a late second request would be included.
  expect(reorders()).toBe(1);
});

test.describe('after a search', () => {
  test.use(inLakeview);

  test('the confirmation says how far the restaurant is', async ({ page }) => {
    await signIn(page, 'eli');
    await page.goto('/order');
    await startOrder(page, 'Vellani Clybourn').first().click();
    const tea = shownPage(page).getByRole('link', { name: 'Brown Sugar Milk Tea' }).first();
    await tea.click();
    await page.getByRole('button', { name: 'Add To Cart' }).click();
    // The locator is looked up anew at each use, so its link being visible means that the app has
    // returned to the menu.
    await expect(tea).toBeVisible();
    await expectToSettle(page, page.url());
    await goTo(page, '/order/checkout');
    await expectToSettle(page, '/order/checkout');
    await placeOrder(page);
    // The distance itself is left open: one digit, a point, one digit, such as '2.4 miles', with
    // nothing else in the text.
    await expect(shownPage(page).getByText(/^\s*\d\.\d miles\s*$/)).toBeVisible();
  });
});

test.describe('in the phone app', () => {
  test.use(phoneApp);

  test('a modified order is paid again, and the confirmation shows what has changed', async ({ page }) => {
    await signIn(page);
    const { oloid } = await leaveOrderBehind(page, { isScheduled: true });
    // Marks the introduction as done before the first load, since the app would otherwise start at
    // '/home/onboarding'.
    await leaveBehind(page, { appState: { mobileAppSettings: { onboardingComplete: true } } });
    await page.goto('/');
    await expectToSettle(page, '/home');
    await goTo(page, address);
    await expectToSettle(page, address);

    await button(page, 'Modify Order').click();
    await button(page, 'Yes, I want to modify').click();
    await expectToSettle(page, '/order/my-bag');
    await page.getByRole('group', { name: 'Butter Croissant' }).getByLabel('Increase Quantity').click();
    // Waits for the new price, so that checkout doesn't start with the old quantity.
    await expect(shownPage(page).getByText('$7.50').first()).toBeVisible();

    await goTo(page, '/order/checkout');
    await expectToSettle(page, '/order/checkout');
    await placeOrder(page);
    // The number is still that of the first order: it was modified, not placed a second time.
    await expect(shownPage(page).getByText(`Order #${oloid}`)).toBeVisible();
    await expect(shownPage(page).getByRole('listitem').filter({ hasText: 'Croissant' })).toContainText(
      'Qty: 2',
    );
  });
});
