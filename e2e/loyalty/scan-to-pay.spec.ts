/*
 * Drives the scan-to-pay page in a browser and checks that the code on the screen stands for what
 * the guest chose there. Token requests pass through a register, which sends them on to the
 * backend and files each request body under the code that came back. A scanned code can so be
 * traced to the payment, tip and reward it was requested with; a code without a filed body is
 * compared as plain text. The sign-in helper sets up this interception, so a test calls it before
 * it opens the page. Later tests delay, expire or refuse tokens and look at the same code again.
 */
import { type Page, type Route, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, letRequestsEnd, phoneApp, shownPage } from '../support/app.ts';
import { button } from '../support/controls.ts';
import { signIn } from '../support/guest.ts';
import { scan } from '../support/register.ts';
import { unroute } from '../support/requests.ts';

const address = '/account/scan-to-pay';
const tokenRequest = '**/single_scan_tokens';
/**
 * This can match only a code for which the register holds no body, because a known code is
 * replaced by its body before the comparison.
 */
const ownCode = expect.stringMatching(/^VELLANI\d+$/);
/**
 * Tests spread these bodies and add what they expect besides. The comparison covers the whole
 * object, so a body that also carries a reward_id does not equal this one with just a tip added.
 */
const bySavedCard = { client: 'Vellani', payment_type: 'recurring', transaction_token: expect.any(String) };
const byGlimmets = { client: 'Vellani', payment_type: 'GiftCard', gift_card_uuid: expect.any(String) };

const paySwitch = (page: Page) => page.getByRole('switch', { name: 'Scan to Pay' });
const rewardsEntry = (page: Page) => button(page, /^Redeem Rewards & Offers/);
const rewardCard = (page: Page, name: string) => page.getByRole('dialog').getByRole('group', { name });

/** Knows what each token was requested with, and can shorten or hold back the next ones. */
class Register {
  /**
   * Filled before the answer is fetched, so a request that is still held back already counts.
   */
  readonly requests: object[] = [];
  nextLifetime?: number;
  private readonly bodies = new Map<string | undefined, object>();
  private nextHold?: Promise<void>;
  private readonly page: Page;

  constructor(page: Page) {
    this.page = page;
  }

  /** The returned function lets the answer through. */
  holdNext(): () => void {
    // The promise runs its callback at once, so release is set by the time it is returned; the
    // exclamation mark tells the compiler so.
    let release!: () => void;
    this.nextHold = new Promise((resolve) => (release = resolve));
    return release;
  }

  async answer(route: Route) {
    // Both settings are taken and cleared before the first await. They apply to one request, and a
    // second one that arrives while the first is held goes straight through.
    const { nextHold, nextLifetime } = this;
    this.nextHold = this.nextLifetime = undefined;
    const body = route.request().postDataJSON();
    this.requests.push(body);
    const response = await route.fetch();
    const json = await response.json();
    // Filed before the page gets its answer, so a code can be looked up from the moment it can be
    // shown.
    this.bodies.set(json.single_scan_code, body);
    // By now the backend has issued the token; just its delivery waits. Without a hold this awaits
    // undefined and goes on.
    await nextHold;
    // The expiry is counted on the clock of the test process, which a faked page clock does not
    // move. A lifetime of 120,000 gives a moment two minutes from now; without one the backend's
    // own expiry stays.
    if (nextLifetime) json.expires_in = new Date(Date.now() + nextLifetime).toISOString();
    await route.fulfill({ response, json });
  }

  /** The code on the screen was requested with this body, or is this text. */
  async expectToRead(content: unknown) {
    // Every poll scans afresh, so a code that is still being replaced leads to another try and not
    // to a failure.
    const read = () => scan(this.page).then((code) => this.bodies.get(code) ?? code);
    await expect.poll(read).toEqual(content);
  }
}

async function enterApp(page: Page, name: string) {
  const register = new Register(page);
  // Set before the sign-in, so that no token the app asks for afterwards gets past the register.
  await page.route(tokenRequest, (route) => register.answer(route));
  await signIn(page, name);
  // The phone app starts at its own first page, whatever the address.
  await page.goto('/');
  await expect(shownPage(page)).toHaveCount(1);
  await letRequestsEnd(page);
  return { register };
}

async function closeWith(page: Page, name: string) {
  // With several dialogs open, the last match belongs to the one that stands last in the document.
  // The count that follows demands that all of them are gone, not just this one.
  await page.locator('ion-modal').getByRole('button', { name, exact: true }).last().click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

test.use({
  viewport: phoneApp.viewport,
  permissions: ['geolocation'],
  geolocation: { latitude: 41.94, longitude: -87.65 },
});

// The web build adds no options and keeps the viewport set above, so it too runs at the phone's
// size.
for (const [build, options] of Object.entries({ web: {}, phone: phoneApp })) {
  test.describe(build, () => {
    test.use(options);

    test('the code carries the payment, tip and reward that the screen shows', async ({ page }) => {
      const { register } = await enterApp(page, 'ann');
      await goTo(page, address);
      await register.expectToRead({ ...byGlimmets, tip: '0' });
      await expect(rewardsEntry(page)).toContainText('4 Available');

      await page.getByRole('radio', { name: 'Custom' }).check();
      // The field reads digits as cents: 250 ends up as a tip of 2.50 in the token request.
      await page.getByLabel('Custom selection value').pressSequentially('250');
      await page.keyboard.press('Enter');
      await register.expectToRead({ ...byGlimmets, tip: '2.50' });
      await expectAccessible(page);

      await rewardsEntry(page).press('Enter');
      await rewardCard(page, '$4.00 Banked Reward Dollars').getByRole('button').press('Enter');
      // One reward fits on a code, so choosing the banked dollars has to block the other card.
      await expect(rewardCard(page, 'Free Soft Serve').getByRole('button')).toBeDisabled();
      await expectAccessible(page);
      await closeWith(page, 'Continue');
      await button(page, /^Glimmets/).click();
      await button(page, /Credit\/Debit Card.*4417/).click();
      await closeWith(page, 'Continue');
      const banked = { banked_reward_amount: '4.00' };
      await register.expectToRead({ ...bySavedCard, ...banked, tip: '2.50' });

      // Switched off, the code keeps the reward and drops payment and tip. Switched on again, it
      // has the saved card back, but the tip starts over at 0 with no choice marked.
      await paySwitch(page).press('Enter');
      await register.expectToRead(banked);
      await paySwitch(page).press('Enter');
      await register.expectToRead({ ...bySavedCard, ...banked, tip: '0' });
      await expect(page.getByRole('radio', { checked: true })).toHaveCount(0);

      await paySwitch(page).click();
      // The first round removes the reward and closes without confirming, so the second round must
      // still read it. That round confirms with Continue, and with neither payment nor reward left
      // the guest's own code returns.
      for (const closing of ['Close rewards info', 'Continue']) {
        await register.expectToRead(banked);
        await rewardsEntry(page).click();
        await button(page, 'Remove').click();
        await closeWith(page, closing);
      }
      await register.expectToRead(ownCode);
    });

    test('"Redeem In-Store" wins over an older token that comes late', async ({ page }) => {
      const { register } = await enterApp(page, 'sam');
      // The first token request from here on uses up the hold. The one with the reward is answered
      // at once and so overtakes it.
      const release = register.holdNext();
      await goTo(page, '/rewards');
      await button(page, /View Details/).click();
      await button(page, 'Redeem In-Store').click();
      const withReward = { ...bySavedCard, reward_id: expect.any(Number), tip: '0' };
      await register.expectToRead(withReward);
      await expect(rewardsEntry(page)).toContainText('Free Soft Serve');
      // Waiting for the response starts before the hold ends, so the late answer can't slip by
      // unseen. The code is then read again to show that it was not replaced.
      await Promise.all([page.waitForResponse(tokenRequest), release()]);
      await letRequestsEnd(page);
      await register.expectToRead(withReward);
    });
  });
}

test('a token is renewed when it expires, but not by a page that was left', async ({ page }) => {
  // Installed before the app loads, so that the app's timers run on the clock that is moved
  // forward below.
  await page.clock.install();
  const { register } = await enterApp(page, 'ann');
  register.nextLifetime = 120_000;
  await goTo(page, address);
  await register.expectToRead({ ...byGlimmets, tip: '0' });
  const firstCode = await scan(page);
  // One second past the lifetime of two minutes.
  await page.clock.fastForward(121_000);
  await expect.poll(() => scan(page)).not.toBe(firstCode);
  await page.getByRole('radio', { name: '$3.00' }).check();
  await register.expectToRead({ ...byGlimmets, tip: '3' });

  await page.getByRole('link', { name: 'Manage Your Payment Methods' }).click();
  await expectToSettle(page, '/account/payments');
  await page.clock.fastForward(11 * 60_000);
  // The three are the first token, its renewal and the one for the $3.00 tip. A fourth would come
  // from the page that was left.
  expect(register.requests).toHaveLength(3);

  // The page's clock is now about 13 minutes ahead of the test's (121 seconds plus 11 minutes),
  // and the expiry is counted from the latter. Of these 20 minutes the page sees about seven; with
  // less than 13 the token would arrive expired.
  register.nextLifetime = 20 * 60_000;
  await page.goBack();
  await register.expectToRead({ ...byGlimmets, tip: '0' });
});

test('a token that expired in the background is renewed when the guest comes back', async ({ page }) => {
  await page.clock.install();
  const { register } = await enterApp(page, 'sam');
  await goTo(page, address);
  await register.expectToRead({ ...bySavedCard, tip: '0' });

  const hour = 3_600_000;
  for (const [index, event] of ['resume', 'visibilitychange'].entries()) {
    const expiredCode = await scan(page);
    // Round one moves the page one hour ahead and gives the new token 1.5 hours, round two uses 2
    // and 2.5. Each new token is thus valid for another half hour, and the first of them has
    // expired by the second round.
    register.nextLifetime = (index + 1.5) * hour;
    // Setting the time fires no timers, so the renewal has to come from the event sent next.
    await page.clock.setSystemTime(Date.now() + (index + 1) * hour);
    await page.evaluate((name) => document.dispatchEvent(new Event(name)), event);
    await expect.poll(() => scan(page)).not.toBe(expiredCode);
    await register.expectToRead({ ...bySavedCard, tip: '0' });
  }
  expect(register.requests).toHaveLength(3);
});

const failures: Record<string, (page: Page) => Promise<unknown>> = {
  'a refused token': (page) => page.route(tokenRequest, (route) => route.fulfill({ status: 422, json: {} })),
  'a device clock that is ahead': (page) => page.clock.setSystemTime(Date.now() + 3_600_000),
};

for (const [failure, cause] of Object.entries(failures)) {
  test(`${failure} is told once, and leaves the guest's own code`, async ({ page }) => {
    const { register } = await enterApp(page, 'sam');
    let requests = 0;
    page.on('request', (request) => void (request.url().endsWith('single_scan_tokens') && requests++));
    await cause(page);
    await goTo(page, address);
    await expect(page.getByText('Sorry, something went wrong. Please try again.')).toBeVisible();
    await closeWith(page, 'Close');
    await expect(paySwitch(page)).not.toBeChecked();
    await register.expectToRead(ownCode);
    // Read after the code has settled; a second request would mean that the app had tried again by
    // itself.
    expect(requests).toBe(1);
  });
}

test('paying stays off after a look at the rewards, also when the profile has it on', async ({ page }) => {
  const { register } = await enterApp(page, 'sam');
  await goTo(page, address);
  await register.expectToRead({ ...bySavedCard, tip: '0' });
  await paySwitch(page).click();
  await rewardsEntry(page).click();
  await expect(rewardCard(page, 'Free Soft Serve')).toBeVisible();
  await closeWith(page, 'Close rewards info');
  await expect(paySwitch(page)).not.toBeChecked();
  await register.expectToRead(ownCode);
  // The single request is the one from before the switch was turned off. Neither that nor the look
  // at the rewards may ask for another token.
  expect(register.requests).toHaveLength(1);
});

test('a wallet and rewards that can’t be read say so, and leave the guest’s own code', async ({ page }) => {
  const reads = /punchhv2\/(payment_methods|offers)/;
  await page.route(reads, (route) => route.abort());
  const { register } = await enterApp(page, 'sam');
  await goTo(page, address);
  const notices = shownPage(page).locator('app-retry-notice');
  await expect(notices).toHaveText([/couldn’t load your rewards/, /couldn’t load the payment methods/]);
  await expect(page.getByText(/Set Up Now|No rewards yet/)).toHaveCount(0);
  await register.expectToRead(ownCode);

  await unroute(page, reads);
  // Each notice retries its own part: after this click the one for the payment methods must still
  // stand. The code changes once those are loaded too.
  await notices.first().getByRole('button').click();
  await expect(notices).toHaveCount(1);
  await expect(rewardsEntry(page)).toBeVisible();
  await notices.getByRole('button').click();
  await register.expectToRead({ ...bySavedCard, tip: '0' });
});

test('a slow reload waits for the profile', async ({ page }) => {
  const { register } = await enterApp(page, 'sam');
  const profileRequests: Route[] = [];
  // The route is kept and left unanswered, which holds the profile back until continue is called.
  // Later requests for it pass.
  await page.route('**/punchhv2/balance', (route) => void profileRequests.push(route), { times: 1 });
  await page.goto(address);
  await expect(page.getByRole('heading', { name: 'Ready to scan?' })).toBeVisible();
  await profileRequests[0].continue();
  await register.expectToRead({ ...bySavedCard, tip: '0' });
  await expect(page).toHaveURL(address);
});

test('the next guest gets no late token of the last one, and sets up a way to pay', async ({ page }) => {
  const { register } = await enterApp(page, 'ann');
  const release = register.holdNext();
  await goTo(page, address);
  // Makes sure that the held token was requested for this guest before she logs out.
  await expect.poll(() => register.requests).toHaveLength(1);
  await goTo(page, '/account/settings');
  await button(page, 'Log Out').click();
  await closeWith(page, 'Yes');
  await expect(page).toHaveURL('/order');
  await goTo(page, '/account/login');
  await page
    .getByRole('textbox', { name: 'Email' })
    .fill(`mia+${crypto.randomUUID().slice(0, 8)}@vellani.example`);
  await page.getByRole('textbox', { name: 'Password' }).fill('Welcome1!');
  await button(page, 'Sign in').click();
  await expect(page).not.toHaveURL('/account/login');
  // The first guest's token arrives while the second is signed in, and must not show up on her
  // page below.
  await Promise.all([page.waitForResponse(tokenRequest), release()]);

  await goTo(page, address);
  await expect(button(page, 'Set Up Now')).toBeVisible();
  await expect(paySwitch(page)).not.toBeChecked();
  await register.expectToRead(ownCode);
  await expectAccessible(page);

  await button(page, 'Set Up Now').click();
  await button(page, 'Gift Card').click();
  // The last eight digits of the time make the number differ between runs: 1700000012345
  // contributes 00012345.
  await page.locator('#gift-card-number').fill(`6006${String(Date.now()).slice(-8)}2500`);
  await page.locator('#gift-card-pin').fill('1234');
  await closeWith(page, 'Add Funds');
  await register.expectToRead(expect.objectContaining({ payment_type: 'GiftCard', tip: '0' }));
  await expect(button(page, /^Glimmets/)).toContainText('$25.00');
  await expect(paySwitch(page)).toBeFocused();
});
