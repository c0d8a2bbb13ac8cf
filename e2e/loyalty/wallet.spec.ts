/*
 * Tests how a guest funds a gift card balance, sets auto-reload and removes saved cards, mostly on
 * the payment methods page. Opening the wallet returns a function that asks the backend directly,
 * so a test can compare what is shown with what is stored. The charge helper stops one press short
 * of paying. Each test first decides what happens to the charge request, such as holding, losing
 * or refusing it, and then makes that press itself. The last group repeats the funding in the
 * phone app, starting from an empty wallet.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, letRequestsEnd, phoneApp, shownPage } from '../support/app.ts';
import { fillBag } from '../support/bag.ts';
import { enterCardInDialog, newGiftCard } from '../support/cards.ts';
import { openCheckout } from '../support/checkout.ts';
import { signIn } from '../support/guest.ts';
import { holdRequests, unroute } from '../support/requests.ts';

/**
 * Covers a new gift card (gift_cards/purchase) and more money on an existing one
 * (gift_cards/…/reload). The end anchor keeps out longer paths below these.
 */
const charge = /gift_cards\/(purchase|.+\/reload)$/;
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true });
const fundDialog = (page: Page) => dialog(page, 'Fund With Credit/Debit Card');
/**
 * The page and its dialog both have an Add Funds button, so this one searches the shown page and
 * the dialog helpers search the dialog.
 */
const onPage = (page: Page, name: string) => shownPage(page).getByRole('button', { name });
const toggle = (page: Page) => page.getByRole('switch', { name: /Automatically add \$25 .* under \$10/ });
const expectBalance = (page: Page, balance: string) =>
  expect(shownPage(page).getByText('Available Balance')).toContainText(balance);
/**
 * Counts elements in the document, visible or not, so a dialog that is still sliding out is waited
 * for.
 */
const expectNoDialog = (page: Page) => expect(page.locator('ion-modal')).toHaveCount(0);

/** Opens a tab of the page for a guest of the test's own, and returns what reads that guest's wallet at the backend. */
async function openWallet(page: Page, name: string, tab = 'Glimmets') {
  const { bearer } = await signIn(page, name);
  // The phone app starts at its own first page, whatever the address.
  await page.goto('/');
  await expect(shownPage(page)).toHaveCount(1);
  await letRequestsEnd(page);
  await goTo(page, '/account/payments');
  await page.getByRole('tab', { name: tab }).click();
  // The request is made outside the app's own code, so the guest's token has to be sent along by
  // hand.
  const headers = { Authorization: `Bearer ${bearer}` };
  // Each call asks the backend anew, which lets a test poll it for a change.
  return async () => (await page.request.get('/api/punchhv2/payment_methods', { headers })).json();
}

/** Chooses $25 from a saved card with the keyboard, and returns the button that charges it. */
async function prepareCharge(page: Page, card = /Visa/) {
  await onPage(page, 'Add Funds').press('Enter');
  await dialog(page, 'Add Funds').getByRole('button', { name: 'Credit/Debit Card' }).press('Enter');
  // A locator is looked up when it is used, so it can be made before its dialog has opened.
  const addFunds = fundDialog(page).getByRole('button', { name: 'Add Funds' });
  await expect(fundDialog(page)).toBeFocused();
  await fundDialog(page).getByRole('button', { name: card }).press('Space');
  // A card alone is not enough to charge; the button opens up once an amount is chosen too.
  await expect(addFunds).toBeDisabled();
  await fundDialog(page).getByRole('radio', { name: '$25' }).press('Space');
  await expect(addFunds).toBeEnabled();
  return addFunds;
}

async function closeAlert(page: Page, text: string) {
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText(text);
  await alert.getByText('Close').click();
  // This waits for all dialogs to go, not just the alert, so it suits moments when no other one is
  // meant to stay open.
  await expectNoDialog(page);
}

test('charges once, however often Enter is pressed', async ({ page }) => {
  const wallet = await openWallet(page, 'ann');
  await expectBalance(page, '$18.40');
  await expectAccessible(page);
  const release = await holdRequests(page, charge);
  const addFunds = await prepareCharge(page);
  await expectAccessible(page);
  // The first press sends a charge that is held back, so the second comes while that is still
  // under way. One charge makes 18.40 + 25 = 43.40; two would make 68.40.
  await addFunds.press('Enter');
  await page.keyboard.press('Enter');
  release();
  await expectBalance(page, '$43.40');
  // Once more while the dialog slides out.
  await addFunds.evaluateAll((buttons: HTMLElement[]) => buttons[0]?.click());
  await expectNoDialog(page);
  expect((await wallet()).giftCard.last_fetched_amount).toBe(43.4);
});

test('tells how a charge ended whose dialog was closed, and leaves the next dialog open', async ({
  page,
}) => {
  await openWallet(page, 'noah');
  // Leaves the charge unanswered with its dialog closed, and hands over the release so that the
  // caller picks the moment of the answer.
  const chargeAndClose = async (card: RegExp) => {
    const release = await holdRequests(page, charge);
    await (await prepareCharge(page, card)).click();
    await fundDialog(page).getByRole('button', { name: 'Close' }).click();
    return release;
  };

  // The refusal arrives while the dialog slides out.
  (await chargeAndClose(/Discover/))();
  await closeAlert(page, 'Your card was declined');
  await expectBalance(page, '$4.50');

  const release = await chargeAndClose(/Visa/);
  await expectNoDialog(page);
  await onPage(page, 'Add Funds').click();
  // The new dialog must have the focus before the old charge is answered. The balance then rises
  // from 4.50 to 29.50 underneath it, while the dialog stays open and focused.
  await expect(dialog(page, 'Add Funds')).toBeFocused();
  release();
  await expectBalance(page, '$29.50');
  await expect(dialog(page, 'Add Funds')).toBeFocused();
});

test('takes a charge as made when only its answer was lost', async ({ page }) => {
  const wallet = await openWallet(page, 'ann');
  // The request reaches the backend, which makes the charge; the page just sees a failed
  // connection. The app has to find out from the wallet that the money arrived.
  await page.route(charge, (route) => route.fetch().then(() => route.abort()));
  await (await prepareCharge(page)).click();
  await expectBalance(page, '$43.40');
  await expectNoDialog(page);
  expect((await wallet()).giftCard.last_fetched_amount).toBe(43.4);
});

test('shows a charge that the backend finishes only after the app has given up', async ({ page }) => {
  await openWallet(page, 'ann');
  // Answered without asking the backend, so nothing has been charged yet.
  await page.route(charge, (route) => route.fulfill({ status: 504 }));
  const addFunds = await prepareCharge(page);
  // The request is caught to be sent again below, and listening starts before the click so that it
  // isn't missed.
  const [request] = await Promise.all([page.waitForRequest(charge), addFunds.click()]);
  await closeAlert(page, 'the charge may have gone through');
  await expectBalance(page, '$18.40');
  // Sends the same charge to the backend outside the page. No click or reload follows, so the page
  // must notice the new balance by itself.
  await page.request.fetch(request);
  await expect(shownPage(page).getByText('Available Balance')).toContainText('$43.40');
});

test('funds a low balance at the checkout, and leaves the focus on its card', async ({ page }) => {
  await signIn(page, 'noah');
  await fillBag(page, 'Apple Juice Box');
  await openCheckout(page);
  await (await prepareCharge(page)).press('Enter');
  // The button's name contains the new balance, 4.50 + 25, so this checks the amount and the focus
  // together.
  await expect(onPage(page, 'Glimmets Available Balance $29.50')).toBeFocused();
  await expect(page.getByText('Your balance is running low.')).toBeHidden();
});

test('shows auto-reload as the backend has it', async ({ page }) => {
  const wallet = await openWallet(page, 'omar');
  const usingCard = page.getByText('Using Card: MCC Card ****2260');
  const refusal = { status: 422, json: { errors: ['Not right now.'] } };
  // Refuses a single request. The first press must leave the switch on, as the backend still has
  // it; the next press gets through and turns it off.
  await page.route(/auto_reload$/, (route) => route.fulfill(refusal), { times: 1 });
  await toggle(page).click();
  await closeAlert(page, 'Not right now.');
  await expect(toggle(page)).toBeChecked();
  await expect(usingCard).toBeVisible();

  await toggle(page).press('Space');
  await expect.poll(async () => (await wallet()).giftCard.auto_reload_enabled).toBe(false);
  await expect(usingCard).toBeHidden();

  // Turning auto-reload on needs a card. Closing the chooser without one must leave the switch
  // off.
  const chooser = dialog(page, 'Choose Reload Card');
  await toggle(page).click();
  await expect(chooser.getByRole('button', { name: 'Choose Card' })).toBeDisabled();
  await chooser.getByRole('button', { name: 'Close' }).click();
  await expectNoDialog(page);
  await expect(toggle(page)).not.toBeChecked();

  await toggle(page).click();
  await chooser.getByRole('button', { name: /Mastercard/ }).click();
  await chooser.getByRole('button', { name: 'Choose Card' }).click();
  await expect(usingCard).toBeVisible();
  await expectNoDialog(page);
  await expect(toggle(page)).toBeChecked();
});

test('removes a card, and keeps one whose removal is refused', async ({ page }) => {
  await openWallet(page, 'noah', 'Credit/Debit Cards');
  const cards = shownPage(page).locator('app-payment-method-card');
  const remove = async () => {
    await onPage(page, 'Remove Discover 9995').press('Enter');
    await dialog(page, 'Remove a Card').getByRole('button', { name: 'Remove Card' }).press('Enter');
  };
  await expect(cards).toHaveText([/Visa/, /Discover/]);
  await expectAccessible(page);

  // Here the errors are an object with lists, while the auto-reload refusal has a plain list. The
  // alert has to find the text in both.
  const refusal = { status: 422, json: { errors: { base: ['This card is in use.'] } } };
  await page.route(/payment_cards\//, (route) => route.fulfill(refusal), { times: 1 });
  await remove();
  await closeAlert(page, 'This card is in use.');
  await expect(cards).toHaveCount(2);

  // The refusal was for one request, so the same steps now reach the backend and the card goes.
  await remove();
  await expect(cards).toHaveText([/Visa/]);
});

test('does not pass off a wallet that could not be read as an empty one', async ({ page }) => {
  // Set before the wallet opens, so its first read already fails. The star at the end also covers
  // an address with a query.
  await page.route('**/punchhv2/payment_methods*', (route) => route.abort());
  await openWallet(page, 'ann');
  await expect(shownPage(page).getByRole('alert')).toContainText('We couldn’t load the payment methods.');
  await expect(page.getByText('Tapped Out?')).toBeHidden();
  await unroute(page, '**/punchhv2/payment_methods*');
  await onPage(page, 'Try Again').press('Enter');
  await expectBalance(page, '$18.40');
  // The retry button goes away together with its notice, so the focus needs a new place.
  await expect(page.getByRole('tab', { name: 'Glimmets' })).toBeFocused();
});

test('stays on the page when a reload brings the loyalty profile late', async ({ page }) => {
  await signIn(page);
  const release = await holdRequests(page, /punchhv2\/user$/);
  await page.goto('/account/payments');
  // Proves that the page is drawn while the profile is still held back. Its arrival must not lead
  // the guest elsewhere.
  await expect(page.getByRole('heading', { name: 'Saved Cards' })).toBeVisible();
  release();
  await expectToSettle(page, '/account/payments');
  await expect(onPage(page, 'Remove Visa 4417')).toBeVisible();
});

test.describe('in the phone app', () => {
  test.use(phoneApp);

  test('fills an empty wallet from a gift card, then from a new card', async ({ page }) => {
    await openWallet(page, 'mia');
    await expect(page.getByText('Tapped Out?')).toBeVisible();
    const { number, pin } = newGiftCard(20);
    const giftDialog = dialog(page, 'Fund With Gift Card');
    await onPage(page, 'Fund with Gift Card').click();
    await giftDialog.getByLabel('Card Number').fill(number);
    // A wrong pin, to bring up the alert. Changing the field must clear the alert before the form
    // is sent again.
    await giftDialog.getByLabel('Pin').fill('1');
    await giftDialog.getByLabel('Pin').press('Enter');
    await expect(giftDialog.getByRole('alert')).toContainText('card number and pin combination');
    await expectAccessible(page);
    await giftDialog.getByLabel('Pin').fill(pin);
    await expect(giftDialog.getByRole('alert')).toBeHidden();
    await giftDialog.getByLabel('Pin').press('Enter');
    await expectBalance(page, '$20.00');
    await expect(page.getByRole('tab', { name: 'Glimmets' })).toBeFocused();

    await onPage(page, 'Add Funds').click();
    // The second press comes while the next dialog is on its way and must not upset it.
    await dialog(page, 'Add Funds').getByRole('button', { name: 'Credit/Debit Card' }).dblclick();
    await enterCardInDialog(page);
    await expect(fundDialog(page)).toContainText('Card Saved!');
    await fundDialog(page).getByRole('radio', { name: '$15' }).check();
    await fundDialog(page).getByRole('button', { name: 'Continue' }).click();
    // The $20 of the gift card plus the $15 from the new card.
    await expectBalance(page, '$35.00');
    await expectNoDialog(page);
    await page.getByRole('tab', { name: 'Glimmets' }).press('ArrowLeft');
    await expect(onPage(page, 'Remove Visa 1111')).toBeVisible();
  });
});
