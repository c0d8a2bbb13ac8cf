/*
 * Takes two guests through a whole order in Firefox and in WebKit: a new one who searches, fills
 * the bag, tips and pays by a new card, and a signed-in member who starts at a filled bag. Both go
 * through `checkOut` and then `placeOrder`, which needs the checkout page open; the new guest adds
 * a card between them. The member's state is made with Playwright's page and carried into the
 * other browser through local storage.
 */
import { stringify } from 'flatted';
import { fillBag } from '../support/bag.ts';
import { testCards } from '../support/cards.ts';
import { leftBehind } from '../support/earlier-visit.ts';
import { signIn } from '../support/guest.ts';
import { expect } from '../support/test.ts';
import type { BrowserWindow } from './browser-window.ts';
import { firefox } from './firefox.ts';
import { findMissing, test } from './test.ts';
import { webkit } from './webkit.ts';

const bag = '/order/my-bag';
const menu = '/location/vellani-clybourn/menu';

/** From the bag's "Checkout" to the checkout, for a pickup as soon as possible. */
async function checkOut(guest: BrowserWindow) {
  // Each press tries again until a control whose name begins like this can be used, so the steps
  // need no waiting between them.
  await guest.press('Checkout');
  await guest.press('Continue with');
  await guest.press('Confirm pickup time');
  await guest.expectAddress('/order/checkout');
}

async function placeOrder(guest: BrowserWindow) {
  await guest.press('Place Order');
  await guest.expectAddress('/order/confirmation');
  await guest.expectText('Awesome Order');
}

async function addCard(guest: BrowserWindow) {
  const vaultPage = '[role=dialog] iframe:not([inert])';
  await guest.press('Add Credit/Debit Card');
  await guest.enterFrames(vaultPage, 'iframe');
  await guest.type('Name on card', 'Gil Okafor');
  await guest.type('Card number', testCards.approved);
  await guest.type('Expiration', '12/39');
  await guest.type('CVV', '123');
  // Frames are entered from wherever the window is, so it returns to the top before going into the
  // outer frame alone, where the button is.
  await guest.leaveFrames();
  await guest.enterFrames(vaultPage);
  await guest.press('Add card');
  await guest.leaveFrames();
}

for (const engine of [firefox, webkit]) {
  // Looked up while the tests are being declared, since the title names what is missing.
  const missing = findMissing(engine);
  const name = missing.length ? `${engine.name}, skipped without ${missing.join(' and ')}` : engine.name;

  test.describe(name, () => {
    test.skip(missing.length > 0);
    test.use({ engine });
    test.slow();

    test('takes a new guest from the search to a paid order', async ({ guest, baseURL }) => {
      await guest.open(baseURL!);
      await guest.type('Search Zip', 'Chicago');
      await guest.press('Select Chicago');
      await guest.press('Start Order', 'Vellani Clybourn');
      await guest.expectAddress(menu);
      await guest.press('Go to menu category Sweets');
      await guest.press('Order Now One Very Good Cookie');
      await guest.press('Add To Cart - $2.75');
      await guest.expectAddress(menu);
      await guest.press('1 items in the bag');
      await guest.expectAddress(bag);

      await guest.expectText('Order Total $3.03');
      const total = '.submit__sum b';
      const pictureWithoutTip = await guest.takePictureOf(total);
      // The tip is added to the total: 3.03 + 2.00 = 5.03.
      await guest.press('$2.00');
      await guest.expectText('Order Total $5.03');
      // The text alone proves little: WebKit may leave the old one on the screen.
      await expect.poll(() => guest.takePictureOf(total)).not.toBe(pictureWithoutTip);

      await checkOut(guest);
      await guest.type('First Name', 'Gil');
      await guest.type('Last Name', 'Okafor');
      await guest.type('Email', 'gil@vellani.example');
      await guest.type('Phone Number', '3125550188');
      await addCard(guest);
      await placeOrder(guest);
    });

    test('takes a member from the bag to a paid order', async ({ guest, page, baseURL }) => {
      await signIn(page);
      await fillBag(page, 'One Very Good Cookie');
      // A picture has the app's storage, and no app that would write to it.
      await guest.open(`${baseURL}/assets/images/icon.svg`);
      await guest.run((state) => localStorage.setItem('reduxStore', state), stringify(leftBehind(page)));
      // Opening the bag loads the app anew, with the state already in the storage of the same
      // origin.
      await guest.open(baseURL + bag);
      await checkOut(guest);
      await placeOrder(guest);
    });
  });
}
