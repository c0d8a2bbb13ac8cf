/*
 * Browser tests of the account settings page: contact details, consents, favourite location, saved
 * addresses and cards, password and logout. Each test signs in through openSettings, which also
 * returns readers for the backend, so that what was stored can be compared with what the page
 * shows. The tests in the loop run for the web and the phone build, those after it once. Failures
 * are made by routing the page's requests, and a route that is to fail more than once must be
 * taken away again.
 */
import { type Page, type Route, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, letRequestsEnd, phoneApp, shownPage } from '../support/app.ts';
import { button, field } from '../support/controls.ts';
import { ask } from '../support/earlier-visit.ts';
import { signIn } from '../support/guest.ts';
import { holdRequests, unroute } from '../support/requests.ts';

const emailBox = (page: Page) => page.getByLabel('Send me emails');
const banner = (page: Page) => shownPage(page).locator('app-form-notice');
const saved = 'Your profile has been updated';
const profileUpdate = '**/punchhv2/update';

/** Opens the page for a guest of the test's own, and returns what reads that guest at the backend. */
async function openSettings(page: Page, name: string, query = '') {
  // The two tokens serve different calls: the bearer goes into the header for the profile, the
  // authtoken into the path of the lists.
  const { authtoken, bearer } = await signIn(page, name);
  // The phone app starts at its own first page, whatever the address.
  await page.goto('/');
  // The first page must stand and its requests be over before the move, so that goTo doesn't race
  // with the start of the app.
  await expect(shownPage(page)).toHaveCount(1);
  await letRequestsEnd(page);
  await goTo(page, `/account/settings${query}`);
  // The text belongs to a saved card, so it tells that the page has its data and not just its
  // frame.
  await expect(page.getByText(/Ending in/).first()).toBeVisible();
  const headers = { Authorization: `Bearer ${bearer}` };
  return {
    // page.request isn't caught by page.route, so this reads the backend even while a test makes
    // the page's own calls fail. It asks anew each time, for a look before and after a change.
    profile: async () => (await (await page.request.get('/api/punchhv2/user', { headers })).json()).user,
    read: (list: string) => ask(page, `/users/${authtoken}/${list}`),
  };
}

/**
 * Needs the dialog with the restaurants to be open. The card is found by its text first, because
 * the buttons in the cards share one name.
 */
async function pickRestaurant(page: Page, name: string) {
  const card = page.getByRole('dialog').getByRole('listitem').filter({ hasText: name });
  await card.getByRole('button', { name: 'Select Location' }).click();
}

/**
 * Returns only when no modal is left, so the next step can't press into a closing one. The name is
 * exact: 'Remove' doesn't match 'Remove Visa Ending in 4417'.
 */
async function answer(page: Page, name: string) {
  await page
    .getByRole('dialog')
    .or(page.getByRole('alertdialog'))
    .getByRole('button', { name, exact: true })
    .click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/**
 * A refusal with a message of its own is shown in the backend's words; an empty 500 and a lost
 * connection share the general text.
 */
const failures: [fail: (route: Route) => Promise<void>, text: string][] = [
  [(route) => route.fulfill({ status: 422, json: { errors: { base: ['Not today'] } } }), 'Not today'],
  [(route) => route.fulfill({ status: 500, body: '' }), 'Sorry, something went wrong. Please try again.'],
  [(route) => route.abort(), 'Sorry, something went wrong. Please try again.'],
];

// Granted and fixed for the whole file, so no permission prompt comes up and the guest's position
// is the same on any machine.
test.use({ permissions: ['geolocation'], geolocation: { latitude: 41.94, longitude: -87.65 } });

for (const [build, options] of Object.entries({ web: {}, phone: phoneApp })) {
  test.describe(build, () => {
    test.use(options);

    test('a name is saved by keyboard, once, and the rest of the profile stays', async ({ page }) => {
      const backend = await openSettings(page, 'ann');
      const before = await backend.profile();
      let updates = 0;
      // Counts what the browser sends, so a second save would show even if it stored the same name
      // again.
      page.on('request', (request) => void (request.url().endsWith('/punchhv2/update') && updates++));
      await expectAccessible(page);

      await button(page, 'Edit Contact Information').press('Enter');
      await expect(field(page, 'First Name')).toBeFocused();
      // Nothing has been changed yet, so there is nothing to save.
      await expect(button(page, 'Update Profile')).toBeDisabled();
      // The caret goes behind 'Ann', so that 'ika' makes it 'Annika'.
      await page.keyboard.press('End');
      await page.keyboard.type('ika');
      await expectAccessible(page);
      // The second press must come while the first is under way.
      const release = await holdRequests(page, profileUpdate);
      await page.keyboard.press('Enter');
      await page.keyboard.press('Enter');
      release();

      await expect(banner(page)).toHaveText(saved);
      await expect(page.getByText('Annika Moreno')).toBeVisible();
      // Spreading the earlier profile makes the test fail too if the update drops or alters any
      // other field.
      expect(await backend.profile()).toEqual({ ...before, first_name: 'Annika' });
      expect(updates).toBe(1);
    });

    test('what fails says so, keeps what was typed and does not look saved', async ({ page }) => {
      // Triples the time limit: three failures each go through five changes.
      test.slow();
      await openSettings(page, 'ann');
      // The pattern wants something after the slash, so it catches calls for a single address or
      // card and lets an address that ends with the list's name pass.
      const changes = [profileUpdate, /(userdeliveryaddresses|billingaccounts)\/./];
      for (const [fail, text] of failures) {
        for (const change of changes) await page.route(change, fail);

        await emailBox(page).click();
        await expect(banner(page)).toHaveText(text);
        // The box was ticked before the click, so the failed save has to bring the tick back.
        await expect(emailBox(page)).toBeChecked();

        await button(page, 'Edit Contact Information').click();
        await field(page, 'Last Name').fill('Lee');
        await button(page, 'Update Profile').click();
        await expect(banner(page)).toHaveText(text);
        await expect(field(page, 'Last Name')).toHaveValue('Lee');
        await button(page, 'Close').click();

        await button(page, 'Edit Favorite Location').click();
        await pickRestaurant(page, 'Lincoln Park');
        await expect(page.locator('ion-modal')).toHaveCount(0);
        await expect(banner(page)).toHaveText(text);
        // The window has closed although the save failed, and the address of the old favourite
        // must still stand on the page.
        await expect(page.getByText('3140 N Broadway')).toBeVisible();

        for (const item of ['612 W Wellington Ave', 'Visa Ending in 4417']) {
          await button(page, `Remove ${item}`).click();
          await answer(page, 'Remove');
          await expect(banner(page)).toHaveText(text);
          // Being on the page isn't enough: the guest must see the message from wherever they
          // pressed Remove.
          await expect(banner(page)).toBeInViewport();
          await expect(page.getByText(item)).toBeVisible();
        }
        await expect(page.locator('.is-busy')).toHaveCount(0);
        // Routes outlive the round, so this one's are taken off before the next failure is set up.
        for (const change of changes) await unroute(page, change);
      }
    });

    test('the next guest on the device sees nothing of the last one', async ({ page }) => {
      await openSettings(page, 'ann');
      // From here Ann leaves traces: a saved consent, a message in the banner and a last name
      // typed but not saved.
      await page.getByLabel('push notifications').click();
      await expect(banner(page)).toHaveText(saved);
      await button(page, 'Edit Contact Information').click();
      await field(page, 'Last Name').fill('Typed by Ann');
      await button(page, 'Log Out').click();
      await answer(page, 'Yes');
      await expectToSettle(page, '/order');

      // With both lists failing for the next guest, an address or card on the page could only be a
      // leftover of Ann's.
      await page.route(/userdeliveryaddresses|billingaccounts/, (route) => route.fulfill({ status: 500 }));
      await goTo(page, '/account/login');
      await field(page, 'Email').fill(`dana+${crypto.randomUUID().slice(0, 8)}@vellani.example`);
      await field(page, 'Password').fill('Welcome1!');
      await button(page, 'Sign in').click();
      await expectToSettle(page, '/order');
      await goTo(page, '/account/settings');
      await expectToSettle(page, '/account/settings');

      await expect(shownPage(page)).toContainText('Dana Whitfield');
      await expect(button(page, 'Select a Location')).toBeVisible();
      // Wellington and 4417 are from Ann's address and card, Broadway is her favourite, and
      // 'updated' is from the banner she last saw.
      await expect(shownPage(page)).not.toContainText(/Wellington|4417|Broadway|555-0110|05\/14|updated/);
      await expect(shownPage(page).getByRole('checkbox', { checked: true })).toHaveCount(0);
    });
  });
}

test('a guest removes a gift card, picks a favourite and finds both so after a reload', async ({ page }) => {
  const backend = await openSettings(page, 'dana');
  // The Amex is listed, as the end of the test shows, but has no button to remove it.
  await expect(button(page, /Remove Amex/)).toHaveCount(0);
  // A double click must not open a second window on top of the first.
  await button(page, 'Remove Gift Card Ending in 9032').dblclick();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await answer(page, 'Remove');
  // The pressed button has gone with its card, so the focus has to move to the heading of the
  // section or it would be lost.
  await expect(page.getByRole('heading', { name: 'Payment Methods' })).toBeFocused();

  await button(page, 'Select a Location').click();
  await expect(button(page, 'Select Location').first()).toBeVisible();
  await expectAccessible(page);
  await pickRestaurant(page, 'Lincoln Park');
  await expect(banner(page)).toHaveText(saved);
  await expect(page.getByRole('heading', { name: 'Favorite Location', exact: true })).toBeFocused();
  // Polled, because the list may be stored a moment after the banner shows.
  await expect.poll(async () => (await backend.read('favelocations')).favelocations).toHaveLength(1);

  await page.reload();
  await expect(page.getByText('2462 N Lincoln Ave')).toBeVisible();
  await expect(page.getByText('Amex Ending in 1005')).toBeVisible();
  await expect(page.getByText('Gift Card')).toHaveCount(0);
});

test('a guest completes the profile, also after a failed first try', async ({ page }) => {
  const backend = await openSettings(page, 'dana', '?force=complete-profile');
  const before = await backend.profile();
  // Read as month, day and year this is 30 February, which no calendar has.
  await field(page, 'Birthday').pressSequentially('02301990');
  await expect(page.getByText('Invalid format')).toBeVisible();
  await field(page, 'Birthday').fill('');
  await field(page, 'Birthday').pressSequentially('03/08/1990');
  // A valid birthday alone isn't enough; the button waits for a location as well.
  await expect(button(page, 'Complete Profile')).toBeDisabled();
  await button(page, 'Add location').click();
  await pickRestaurant(page, 'Lincoln Park');
  await expectAccessible(page);

  // Only the first save fails, so the same button can succeed on the second press without the
  // route being removed.
  await page.route(profileUpdate, (route) => route.abort(), { times: 1 });
  await button(page, 'Complete Profile').click();
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(
    'Sorry, something went wrong. Please try again.',
  );
  await button(page, 'Complete Profile').click();

  await expectToSettle(page, '/');
  // The test doesn't fix the restaurant's ids: a string with a digit in it will do.
  const favourite = expect.stringMatching(/\d/);
  const changes = {
    birthday: '1990-03-08',
    favourite_location_ids: favourite,
    favourite_store_numbers: favourite,
  };
  expect(await backend.profile()).toEqual({ ...before, ...changes });
});

test('a guest corrects a digit in the middle of the phone number', async ({ page }) => {
  await openSettings(page, 'ann');
  await button(page, 'Edit Contact Information').click();
  await field(page, 'Mobile Phone').press('End');
  // In (773) 555 0110 five steps left pass '0110' and the space. Backspace then takes the last 5
  // before them and 9 replaces it, which works only if the caret stays put while the number is
  // formatted anew.
  for (const key of [...Array(5).fill('ArrowLeft'), 'Backspace', '9']) await page.keyboard.press(key);
  await expect(field(page, 'Mobile Phone')).toHaveValue('(773) 559 0110');
});

test('a guest changes the password', async ({ page }) => {
  const backend = await openSettings(page, 'ann');
  const title = await page.title();
  await button(page, 'Change My Password').click();
  const passwords = page.getByRole('dialog').locator('input[type=password]');
  // Filled by position: the current password, the new one and the new one again.
  for (const [index, text] of ['Welcome1!', 'Another2#', 'Another2#'].entries())
    await passwords.nth(index).fill(text);
  await expect(button(page, 'Continue')).toBeEnabled();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog').getByRole('status')).toBeVisible();
  await answer(page, 'Close');

  await expect(page).toHaveTitle(title);
  const user = { email: (await backend.profile()).email, password: 'Another2#' };
  // The message in the dialog isn't proof enough; a login with the new password is.
  expect(await ask(page, '/punchhv2/login', { user })).toHaveProperty('access_token');
});
