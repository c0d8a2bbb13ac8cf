/*
 * Pays for a bag in a real browser with cards typed into the vault's dialog, cards typed into
 * fields within the page, and Apple Pay. A test that counts orders first sets its card mode,
 * wallet or sign-in, then fills the bag and calls watchTill, and opens checkout last, so the till
 * is in place before anything can be sent. From then on the till is the shared record: submits
 * holds the bodies the page has sent, orders counts what was placed, and fault decides how an
 * answer goes missing.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, phoneApp, shownPage } from '../support/app.ts';
import { fillBag, fillBagAt } from '../support/bag.ts';
import {
  applePaySheet,
  authorizeApplePay,
  cancelApplePay,
  cardDialog,
  cardRestaurants,
  enterCardInDialog,
  enterCardInFields,
  switchApplePayOn,
  switchCardMode,
  testCards,
  vaultPage,
} from '../support/cards.ts';
import { fillContact, openCheckout, placeOrder, placeOrderButton, watchTill } from '../support/checkout.ts';
import { signIn } from '../support/guest.ts';

const meal = 'One Very Good Cookie';
const declineMessage = (page: Page) => shownPage(page).getByText('Your card was declined.');
/**
 * Without exact, Playwright matches a placeholder by any part of it and ignores case, so other
 * wording of the same field would pass too.
 */
const cardNumberField = (page: Page, placeholder: string) =>
  page.getByPlaceholder(placeholder, { exact: true });

/**
 * Leaves checkout with the contact filled in and the card option chosen, ready for
 * enterCardInFields. The card mode and the bag have to be set beforehand.
 */
async function chooseNewCard(page: Page) {
  await openCheckout(page);
  await fillContact(page);
  await shownPage(page).getByText('Debit/credit card').click();
}

test("the vault's dialog declines one card and takes the next by keyboard, unsaved if the member wants", async ({
  page,
}) => {
  await signIn(page, 'fay');
  await fillBag(page, meal);
  const till = await watchTill(page);
  await openCheckout(page);
  await page.getByRole('button', { name: 'Add Credit/Debit Card' }).click();
  // The box is cleared before the card is entered, since the OneTimeCreditCard expected at the end
  // is the type of a card that isn't kept.
  await cardDialog(page).getByLabel('Save card for later').uncheck();
  await enterCardInDialog(page, testCards.declined);
  const { fields, submit } = vaultPage(page);
  await expect(fields.getByRole('alert')).toContainText('declined');
  await expectAccessible(page);

  // Only the number is typed again; the dialog has to have kept the other fields from the declined
  // card. Enter waits for the button, because a browser doesn't submit a form by keyboard while
  // its submit button is disabled.
  await fields.getByLabel('Card number').fill(testCards.approved);
  await expect(submit).toBeEnabled();
  await page.keyboard.press('Enter');
  await expect(cardDialog(page)).toHaveCount(0);
  await placeOrder(page);
  // An array in toMatchObject must match in length too, so this also proves that the declined card
  // never led to a submit.
  expect(till.submits).toMatchObject([
    { zenmur: { paymentAccounts: [{ accountType: 'OneTimeCreditCard' }] } },
  ]);
});

for (const mode of ['OLO_CHECKOUT_JS', 'PCI_PROXY'] as const) {
  test(`in the fields of ${mode} a declined card says so, and the next one pays`, async ({ page }) => {
    await switchCardMode(page, mode);
    await fillBag(page, meal);
    const till = await watchTill(page);
    await chooseNewCard(page);
    await enterCardInFields(page, testCards.declined);
    await placeOrderButton(page).click();
    await expect(declineMessage(page)).toBeVisible();
    await expectAccessible(page);

    await enterCardInFields(page);
    await placeOrder(page);
    expect(till.orders).toBe(1);
    // Spreading localStorage gives a plain object of its entries, which can be passed out of the
    // page. Spaces are dropped on both sides, so that a number kept as "1234 5678" is found when
    // looking for "12345678".
    const seen = JSON.stringify([till.submits, await page.evaluate(() => ({ ...localStorage }))]);
    expect(seen.replaceAll(' ', '')).not.toContain(testCards.approved.replaceAll(' ', ''));
  });
}

test("a restaurant's own choice of fields holds, and the vault names the field that is wrong", async ({
  page,
}) => {
  await switchCardMode(page, 'OLO_CHECKOUT_JS');
  await fillBagAt(page, cardRestaurants.prefersVaultFields, meal);
  await chooseNewCard(page);
  // The number is too short while the other fields are filled, so just one message is due. The CVV
  // message is checked after the number's has appeared, as toBeHidden would also pass before any
  // validation had run.
  await enterCardInFields(page, '4111');
  await placeOrderButton(page).click();
  await expect(page.getByText('Credit card number is required.')).toBeVisible();
  await expect(page.getByText('CVV is required.')).toBeHidden();
  await enterCardInFields(page);
  await placeOrder(page);
});

test("when the hosted frame gets no token, the vault's fields take card and billing address", async ({
  page,
}) => {
  await switchCardMode(page, 'OLO_CHECKOUT_JS');
  await fillBagAt(page, cardRestaurants.asksBillingAddress, meal);
  // Any one path segment may stand for the basket, so /api/baskets/7/checkout is cut off. The
  // route must exist before checkout opens, or the frame could still get its token.
  await page.route(/\/api\/baskets\/[^/]+\/checkout/, (route) => route.abort());
  const till = await watchTill(page);
  await chooseNewCard(page);
  // This placeholder shows that the vault's fields have taken over; typing earlier could hit
  // fields that are about to be replaced.
  await expect(cardNumberField(page, 'Card Number*')).toBeVisible();
  await enterCardInFields(page);
  await page.getByLabel('Street Address').fill('612 W Wellington Ave');
  await page.getByLabel('City').fill('Chicago');
  await page.getByLabel('State').selectOption('IL');
  await placeOrder(page);
  // The till gets the first six and last four digits with letters between them (411111, AAAAAA,
  // 1111), never the number as typed, along with the billing state chosen above.
  expect(till.submits).toMatchObject([
    { billingaccounts: [{ cardnumber: '411111AAAAAA1111', state: 'IL' }] },
  ]);
});

test("a member's order whose answer the hosted frame loses is found, not placed again", async ({ page }) => {
  await switchCardMode(page, 'OLO_CHECKOUT_JS');
  await signIn(page, 'fay');
  await fillBag(page, meal);
  const till = await watchTill(page);
  // The order is placed but the page never hears so. One submit and one order at the end mean that
  // it looked the order up; sending again would make two submits.
  till.fault = 'lose answer';
  await chooseNewCard(page);
  await enterCardInFields(page);
  await placeOrder(page);
  expect([till.submits.length, till.orders]).toEqual([1, 1]);
});

for (const inPhoneApp of [false, true]) {
  test.describe(inPhoneApp ? 'in the phone app' : 'on the web', () => {
    // Called inside describe, test.use applies to this group alone, so the web run keeps the
    // default settings.
    if (inPhoneApp) test.use(phoneApp);

    test('Apple Pay is cancelled, then refused, then pays with the contact from the wallet', async ({
      page,
    }) => {
      await switchApplePayOn(page);
      await fillBag(page, meal);
      const till = await watchTill(page);
      await openCheckout(page, { inPhoneApp });
      // A locator is looked up anew at each click, so this one serves all three presses even if
      // the button is redrawn between them.
      const walletButton = shownPage(page).getByRole('button', { name: 'Apple Pay' });

      await walletButton.click();
      await expect(applePaySheet(page)).toContainText('Vellani');
      await cancelApplePay(page);
      expect(till.submits).toEqual([]);

      await walletButton.click();
      await authorizeApplePay(page, { declined: true });
      await expect(declineMessage(page)).toBeVisible();

      await walletButton.click();
      await authorizeApplePay(page);
      await expectToSettle(page, '/order/confirmation');
      expect(till.orders).toBe(1);
      // The cancelled sheet sent nothing and the refused one is submits[0], so the paid one is at
      // index 1. No contact form is filled in here, so the first name can only come from the
      // wallet.
      expect(till.submits[1]).toMatchObject({
        firstname: 'Emma',
        zenmur: { paymentAccounts: [{ accountType: 'ApplePay' }] },
      });
    });
  });
}
