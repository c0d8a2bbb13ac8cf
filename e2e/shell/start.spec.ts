/*
 * Opens the app under awkward conditions: with a bag from an earlier visit, a backend that fails
 * or stalls, an unverified guest, blocked storage, missing script files or an outdated phone app.
 * Fake clocks, routes and init scripts are set up before `goto`, since the app's first scripts and
 * requests must already meet them. Several tests then lift the obstacle and check that the app
 * recovers. Loops over small tables make one test for each variant.
 */
import type { FirebaseRemoteConfigPlugin } from '@capacitor-firebase/remote-config';
import { builds, expectToSettle, phoneApp, shownPage } from '../support/app.ts';
import { bagLink, fillBag } from '../support/bag.ts';
import { leaveBehind } from '../support/earlier-visit.ts';
import { signIn } from '../support/guest.ts';
import { holdRequests, unroute } from '../support/requests.ts';
import { type Page, type Route, expect, test } from '../support/test.ts';

test('takes up the bag of the last visit, and clears it after thirty idle minutes', async ({ page }) => {
  // Replaces the page's timers and dates, so that half an hour passes in an instant. It has to
  // come before the app is opened, or the app would start its timers on the real clock.
  await page.clock.install();
  await fillBag(page, 'Apple Juice Box', 'Apple Juice Box');
  await page.goto('/account/login');
  await expect(bagLink(page)).toHaveAccessibleName(/^2 items/);

  // Minutes and seconds: 29:00 leaves the bag alone, and 01:00 more makes up the thirty minutes.
  await page.clock.fastForward('29:00');
  await expect(bagLink(page)).toHaveAccessibleName(/^2 items/);
  await page.clock.fastForward('01:00');
  const notice = page.getByRole('dialog', { name: 'Your cart has been cleared' });
  await expect(notice).toBeVisible();
  await expectToSettle(page, '/order');
  await notice.getByRole('button', { name: 'Confirm' }).click();
  await expect(notice).toHaveCount(0);
  await expect(bagLink(page)).toHaveAccessibleName(/^0 items/);
});

/**
 * A handler that does nothing leaves the request pending for good, whereas `abort` makes it fail
 * at once. The app has to cope with both.
 */
const noAnswer: Record<string, (route: Route) => unknown> = {
  'is silent': () => {},
  'is out of reach': (route) => route.abort(),
};
for (const [backend, answer] of Object.entries(noAnswer)) {
  test(`opens while the backend ${backend}, and keeps the bag`, async ({ page }) => {
    await fillBag(page, 'Apple Juice Box');
    await page.route('**/api/**', answer);
    await page.goto('/account/login');
    await expect(shownPage(page)).toBeVisible({ timeout: 8000 });

    // With the backend back, the reload shows whether the failed start has thrown the stored bag
    // away.
    await unroute(page, '**/api/**');
    await page.reload();
    await expect(bagLink(page)).toHaveAccessibleName(/^1 items/);
  });
}

for (const [backend, isLate] of Object.entries({ 'at once': false, 'after the first view': true })) {
  test(`a guest who never verified the e-mail address signs in anew, told ${backend}`, async ({ page }) => {
    await signIn(page, 'ben');
    // The hold must be in place before `goto`, or the answer could arrive before the first view.
    // In the other variant `release` stays undefined and the request goes its normal way.
    const release = isLate ? await holdRequests(page, '**/punchhv2/user') : undefined;
    await page.goto('/order');
    if (release) {
      await expect(shownPage(page)).toBeVisible();
      release();
    }
    await expect(page).toHaveURL('/account/login');
    await expect(page.getByRole('button', { name: 'Log In' })).toBeVisible();
  });
}

for (const [build, options] of builds) {
  test.describe(`a member, in the ${build},`, () => {
    test.use(options);
    test.beforeEach(async ({ page }) => {
      await signIn(page);
      await leaveBehind(page, { appState: { mobileAppSettings: { onboardingComplete: true } } });
    });

    test('sees the first page before the backend has answered anything', async ({ page }) => {
      await page.route('**/api/**', () => {});
      // A page that waits for an answer, even if only for a few seconds, now waits for good.
      await page.addInitScript(() => {
        // Timers of 2000 ms or more are never started and give 0 as their id; one of 1999 ms still
        // runs. `start` keeps the browser's own function, which would otherwise be lost once the
        // name is replaced.
        for (const name of ['setTimeout', 'setInterval'] as const) {
          const start = window[name] as (run: TimerHandler, ms?: number, ...rest: unknown[]) => number;
          Object.assign(window, {
            [name]: (run: TimerHandler, ms = 0, ...rest: unknown[]) =>
              ms < 2000 ? start(run, ms, ...rest) : 0,
          });
        }
      });
      await page.goto('/');
      await expect(shownPage(page)).toBeVisible();
    });

    test('reaches the scan code also when the start could not read the profile', async ({ page }) => {
      // Only these addresses fail; the rest of the backend still answers.
      await page.route('**/punchhv2/**', (route) => route.abort());
      await page.goto('/');
      await expect(shownPage(page)).toBeVisible();
      await page.getByRole('link', { name: 'Scan', exact: true }).click();
      await expectToSettle(page, '/account/scan-to-pay');
      const tryAgain = shownPage(page).getByRole('button', { name: 'Try Again' });
      await expect(tryAgain).toBeVisible();
      // Lifted before the click, so that the second attempt gets through.
      await unroute(page, '**/punchhv2/**');
      await tryAgain.click();
      await expect(page.getByRole('heading', { name: 'Hey, Ann!' })).toBeVisible();
      await expect(page.getByRole('heading', { name: 'Ready to scan?' })).toBeFocused();
    });
  });
}

test('opens in a browser that keeps nothing', async ({ page }) => {
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) {
      // The getter itself throws, so merely reading `window.localStorage` fails, before `getItem`
      // or `setItem` can be called. This is how browsers behave when storage is blocked.
      Object.defineProperty(window, name, {
        get: () => {
          throw new DOMException('Access is denied.', 'SecurityError');
        },
      });
    }
  });
  await page.goto('/order/search/60657');
  await expect(shownPage(page).getByRole('heading', { name: 'Vellani Clybourn' })).toBeVisible();
});

test('says that a section could not be loaded, and opens it at the next try', async ({ page }) => {
  const files = /chunk-.*\.js$/;
  // As if the files took more than a minute to fail: even then the page must not reload itself again and again.
  await page.addInitScript(() => (performance.now = () => 61_000));
  await page.route(files, (route) => route.abort());
  await page.goto('/home/guest');
  const tryAgain = page.getByRole('button', { name: 'Try Again' });
  await expect(tryAgain).toBeVisible();
  // The files must be reachable again before the click, or the new attempt would fail like the
  // first.
  await unroute(page, files);
  await tryAgain.click();
  await expect(shownPage(page).getByRole('button', { name: 'Sign Up' })).toBeVisible();
});

test.describe('a phone app that is too old', () => {
  test.use(phoneApp);

  const notice = (page: Page) => page.getByRole('alertdialog', { name: 'App Update Required' });

  test('asks for the update at the start, and whenever the guest comes back', async ({ page }) => {
    await page.addInitScript(() => {
      const done = async () => {};
      // Takes the place of the native plugin, which a browser doesn't have. `getString` gives 2.0
      // for whatever key it is asked, and the init script puts it on `window` before the app's own
      // scripts run.
      const FirebaseRemoteConfig: Partial<FirebaseRemoteConfigPlugin> = {
        setSettings: done,
        fetchAndActivate: done,
        getString: async () => ({ value: '2.0' }),
      };
      Object.assign(window, { Capacitor: { Plugins: { FirebaseRemoteConfig } } });
    });
    await page.goto('/');
    await notice(page).getByRole('button', { name: 'Close' }).click();
    await expect(notice(page)).toHaveCount(0);
    // Stands in for the event by which a phone app learns that it is in front again. The notice
    // was closed just before, so its return can only come from this.
    await page.evaluate(() => document.dispatchEvent(new Event('resume')));
    // Listening starts before the click, because a popup that opens at once could otherwise be
    // missed. The promise is awaited only afterwards.
    const store = page.waitForEvent('popup');
    await notice(page).getByRole('button', { name: 'Update' }).click();
    await store;
  });
});
