/*
 * Checks where each address in one table leads a guest who isn't signed in. The web site loads
 * every address afresh in a test of its own, whereas the phone app visits them all in a single
 * session, moving on from `/home/guest` each time. That shared session makes the order of the
 * table matter. Further tests cover how the phone app starts and how it treats menu addresses once
 * the guest is in the order section.
 */
import { test } from '../support/test.ts';
import { expectToSettle, goTo, phoneApp } from '../support/app.ts';

/** The address stays as it is. */
const here = '';
/**
 * Neither path names a section, so that the table can put it under both `/location` and `/order`.
 */
const menu = '/vellani-lakeview/menu';
const dish = `${menu}/bowls/green-goddess-bowl`;

/** Where every address leads a guest who isn't signed in: on the web, and from the phone app's home. */
const addresses: [address: string, web: string, phone: string][] = [
  ['/', here, '/home/guest'],

  ['/location', here, here],
  ['/location/menu/bowls/green-goddess-bowl', here, here],

  ['/home', '/', '/home/guest'],
  ['/home/rewards', '/', '/home/guest'],
  ['/home/recents', '/', '/home/guest'],
  ['/home/favorites', '/', '/home/guest'],
  ['/home/guest', here, here],
  ['/home/onboarding', '/', '/home/guest'],
  ['/scan/guest', here, here],

  ['/order', here, here],
  ['/order/my-bag', '/order', '/home/guest'],
  ['/order/my-bag/12', '/order', '/home/guest'],
  ['/order/mode', '/', here],
  ['/order/app-home', '/', '/home/guest'],
  ['/order/checkout', '/', '/home/guest'],
  ['/order/confirmation', '/', '/home/guest'],
  ['/order/recents', '/', '/home/guest'],
  ['/order/favorites', '/', '/home/guest'],
  ['/order/rewards', here, '/home/guest'],
  ['/order/dashboard', '/', '/home/guest'],
  ['/order/recent/order-details/5', '/', '/home/guest'],
  ['/order/abc', here, here],
  ['/order/search/60657', here, here],
  ['/order/actions/delivery', here, here],

  ['/account', '/', '/home/guest'],
  ['/account/settings', '/', '/home/guest'],
  ['/account/login', here, here],
  ['/account/signup', here, here],
  ['/account/forgot-password', here, here],
  ['/account/scan-to-pay', '/', '/home/guest'],
  ['/account/payments', '/', '/home/guest'],
  ['/account/glimmets-history', '/', '/home/guest'],

  ['/menu', '/location', '/location'],
  ['/not-found', here, here],
  ['/rewards', here, here],
  ['/rewards/history', '/', '/home/guest'],
  ['/dev', here, '/home/guest'],
  ['/dev/toolkit', here, '/home/guest'],
  ['/nowhere/at/all', here, here],

  // Last, because they begin an order, and the phone app keeps it from one address to the next.
  [`/location${menu}`, here, here],
  [`/location${menu}/bowls`, here, here],
  [`/location${dish}`, here, here],
  [`/location${dish}/7`, here, here],
  ['/location/vellani-lakeview/modal/bowls/green-goddess-bowl', here, here],
  [`/order${menu}`, here, here],
  [`/order${dish}`, here, here],
];

test.describe('the web site', () => {
  for (const [address, web] of addresses) {
    test(`opens at ${address}`, async ({ page }) => {
      await page.goto(address);
      // The redirect from the table is expected if there is one, otherwise the address itself:
      // `/order/mode` ends at `/`, while `/order` stays.
      await expectToSettle(page, web || address);
    });
  }
});

test.describe('the phone app', () => {
  test.use(phoneApp);

  test('starts with its introduction, whatever the address, and then at home', async ({ page }) => {
    await page.goto('/order/abc');
    await expectToSettle(page, '/home/onboarding');
    await goTo(page, '/order');
    await expectToSettle(page, '/order');
    // Starting again from `/order` leads home: the introduction isn't repeated, and the address
    // isn't kept.
    await page.reload();
    await expectToSettle(page, '/home/guest');
  });

  test('leads to every address from its home', async ({ page }) => {
    test.slow();
    await page.goto('/');
    await expectToSettle(page, '/home/onboarding');
    for (const [address, , phone] of addresses) {
      await test.step(address, async () => {
        // Going home first gives each address the same starting page, whatever the one before led
        // to.
        await goTo(page, '/home/guest');
        await expectToSettle(page, '/home/guest');
        await goTo(page, address);
        await expectToSettle(page, phone || address);
      });
    }
  });

  test('keeps a guest who orders in the order section', async ({ page }) => {
    await page.goto('/');
    await expectToSettle(page, '/home/onboarding');
    await goTo(page, '/order');
    await expectToSettle(page, '/order');
    // The same address stays under `/location` when opened from home, as the table shows. Opened
    // from `/order`, it has to turn into its counterpart there.
    await goTo(page, `/location${menu}`);
    await expectToSettle(page, `/order${menu}`);
  });
});
