/*
 * Browser tests of creating an account, with the form or through Apple, Facebook and the tenant's
 * pages. The form is filled by keyboard, and a successful sign-up leads through two dialogs to the
 * login page. The tests of outside pages start at /dev/identity and answer in a popup or, on the
 * web, in the same window. One group runs for both builds, the last test only as the phone app.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { button } from '../support/controls.ts';
import { ask } from '../support/earlier-visit.ts';

const password = 'Orchard-tea-9';
/**
 * Looks in the shown page only and takes the exact name, so 'Password' can't match a longer label
 * that contains it.
 */
const field = (page: Page, name: string) => shownPage(page).getByRole('textbox', { name, exact: true });

/** Fills the form from the first field to the terms, by keyboard alone. */
async function typeNewGuest(page: Page, email: string) {
  await field(page, 'First Name').focus();
  // Each empty text passes a button that reveals a password, or a consent that stays ticked.
  for (const text of ['Dana', 'Okafor', email, '3125550199', password, '', password, '', '', '']) {
    await page.keyboard.type(text);
    await page.keyboard.press('Tab');
  }
  // The ten Tabs above have ended on the terms, and Space ticks them. A field added to the form
  // needs its own entry in that list.
  await page.keyboard.press('Space');
}

/**
 * The dialogs come in this order after a sign-up. The guest then lands on the login page, since a
 * new account isn't signed in by itself.
 */
async function passBothDialogs(page: Page) {
  await button(page, 'Finish Later').click();
  await button(page, 'All verified').click();
  await expectToSettle(page, '/account/login');
}

/** Presses `opener`, and `answer` in the window that it opens. */
async function answerPopup(page: Page, opener: string, answer: 'Accept' | 'Cancel') {
  // The wait and the click start together, because a popup that opened before anyone listened
  // would be missed.
  const [popup] = await Promise.all([page.waitForEvent('popup'), shownPage(page).getByText(opener).click()]);
  await popup.waitForLoadState();
  const account = popup.getByRole('textbox', { name: 'Account' });
  // isVisible doesn't wait, hence the load state before it. Where a page asks for an account, a
  // random one makes a new guest.
  if (await account.isVisible()) await account.fill(crypto.randomUUID().slice(0, 8));
  const closed = popup.waitForEvent('close');
  // The window may close before the press has been confirmed.
  await Promise.race([button(popup, answer).click(), closed]);
  await closed;
}

for (const [build, options] of Object.entries({ web: {}, phone: phoneApp })) {
  test.describe(`in the ${build} build`, () => {
    test.use(options);

    test('a guest signs up, verifies the address and signs in', async ({ page }) => {
      const email = `dana-${crypto.randomUUID()}@vellani.example`;
      await page.goto('/');
      // The web site opens at its home page, the phone app with the onboarding.
      await expectToSettle(page, build === 'web' ? '/' : '/home/onboarding');
      await goTo(page, '/account/signup');
      await expect(button(page, 'Continue')).toBeDisabled();
      await typeNewGuest(page, email);
      // The field formats the ten digits for reading, while the backend is later found to hold
      // them bare, as 3125550199.
      await expect(field(page, 'Mobile Phone (optional)')).toHaveValue('(312) 555 0199');
      await expectAccessible(page);
      await page.keyboard.press('Enter');
      await passBothDialogs(page);

      // Verifies the address in place of the mail; without it, the sign-in below would stop at the
      // verification dialog.
      await page.request.get(`/api/verify-email/${email}`);
      await field(page, 'Email').fill(email);
      await field(page, 'Password').fill(password);
      await button(page, 'Sign in').click();
      await expect(page).not.toHaveURL(/account/);

      const { user } = await ask(page, '/punchhv2/login', { user: { email, password } });
      expect(user).toMatchObject({
        first_name: 'Dana',
        phone: '3125550199',
        marketing_pn_subscription: true,
      });
      expect(await page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toContain(password);
    });

    test('social sign-in and sign-up can be cancelled and accepted', async ({ page }) => {
      await page.goto('/dev/identity');
      for (const network of ['Apple', 'Facebook']) {
        // Cancelling comes first, to show that it names the network and leaves the button fit for
        // another try.
        await answerPopup(page, `Sign in with ${network}`, 'Cancel');
        await expect(page.getByRole('alert')).toContainText(network);
        await answerPopup(page, `Sign in with ${network}`, 'Accept');
        // Signing out lets the next network start with nobody signed in.
        await button(page, 'Sign out').click();
      }
      await answerPopup(page, 'Sign up with Apple', 'Accept');
      await page.getByLabel('I have read').check();
      await button(page, 'Continue').click();
      await passBothDialogs(page);
    });
  });
}

test('a failed sign-up says why and keeps what was typed', async ({ page }) => {
  // Can be called several times in a row: it types nothing, and relies on the form still being
  // filled after each failure.
  const expectFailure = async (text: string) => {
    await button(page, 'Continue').click();
    await expect(page.getByRole('alertdialog')).toContainText(text);
    await button(page, 'Ok').click();
    await expect(field(page, 'Password')).toHaveValue(password);
  };
  await page.goto('/account/signup');
  await typeNewGuest(page, 'ann@vellani.example');
  await expectFailure('Email has already been taken.');

  const unregistered = 'Sorry we were unable to register an account for you, please try again.';
  // The backend sends a message of its own here, yet the guest has to read the general text and
  // not 'We are down'.
  await page.route('**/punchhv2/create', (route) =>
    route.fulfill({ status: 500, json: { error: 'We are down' } }),
  );
  await expectFailure(unregistered);
  // The route added last is asked first, so this one takes over without the earlier one being
  // removed.
  await page.route('**/punchhv2/create', (route) => route.abort());
  await expectFailure(unregistered);
});

test("the web site hands a guest to the tenant's pages, which return", async ({ page }) => {
  await page.goto('/dev/identity');
  await page.getByText('Sign up at the tenant').click();
  await expect(page.getByRole('heading')).toHaveText('Stand-in: sign-up');
  await button(page, 'Accept').click();
  await expect(page).toHaveURL(/\/dev\/identity\/signed-in\?code=/);

  await button(page, 'Sign out at the tenant').click();
  await button(page, 'Cancel').click();
  // A cancelled sign-out also returns to the app, with the reason in the query.
  await expect(page).toHaveURL('/dev/identity/signed-out?error=access_denied');
});

test.describe('the phone app', () => {
  test.use(phoneApp);

  test("shows the tenant's pages over the app until they return", async ({ page }) => {
    await page.goto('/dev/identity');
    await answerPopup(page, 'Sign in at the tenant', 'Accept');
    // The pages open in a popup here, so it is the app's own page, still standing behind, that
    // receives the code.
    await expect(page).toHaveURL(/\/dev\/identity\/signed-in\?code=/);
  });
});
