/*
 * Browser tests of signing in: by keyboard, after failures, with an unverified address, as a guest
 * of the former app, after a forgotten password and with a captcha. They check what the page sends
 * as well as what it shows, by recording its posts or reading single requests. Failures are routed
 * for one request only, so the next press of the same button can succeed. The first test runs for
 * both builds, the others once.
 */
import { type Page, type Route, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { button, field } from '../support/controls.ts';

const password = 'Welcome1!';
/**
 * The name picks the kind of guest: ann can sign in, ben is unverified, cleo comes from the former
 * app. The random part makes each address a new one.
 */
const newAddress = (name: string) => `${name}+${crypto.randomUUID().slice(0, 8)}@vellani.example`;

/**
 * fill replaces what a field holds, so this can be called again on a form that a failed attempt
 * left filled.
 */
async function signInAs(page: Page, email: string, secret = password) {
  await field(page, 'Email').fill(email);
  await field(page, 'Password').fill(secret);
  await field(page, 'Password').press('Enter');
}

/** The last path segments of what is posted to the loyalty service from now on. */
function watchPosts(page: Page): string[] {
  // The list is handed out empty and grows with each request, so read it after the steps. The
  // query isn't part of pathname: '/punchhv2/login?a=b' is noted as 'login'.
  const posts: string[] = [];
  page.on('request', (request) => {
    const { pathname } = new URL(request.url());
    if (request.method() === 'POST' && pathname.includes('/punchhv2/'))
      posts.push(pathname.split('/').pop()!);
  });
  return posts;
}

const serverError = (route: Route) => route.fulfill({ status: 500, body: '' });
const lostConnection = (route: Route) => route.abort();

for (const [build, options] of Object.entries({ web: {}, phone: phoneApp })) {
  test.describe(build, () => {
    test.use(options);

    test('a guest signs in by keyboard, once, and is back where they came from', async ({ page }) => {
      await page.goto('/');
      await expect(shownPage(page)).toHaveCount(1);
      // The address has a query, to show that the way back after signing in keeps it.
      await goTo(page, '/location?from=mail');
      await expectToSettle(page, '/location?from=mail');
      await goTo(page, '/account/login');
      await expect(page).toHaveTitle('Log In to Your Account | Vellani');
      await expectAccessible(page);
      const posts = watchPosts(page);

      await field(page, 'Email').focus();
      await page.keyboard.type(newAddress('ann'));
      await page.keyboard.press('Tab');
      await page.keyboard.type(password);
      await expect(button(page, 'Sign in')).toBeEnabled();
      await page.keyboard.press('Enter');
      await page.keyboard.press('Enter');

      await expectToSettle(page, '/location?from=mail');
      // The second Enter must add nothing: one login-user, then one login, is the whole exchange.
      expect(posts).toEqual(['login-user', 'login']);
      // The hidden page keeps no filled form for the next guest.
      await expect(page.locator('#password')).toHaveCount(0);
      // Both storages are searched as one text, so the password is found under whatever key it
      // might lie.
      expect(await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]))).not.toContain(
        password,
      );
    });
  });
}

test('a failed sign-in says why and keeps what was typed', async ({ page }) => {
  await page.goto('/account/login');
  const email = newAddress('ann');
  await signInAs(page, email, 'Wrong1!wrong');
  await expect(page.getByRole('alert')).toHaveText(/password is incorrect/);
  await expectAccessible(page);

  // The password is right this time, but another call fails, so the alert has to change from the
  // password message to the general one.
  await page.route('**/users/getorcreate', serverError, { times: 1 });
  await signInAs(page, email);
  await expect(page.getByRole('alert')).toHaveText('Sorry, something went wrong. Please try again.');

  // When login-user gets no answer, the guest is told of the limit on attempts and not of a
  // general failure.
  await page.route('**/login-user', lostConnection, { times: 1 });
  await button(page, 'Sign in').click();
  await expect(page.getByRole('alert')).toHaveText(/reached the limit on login attempts/);

  // Only the button is pressed, which works because the fields are still filled.
  await button(page, 'Sign in').click();
  await expectToSettle(page, '/order');
});

test('an unverified guest gets a mail and stays signed out', async ({ page }) => {
  await page.goto('/account/login');
  const posts = watchPosts(page);
  const email = newAddress('ben');
  await signInAs(page, email);
  const dialog = page.getByRole('dialog', { name: 'Is that really you?' });
  await expect(dialog).toBeFocused();
  await expectAccessible(page);

  // The first mail request is lost and the same button, pressed again, sends the next one.
  await page.route('**/send_verification_email', lostConnection, { times: 1 });
  await button(page, 'Click here').click();
  await expect(dialog.getByRole('alert')).toHaveText('Sorry, something went wrong. Please try again.');
  await button(page, 'Click here').click();
  await expect(dialog.getByText('An email has been sent!')).toBeFocused();
  await button(page, 'All verified').click();

  await expect(field(page, 'Email')).toHaveValue(email);
  // login is the call that hands out the access token, so it must not follow for an address that
  // isn't verified.
  expect(posts).not.toContain('login');
  expect(await page.evaluate(() => localStorage['reduxStore'] ?? '')).not.toContain('access_token');
});

test('a guest of the former app sets a new password, verifies and signs in', async ({ page }) => {
  await page.goto('/account/login');
  const email = newAddress('cleo');
  await signInAs(page, email);
  await expect(page.getByRole('heading', { name: /Welcome to the new Vellani/ })).toBeFocused();
  const choose = async (secret: string) => {
    await field(page, 'Password').fill(secret);
    await field(page, 'Verify Password').fill(secret);
    await button(page, 'Continue').click();
  };
  await page.getByRole('checkbox', { name: /receive emails/ }).uncheck();
  await page.getByRole('checkbox', { name: /read and accepted/ }).check();
  // This is the password the guest has just signed in with, and it isn't accepted as the new one.
  await choose(password);
  await expect(page.getByRole('alert')).toHaveText('Please choose a new password.');
  await expectAccessible(page);

  // The wait begins before the form is sent; begun afterwards, it could miss the request.
  const migration = page.waitForRequest('**/user/migrate');
  await choose('Orchard-tea-9');
  // The mail consent was unticked above and goes out as false; the push consent was never touched
  // and goes out as true.
  expect((await migration).postDataJSON().user).toEqual({
    email,
    password: 'Orchard-tea-9',
    terms_and_conditions: true,
    marketing_email_subscription: false,
    marketing_pn_subscription: true,
  });
  // Verifies the address at the backend, in place of a click in the mail. It is encoded because it
  // holds a plus sign and an @.
  await page.request.get(`/api/verify-email/${encodeURIComponent(email)}`);
  await button(page, 'All verified').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The address is cleared here, unlike for an unverified guest, who finds it still filled in.
  await expect(field(page, 'Email')).toHaveValue('');
  await expect(page.getByRole('heading', { name: 'Sign in' })).toBeFocused();

  await signInAs(page, email, 'Orchard-tea-9');
  await expectToSettle(page, '/order');
});

test('a guest asks for a reset mail, in the dialog and on its page', async ({ page }) => {
  await page.goto('/account/login');
  // The message of the field that is left must not push the button away in the middle of the click.
  await field(page, 'Email').fill('ann');
  // The mouse stays down for 150 ms, long enough for the email field to lose focus and show its
  // message. If the button moved in that time, the release would miss it and no click would
  // happen.
  await button(page, 'Forgot Password?').click({ position: { x: 20, y: 8 }, delay: 150 });
  const dialog = page.getByRole('dialog', { name: 'Forgot Password' });
  await dialog.getByRole('textbox').fill(newAddress('cleo'));
  await button(page, 'Continue').click();
  await expect(dialog.getByRole('alert')).toHaveText(/has not been moved yet/);
  // The dialog brings a title of its own, and closing it has to bring back the one of the login
  // page.
  await expect(page).toHaveTitle('Forgot Password | Vellani');
  await expectAccessible(page);
  await button(page, 'Close').click();
  await expect(page).toHaveTitle('Log In to Your Account | Vellani');

  await page.goto('/account/forgot-password');
  await field(page, 'Email').fill(newAddress('ann'));
  await button(page, 'Continue').click();
  await expect(shownPage(page).getByRole('status')).toHaveText(/receive an email shortly/);
  await expectAccessible(page);
});

test('with a site key every attempt has a captcha answer of its own', async ({ page }) => {
  await page.goto('/account/login?captcha');
  const email = newAddress('ann');
  // The captcha script fails to load once; the next attempt has to fetch it again.
  await page.route('**/captcha/api.js', lostConnection, { times: 1 });
  await signInAs(page, email);
  await expect(page.getByRole('alert')).toHaveText('Sorry, something went wrong. Please try again.');

  // A set drops repeats, and its size decides what happens to the request: the first answer is
  // lost, a second, different one goes through. An attempt that reused the old answer would leave
  // the size at 1 and be lost again.
  const answers = new Set<string | null>();
  await page.route('**/punchhv2/login?*', (route) => {
    answers.add(new URL(route.request().url()).searchParams.get('challenge_response'));
    return answers.size === 1 ? lostConnection(route) : route.continue();
  });
  await button(page, 'Sign in').click();
  await expect(page.getByRole('alert')).toHaveText(/reached the limit/);
  await button(page, 'Sign in').click();
  await expectToSettle(page, '/order');
  expect([...answers]).toEqual([expect.stringMatching(/^human-/), expect.stringMatching(/^human-/)]);
});
