/*
 * Checks how an order's cost is shared out among gift cards, stored value, saved cards and new
 * cards, and what the payment section does when part of that can't be read. Tests act within the
 * Payment Method section, place the order and then pass the till to paymentsOf, which returns the
 * payments sent for it. Bags are sized to the balances: one juice box where a single method should
 * do, twelve where stored value must run out and a card has to pay the rest.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { goTo, letAppDraw, phoneApp } from '../support/app.ts';
import { fillBag } from '../support/bag.ts';
import { enterCardInFields, newGiftCard, switchCardMode } from '../support/cards.ts';
import {
  type Till,
  fillContact,
  openCheckout,
  placeOrder,
  placeOrderButton,
  watchTill,
} from '../support/checkout.ts';
import { signIn } from '../support/guest.ts';
import { unroute } from '../support/requests.ts';

const section = (page: Page) => page.getByRole('region', { name: 'Payment Method' });
const giftCardDialog = (page: Page) => page.getByRole('dialog', { name: 'Add Gift Card' });
/**
 * Each storage is spread into a plain object, so that the text holds its entries. Both are read in
 * one call within the page.
 */
const keptState = (page: Page) =>
  page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));

async function typeGiftCard(page: Page, { number, pin }: { number: string; pin: string }) {
  // The dialog and the form within the page use the same two ids, so this serves both. One of them
  // has to be open already.
  await page.locator('#gift-card-number').fill(number);
  await page.locator('#gift-card-pin').fill(pin);
  // Enter does nothing until the form's button is enabled.
  await letAppDraw(page);
  await page.keyboard.press('Enter');
}

async function addGiftCard(page: Page, card: { number: string; pin: string }) {
  await section(page).getByRole('button', { name: 'Add Gift Card' }).click();
  await typeGiftCard(page, card);
}

/** The payments of the one order that was placed; the backend takes none whose amounts miss its total. */
function paymentsOf({ orders, submits }: Till) {
  // Suits tests with a single submit: a refused or repeated one makes this fail before any payment
  // is compared.
  expect([orders, submits.length]).toEqual([1, 1]);
  // Submits come in two shapes, with the payments either under zenmur or in billingaccounts. The
  // first is taken if present.
  return submits[0]['zenmur']?.paymentAccounts ?? submits[0]['billingaccounts'];
}

for (const inPhoneApp of [false, true]) {
  test.describe(inPhoneApp ? 'in the phone app' : 'on the web', () => {
    if (inPhoneApp) test.use(phoneApp);

    test('two gift cards add up to the total, and neither counts twice', async ({ page }) => {
      // The small card can't cover three juice boxes and the large one makes up the rest, so the
      // button must stay disabled until both are in.
      const [small, large] = [newGiftCard(5), newGiftCard(20)];
      await fillBag(page, 'Apple Juice Box', 'Apple Juice Box', 'Apple Juice Box');
      const till = await watchTill(page);
      await openCheckout(page, { inPhoneApp });
      await fillContact(page);

      await addGiftCard(page, small);
      await expect(giftCardDialog(page)).toHaveCount(0);
      await expect(section(page).getByRole('status')).toContainText('Your balance pays $5.00');
      await expect(placeOrderButton(page)).toBeDisabled();

      await addGiftCard(page, small);
      await expect(giftCardDialog(page)).toContainText('Gift card has already been entered.');
      // The refused duplicate leaves the dialog open, so the next card is typed straight into it.
      // A space follows every four digits, 12345678 becoming "1234 5678 ", and the order must
      // still carry the number without spaces.
      await typeGiftCard(page, { ...large, number: large.number.replace(/\d{4}/g, '$& ') });
      await expect(giftCardDialog(page)).toHaveCount(0);
      await expect(section(page).getByRole('checkbox', { checked: true })).toHaveCount(2);
      await expectAccessible(page);
      await placeOrder(page);

      // The second amount is left out, as it depends on the price of the juice. The first must be
      // the whole 5.
      expect(paymentsOf(till)).toMatchObject([
        { accountType: 'GiftCard', accountId: small.number, pin: small.pin, amount: 5 },
        { accountType: 'GiftCard', accountId: large.number },
      ]);
      expect(await keptState(page)).not.toMatch(new RegExp(`${small.number}|${large.number}`));
    });
  });
}

test('a member splits stored value and another saved card, by keyboard', async ({ page }) => {
  await signIn(page);
  // Twelve boxes cost more than the 18.4 of stored value, so a card has to pay the remainder.
  await fillBag(page, ...Array(12).fill('Apple Juice Box'));
  const till = await watchTill(page);
  await openCheckout(page);
  const card = (name: string) => section(page).getByRole('button', { name });
  await expect(card('Glimmets')).toHaveAttribute('aria-pressed', 'true');
  await expect(card('Add Gift Card')).toHaveCount(0);

  // Space releases the card that was chosen at the start, which leaves the remainder unpaid and
  // the button disabled. Tab must then reach the next card, 8210, so the test depends on the two
  // being neighbours in the focus order.
  await card('4417').press('Space');
  await expect(placeOrderButton(page)).toBeDisabled();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  await expect(card('8210')).toHaveAttribute('aria-pressed', 'true');
  await expect(section(page).getByRole('status')).toContainText('your card the remaining');
  await expectAccessible(page);
  await placeOrder(page);

  expect(paymentsOf(till)).toMatchObject([
    { accountType: 'SavedCreditCard' },
    { accountType: 'GiftCard', amount: 18.4 },
  ]);
});

test("a gift card whose merge loses its answer becomes the member's stored value, and pays", async ({
  page,
}) => {
  await signIn(page, 'eli');
  await fillBag(page, 'Apple Juice Box');
  const till = await watchTill(page);
  await openCheckout(page);
  // The request is passed on to the server first and its answer dropped afterwards. The merge has
  // therefore happened although the page sees a failure, and it must look at the member's balance
  // rather than trust the error.
  await page.route(/merge/, (route) => route.fetch().then(() => route.abort()));
  await addGiftCard(page, newGiftCard(20));
  await expect(section(page).getByRole('button', { name: 'Glimmets' })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  await placeOrder(page);
  // A single payment shows that the card isn't counted both as typed and as stored value.
  expect(paymentsOf(till)).toMatchObject([{ accountType: 'GiftCard' }]);
});

for (const mode of ['PCI_PROXY', 'OLO_CHECKOUT_JS'] as const) {
  test(`with ${mode} a typed gift card pays after a wrong PIN, and a new card the rest`, async ({ page }) => {
    // 1.5 is less than one juice box costs, so the new card is needed for the rest.
    const gift = newGiftCard(1.5);
    await switchCardMode(page, mode);
    await fillBag(page, 'Apple Juice Box');
    const till = await watchTill(page);
    await openCheckout(page);
    await fillContact(page);

    await section(page).getByRole('checkbox', { name: 'Debit/credit card' }).check();
    // The card is typed in first, so its fields have to keep their contents through the gift
    // card's errors that follow.
    await enterCardInFields(page);
    await section(page).getByRole('button', { name: 'Gift Card' }).click();
    await expect(page.locator('#gift-card-number')).toBeFocused();
    // Pressed with the gift card still empty, the button must show the missing number and send
    // nothing; paymentsOf would fail on a second submit.
    await placeOrderButton(page).click();
    await expect(section(page).getByText('Card number is required.')).toBeInViewport();

    await typeGiftCard(page, { ...gift, pin: '0000' });
    await expect(section(page)).toContainText('Invalid card number and/or PIN code.');
    await expectAccessible(page);
    await typeGiftCard(page, gift);
    // After the right PIN the focus moves on to the added card's own checkbox, which is named
    // after its last four digits.
    await expect(section(page).getByRole('checkbox', { name: 'Ending in 0150' })).toBeFocused();
    await placeOrder(page);

    expect(paymentsOf(till)).toMatchObject([
      { billingmethod: 'creditcard', expirymonth: 12, expiryyear: 2039, zip: '60657', country: 'US' },
      { billingmethod: 'storedvalue', amount: 1.5 },
    ]);
  });
}

test("payment methods that couldn't be read say so, and come with the next try", async ({ page }) => {
  await signIn(page);
  await fillBag(page, 'Apple Juice Box');
  await page.route('**/billingschemes', (route) => route.abort());
  await openCheckout(page);
  await expect(section(page).getByRole('alert')).toContainText('We couldn’t load the payment methods.');
  await expect(placeOrderButton(page)).toBeDisabled();

  // The block is lifted before Try Again is pressed, or the second read would fail like the first.
  await unroute(page, '**/billingschemes');
  await section(page).getByRole('button', { name: 'Try Again' }).click();
  await expect(section(page).getByRole('status')).toContainText('Your balance covers this order.');
  await placeOrder(page);
});

test("a member whose saved cards couldn't be read is told, and gets them with the next try", async ({
  page,
}) => {
  await signIn(page);
  await fillBag(page, 'Apple Juice Box');
  await page.route('**/payment_methods', (route) => route.abort());
  await openCheckout(page);
  await expect(section(page).getByRole('alert')).toContainText('We couldn’t load your saved cards.');
  // Failing to read the saved cards must not block the rest of the section: a new card can still
  // be added.
  await expect(section(page).getByRole('button', { name: 'Add Credit/Debit Card' })).toBeVisible();

  await unroute(page, '**/payment_methods');
  await section(page).getByRole('button', { name: 'Try Again' }).click();
  await expect(section(page).getByRole('button', { name: '4417' })).toBeVisible();
  await expect(section(page).getByRole('alert')).toHaveCount(0);
});

test('stored value that an order through the hosted frame has spent is read afresh', async ({ page }) => {
  await switchCardMode(page, 'OLO_CHECKOUT_JS');
  await signIn(page);
  await fillBag(page, ...Array(12).fill('Apple Juice Box'));
  await openCheckout(page);
  await section(page).getByRole('checkbox', { name: 'Debit/credit card' }).check();
  await enterCardInFields(page);

  // Waiting begins before the order is placed, so a read made at any time from here on is caught,
  // whether right after the order or on the payments page.
  const walletRead = page.waitForResponse('**/punchhv2/payment_methods');
  await placeOrder(page);
  await goTo(page, '/account/payments');
  // 18.4 is the balance before anything was spent. Seeing it again would mean that the wallet was
  // answered with the old figure.
  expect((await (await walletRead).json()).giftCard.last_fetched_amount).not.toBe(18.4);
});
