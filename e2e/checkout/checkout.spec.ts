/*
 * Takes orders from a filled bag through checkout to the confirmation, or to the warning shown in
 * its place, and dwells on submits whose answer fails to arrive. The helpers at the top bring a
 * member, a guest or a delivery to the point where the order can be completed. The till is shared
 * between a test and the requests it watches: till.fault is set before the button is pressed, and
 * afterwards till.submits (what the page sent) is held against till.orders (what was placed).
 * Routes that fail or hold requests must likewise be registered before the step that causes those
 * requests.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { builds, expectToSettle, openInPhoneApp, phoneApp, shownPage, swipeBack } from '../support/app.ts';
import { bagLink, confirmOrderType, fillBag, fillBagAt } from '../support/bag.ts';
import {
  authorizeApplePay,
  enterCardInFields,
  switchApplePayOn,
  switchCardMode,
  testCards,
} from '../support/cards.ts';
import {
  addCard,
  fillContact,
  openCheckout,
  placeOrder,
  placeOrderButton,
  watchTill,
} from '../support/checkout.ts';
import { alert } from '../support/controls.ts';
import { ask } from '../support/earlier-visit.ts';
import { signIn } from '../support/guest.ts';
import { holdRequests, unroute } from '../support/requests.ts';

const dishes = ['Sea Salt Fries', 'Apple Juice Box'];
const confirmation = '/order/confirmation';
const unheard = "We haven't heard back about your order yet.";
const unconfirmed = "We couldn't confirm your order, but it may have been placed.";
/**
 * Matches a read of the basket itself, such as /baskets/7 or /baskets/7?x=1, but not a deeper path
 * such as /baskets/7/validate. Tests can so cut off the look at the basket and leave calls beneath
 * it alone.
 */
const basketRead = /\/baskets\/[^/?]+(\?|$)/;

const banner = (page: Page) => shownPage(page).locator('#colTop');
const field = (page: Page, name: string) => shownPage(page).getByRole('textbox', { name });
const applePay = (page: Page) => page.getByRole('button', { name: 'Apple Pay' });
const keptState = (page: Page) => page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));

/** A member whose saved card is chosen from the start. */
async function openAsMember(page: Page, options?: { inPhoneApp: boolean }) {
  await signIn(page, 'eli');
  await fillBag(page, ...dishes);
  const till = await watchTill(page);
  await openCheckout(page, options);
  return till;
}

/** A guest who has filled in everything, with a card in the page's own fields. */
async function openAsGuest(page: Page, mode: 'PCI_PROXY' | 'OLO_CHECKOUT_JS', card?: string) {
  await switchCardMode(page, mode);
  await fillBag(page, ...dishes);
  const till = await watchTill(page);
  await openCheckout(page);
  await fillContact(page);
  await page.getByRole('checkbox', { name: 'Debit/credit card' }).check();
  await enterCardInFields(page, card);
  return till;
}

/** By whom a restaurant delivers: a courier service, or itself. */
const deliverers = { dispatch: 2102, delivery: 2103 };

/** For noon in two days, since no restaurant with couriers is always open. */
async function fillDeliveryBag(page: Page, mode: keyof typeof deliverers) {
  const restaurant = deliverers[mode];
  // fillBagAt returns the basket's id, which makes up the path for the two requests below.
  const basket = `/api/baskets/${await fillBagAt(page, restaurant, ...Array(12).fill(dishes[0]))}`;
  // The restaurant's own address becomes the customer's, so the distance is nil whichever
  // restaurant is used. Its zip has to be sent under the name zipcode.
  const { streetaddress, city, zip: zipcode } = await ask(page, `/restaurants/${restaurant}`);
  // Splitting 2030-01-05T09:30:00.000Z at everything but digits gives 2030, 1, 5 and then the
  // time, which is ignored. The month counts from 1 here, unlike that of getMonth, and the day is
  // the UTC one.
  const [year, month, day] = new Date(Date.now() + 2 * 86_400_000).toISOString().split(/\D/).map(Number);
  // The mode is part of the path: dispatchaddress for couriers, deliveryaddress for the
  // restaurant's own drivers. page.request shares its cookies with the page, so both act in the
  // same session.
  await page.request.put(`${basket}/${mode}address`, { data: { streetaddress, city, zipcode } });
  await page.request.put(`${basket}/timewanted`, { data: { year, month, day, hour: 12, minute: 0 } });
}

for (const [build, options] of builds) {
  test.describe(`the ${build}`, () => {
    test.use(options);
    const inPhoneApp = build === 'phone app';

    test('lets a guest pay with a new card after a refused one, once for a double press', async ({
      page,
    }) => {
      const basketId = await fillBag(page, ...dishes);
      // The total is read from the backend, so the test holds whatever the menu costs. It is
      // checked twice: as text on the button's area, where 7.5 would read $7.50, and as the amount
      // paid.
      const { total } = await ask(page, `/baskets/${basketId}`);
      const till = await watchTill(page);
      await openCheckout(page, { inPhoneApp });
      await expect(shownPage(page).locator('.submit')).toContainText(`$${total.toFixed(2)}`);
      await fillContact(page);
      // Contact details alone must not enable the button while no payment has been chosen.
      await expect(placeOrderButton(page)).toBeDisabled();

      await addCard(page, testCards.refused);
      await placeOrderButton(page).click();
      await expect(banner(page)).toHaveText('Your card was declined. Please try another one.');
      // Focus has to move to the message, so that keyboard and screen reader users come upon it
      // without searching.
      await expect(banner(page)).toBeFocused();
      await expectAccessible(page);

      await addCard(page);
      await placeOrderButton(page).dblclick();
      await expectToSettle(page, confirmation);
      await expect(page.getByRole('heading', { name: 'Awesome Order!' })).toBeFocused();
      // The refused card made the first submit and the double press may add just one more: two
      // submits, one order.
      expect([till.submits.length, till.orders]).toEqual([2, 1]);
      // Skips the refused submit; the checks below concern the body that was paid.
      const [, body] = till.submits;
      expect(body).not.toHaveProperty('billingaccounts');
      expect(body).toMatchObject({
        contactnumber: '(312) 555 0188',
        guestoptin: true,
        zenmur: { paymentAccounts: [{ accountType: 'OneTimeCreditCard', amount: total }] },
      });
      // The id of a one-time card must not stay behind in either storage of the browser.
      expect(await keptState(page)).not.toContain(body['zenmur'].paymentAccounts[0].accountId);
      await expect(page.getByRole('link', { name: /[1-9] items? in the bag/ })).toHaveCount(0);
    });

    test("finds a member's order again after a reload during the submit", async ({ page }) => {
      const till = await openAsMember(page, { inPhoneApp });
      // A promise that never settles keeps the answer away for good, though the till still counts
      // the order.
      till.fault = new Promise(() => {});
      await placeOrderButton(page).click();
      // Reloading before the order exists could cut the request off, and there would be nothing to
      // find again.
      await expect.poll(() => till.orders).toBe(1);
      await page.reload();
      await expectToSettle(page, confirmation);
      await expect(shownPage(page)).toContainText(dishes[0]);
      expect(till.submits).toHaveLength(1);
    });
  });
}

for (const mode of ['dispatch', 'delivery'] as const) {
  test(`says what is wrong with the forms, sends nothing meanwhile, and saves what a ${mode} needs`, async ({
    page,
  }) => {
    await signIn(page, 'eli');
    await fillDeliveryBag(page, mode);
    const till = await watchTill(page);
    await openCheckout(page);

    await field(page, 'Email').fill('eli@');
    await field(page, 'Phone Number').fill('312555');
    // Tab leaves the phone field, so that both fields have been left when the messages are
    // checked. The array below demands exactly these two errors, in this order.
    await page.keyboard.press('Tab');
    await expect(shownPage(page).locator('.error')).toHaveText([
      'Enter a valid email',
      'Phone must be 10 numbers',
    ]);
    await expect(placeOrderButton(page)).toBeDisabled();
    await fillContact(page);

    // The heading may occur more than once in the page, but just one may be visible.
    await expect(shownPage(page).getByText('Deliver To').filter({ visible: true })).toHaveCount(1);
    const instructions = field(page, 'Write Instructions Here');
    await instructions.fill('Ring the damn bell');
    // The press is answered on the page: focus returns to the instructions, and the empty till
    // further down shows that nothing was sent.
    await placeOrderButton(page).click();
    await expect(instructions).toBeFocused();
    await expect(page.getByText('Keep it PG.')).toBeVisible();
    await instructions.clear();
    await page.getByRole('checkbox', { name: 'contactless' }).check();
    // Ticking the box writes "Please leave at my door." into the field, which is 24 of the 50
    // characters allowed. The same text is expected in the submit's reply at the end.
    await expect(instructions).toHaveAccessibleDescription(/24\/50/);

    await page.getByRole('button', { name: 'This fee helps' }).click();
    await expect(page.locator('app-custom-tooltip')).toContainText('pack your order');
    await expectAccessible(page);
    await page.keyboard.press('Escape');

    const refusal = { status: 400, json: { error: { num: 0, message: 'No driver is free.' } } };
    // The pattern covers both modes. With times set to 1 only the first save is refused, so the
    // next press gets through without an unroute.
    await page.route(/(dispatch|delivery)address/, (route) => route.fulfill(refusal), { times: 1 });
    await placeOrderButton(page).click();
    await expect(page.locator('#instructions-container').getByRole('alert')).toHaveText('No driver is free.');
    // The address is saved before the order is sent, so a refused save must leave the till empty.
    expect(till.submits).toEqual([]);

    // Waiting starts before the press and is awaited later; started after placeOrder, it would
    // miss a response that had already come.
    const reply = page.waitForResponse(/submit/);
    await placeOrder(page);
    expect((await (await reply).json()).deliveryaddress.specialinstructions).toBe('Please leave at my door.');
  });
}

test('confirms an order although everything after it fails, and has no way back to it', async ({ page }) => {
  const till = await openAsMember(page);
  // Aborts an /api/ request unless "submit" comes later in its URL: /api/baskets/7/submit passes,
  // /api/baskets/7 fails. The confirmation must therefore manage with the submit's answer and what
  // the page already holds.
  await page.route(/\/api\/(?!.*submit)/, (route) => route.abort());
  await placeOrder(page);
  await expect(shownPage(page)).toContainText(/Order #\d+/);
  await expect(shownPage(page)).toContainText(dishes[0]);
  await expect(alert(page)).toHaveCount(0);
  await expect(page.getByRole('link', { name: /[1-9] items? in the bag/ })).toHaveCount(0);
  expect(till.orders).toBe(1);
  await page.goBack();
  await expect(page).not.toHaveURL('/order/checkout');
});

test('offers nothing in place of a bag or of saved cards that are still being read', async ({ page }) => {
  await openAsMember(page);
  // Two holds allow a release in two steps: sendAll lets the bag and the rest through, while the
  // saved cards wait on for sendCards.
  const sendCards = await holdRequests(page, /billingschemes|payment_methods/);
  const sendAll = await holdRequests(page, /\/api\//);
  await page.reload();
  // With the bag still unread the link can't give a number, and must not claim that the bag is
  // empty either.
  await expect(bagLink(page)).toHaveAccessibleName(/^Some items/);
  await expect(page.getByRole('link', { name: 'Order Now' })).toHaveCount(0);
  sendAll();
  await expect(page.getByRole('heading', { name: 'Payment Method' })).toBeVisible();
  // Checked once the section's heading is there, since before that the text would be missing in
  // any case.
  await expect(page.getByText('Add new card')).toHaveCount(0);
  sendCards();
  await expect(page.getByRole('heading', { name: 'Saved Cards' })).toBeVisible();
});

test('leads a refused basket back to the bag, and says why', async ({ page }) => {
  await fillBag(page, ...dishes);
  const refusal = { status: 400, json: { error: { num: 0, message: 'The kitchen has closed.' } } };
  // Only the check of the basket is refused; filling the bag beforehand has to work as usual.
  await page.route(/validate/, (route) => route.fulfill(refusal));
  await page.goto('/order/checkout');
  await expectToSettle(page, '/order/my-bag');
  await expect(alert(page)).toContainText('The kitchen has closed.');
});

test.describe('a submit without an answer', () => {
  test("may be sent again when it never arrived, and leads to a member's order when it did", async ({
    page,
  }) => {
    const till = await openAsMember(page);
    // This submit is recorded but places no order. The second places one and loses its answer,
    // which gives two submits and one order.
    till.fault = 'lose request';
    await placeOrderButton(page).click();
    await expect(banner(page)).toContainText(unheard);
    till.fault = 'lose answer';
    await placeOrder(page);
    expect([till.submits.length, till.orders]).toEqual([2, 1]);
  });

  test('is looked into first at the next press, when the connection was gone', async ({ page }) => {
    const till = await openAsMember(page);
    till.fault = 'lose answer';
    // With basket reads cut off as well, the page can't find out whether the order exists, so it
    // can only say that it hasn't heard back.
    await page.route(basketRead, (route) => route.abort());
    await placeOrderButton(page).click();
    await expect(banner(page)).toContainText(unheard);
    // This press must look for the order before sending anything. The look fails again, so focus
    // returns to the banner and the till still holds one submit.
    await placeOrderButton(page).click();
    await expect(banner(page)).toBeFocused();
    await unroute(page, basketRead);
    await placeOrder(page);
    expect(till.submits).toHaveLength(1);
  });

  for (const mode of ['PCI_PROXY', 'OLO_CHECKOUT_JS'] as const) {
    test(`empties a guest's bag with a warning (${mode})`, async ({ page }) => {
      const till = await openAsGuest(page, mode);
      till.fault = 'lose answer';
      await placeOrderButton(page).click();
      // A guest ends up at the start of ordering with a warning, unlike a member, who is led to
      // the order. The till shows that the order was in fact placed.
      await expectToSettle(page, '/order');
      await expect(alert(page)).toContainText(unconfirmed);
      expect([till.submits.length, till.orders]).toEqual([1, 1]);
      // The warning is meant to be seen once; a reload must not bring it back.
      await page.reload();
      await expectToSettle(page, '/order');
      await expect(alert(page)).toHaveCount(0);
    });
  }

  test('warns a guest who has reloaded meanwhile', async ({ page }) => {
    const till = await openAsGuest(page, 'PCI_PROXY');
    // Unlike a lost answer, which the page notices itself, this one is still pending when the
    // reload wipes the page's memory. The warning can then only come from something kept across
    // the reload.
    till.fault = new Promise(() => {});
    await placeOrderButton(page).click();
    await expect.poll(() => till.orders).toBe(1);
    await page.reload();
    await expectToSettle(page, '/order');
    await expect(alert(page)).toContainText(unconfirmed);
  });

  test('is not paid again through Apple Pay', async ({ page }) => {
    await switchApplePayOn(page);
    const till = await openAsMember(page);
    till.fault = 'lose answer';
    await page.route(basketRead, (route) => route.abort());
    await applePay(page).click();
    await authorizeApplePay(page);
    await expect(banner(page)).toContainText(unheard);
    await unroute(page, basketRead);
    await applePay(page).click();
    // The wallet is authorized a second time, yet the page finds the first order and confirms that
    // one, so the till stays at one submit.
    await authorizeApplePay(page);
    await expectToSettle(page, confirmation);
    expect(till.submits).toHaveLength(1);
  });
});

test('confirms the order of a guest who went back to the bag during the submit', async ({ page }) => {
  await signIn(page, 'eli');
  await fillBag(page, ...dishes);
  const till = await watchTill(page);
  // Starting from the bag page puts it into the browser's history, which goBack needs further
  // down.
  await page.goto('/order/my-bag');
  await page.getByRole('button', { name: 'Checkout', exact: true }).click();
  await page.getByRole('button', { name: 'Continue with' }).click();
  await page.getByRole('button', { name: 'Confirm pickup time' }).click();
  // A promise runs its executor at once, so answer is the real resolve function as soon as the
  // next line is done. The empty function merely gives it a type and a first value.
  let answer = () => {};
  till.fault = new Promise((resolve) => (answer = resolve));
  await placeOrderButton(page).click();
  await expect.poll(() => till.orders).toBe(1);
  await page.goBack();
  await expect(shownPage(page).getByRole('heading', { name: 'Your Order', exact: true })).toBeVisible();
  // The answer is released only when the bag is on screen, so it reaches a page that has already
  // left checkout.
  answer();
  await expectToSettle(page, confirmation);
  await expect(alert(page)).toHaveCount(0);
  expect(till.submits).toHaveLength(1);
});

test.describe('in the phone app', () => {
  // Playwright offers touch input only in a context created with hasTouch.
  test.use({ ...phoneApp, hasTouch: true });

  test('impatient taps and a swipe back leave the confirmation open', async ({ page }) => {
    await signIn(page, 'eli');
    await fillBag(page, ...dishes);
    await openInPhoneApp(page, '/order/my-bag');
    await page.getByRole('button', { name: 'Checkout', exact: true }).click();
    await confirmOrderType(page);
    await expect(placeOrderButton(page)).toBeEnabled();
    // The function runs in the browser and can't see the test's variables, so the address is
    // passed in. The link is looked up once, here on the checkout page, and then clicked every 100
    // ms while the confirmation is open. The handle keeps the timer's id for clearInterval.
    const tapping = await page.evaluateHandle((address) => {
      const scan = document.querySelector<HTMLElement>('a[href="/account/scan-to-pay"]')!;
      return setInterval(() => location.pathname === address && scan.click(), 100);
    }, confirmation);
    await placeOrder(page);

    // Listening starts before the swipe, so that the navigation can't be missed. Without this
    // proof that the swipe did reach the bag, the checks below could pass on a confirmation that
    // was never left.
    const hasSwiped = page.waitForEvent('framenavigated', (frame) => frame.url().endsWith('/my-bag'));
    await swipeBack(page);
    await hasSwiped;
    await tapping.evaluate((timer) => clearInterval(timer));
    await expectToSettle(page, confirmation);
    await expect(page.getByRole('heading', { name: 'Awesome Order, Eli!' })).toBeInViewport();
  });
});
