/*
 * Plays a guest's visit in the browser and checks which events reach the page's `dataLayer` and
 * the `logEvent` and `sendJSON` calls kept in `nativeCalls`. The tests act first and then read
 * those window arrays through `readDelivered`, polling where delivery may lag behind the action.
 * Two of them hold back or refuse the script with the tracking code, to show that events queue
 * until it arrives. The last one fills in a complaint form by keyboard and watches the outgoing
 * request instead.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { bagLink, confirmOrderType } from '../support/bag.ts';
import { payByCard } from '../support/checkout.ts';
import { signIn } from '../support/guest.ts';
import { inLakeview, startOrder } from '../support/restaurants.ts';

type EventRecord = Record<string, unknown>;

/**
 * `dataLayer` may be absent while the tracking code is held back, so the reader defaults it to an
 * empty list. `nativeCalls` has no such default: without it, `readDelivered` throws.
 */
interface Recordings {
  dataLayer?: EventRecord[];
  nativeCalls: { call: string; options: EventRecord }[];
}

/** What has left the app so far, by destination. */
const readDelivered = (page: Page) =>
  page.evaluate(() => {
    // This callback runs inside the page, so `optionsOf` has to be defined in it. The result is a
    // copy, and later events need a new read.
    const { dataLayer = [], nativeCalls } = window as unknown as Recordings;
    const optionsOf = (name: string) => nativeCalls.filter(({ call }) => call === name).map((c) => c.options);
    return { dataLayer, plugin: optionsOf('logEvent'), engagement: optionsOf('sendJSON') };
  });

/**
 * Repeats are kept, so the length of the result tells how often the event was delivered.
 */
async function readDataLayer(page: Page, event: string) {
  return (await readDelivered(page)).dataLayer.filter((record) => record['event'] === event);
}

/** Runs `meanwhile` each time before the tracking code is handed to the page; false drops the request. */
const interceptTrackingCode = (page: Page, meanwhile: () => Promise<boolean>) =>
  page.route(/chunk-[\w-]+\.js/, async (route) => {
    const response = await route.fetch();
    // The file name doesn't tell which chunk holds the tracking code, so each one is fetched and
    // recognised by an event name in its text.
    const isTracking = (await response.text()).includes('navigation_click');
    // Other chunks pass without calling `meanwhile`. For the tracking chunk, a pending promise
    // keeps the request waiting.
    await (!isTracking || (await meanwhile()) ? route.fulfill({ response }) : route.abort());
  });

const menu = '/location/vellani-clybourn/menu';
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const tea = (page: Page) => shownPage(page).getByRole('link', { name: 'Brown Sugar Milk Tea' }).first();

test.use(inLakeview);
// A handler may still be at work when a test ends; its late errors must not fail the test.
test.afterEach(({ page }) => page.unrouteAll({ behavior: 'ignoreErrors' }));

for (const [build, options] of Object.entries({ web: {}, phone: phoneApp })) {
  test.describe(build, () => {
    test.use(options);

    test('an order reaches every destination, each event once and in order', async ({ page }) => {
      test.slow();
      await page.goto('/');
      if (build === 'phone') await button(page, 'Close').click();
      await startOrder(page, 'Vellani Clybourn').click();
      await tea(page).click();
      await button(page, /Add To Cart/).click();
      await expect(tea(page)).toBeVisible();
      await expectToSettle(page, page.url());
      await bagLink(page).click();
      await button(page, 'Checkout').click();
      await confirmOrderType(page);
      await expectToSettle(page, '/order/checkout');
      await payByCard(page);
      // One start belongs to this order and one to the basket opened after the purchase. The
      // second is the last event expected, so once it is there the whole sequence can be read.
      await expect.poll(() => readDataLayer(page, 'order_start')).toHaveLength(2);

      const { dataLayer, plugin, engagement } = await readDelivered(page);
      const steps = [
        'order_start',
        'select_item',
        'view_item',
        'add_to_cart',
        'view_cart',
        'begin_checkout',
        'add_payment_info',
        'purchase',
      ];
      // The next basket is opened at once.
      const expected = [...steps, 'order_start'];
      // Drops events outside the list, such as `page_view`, but keeps repeats: a second
      // `add_to_cart` would give ten names instead of nine and fail.
      const stepsOf = (names: unknown[]) => names.filter((name) => steps.includes(name as string));
      expect(stepsOf(dataLayer.map((record) => record['event']))).toEqual(expected);
      expect(stepsOf(plugin.map((event) => event['name']))).toEqual(expected);

      // Takes the first start, whose basket is the one being paid for; the second belongs to the
      // next basket.
      const [{ basket_id }] = await readDataLayer(page, 'order_start');
      const item = { item_name: 'Brown Sugar Milk Tea', item_category: 'Signature Drinks', quantity: 1 };
      const sale = { transaction_id: expect.stringMatching(/^T\d+$/), value: 4.95, items: [item] };
      // Matching a list also compares its length, so a second purchase fails here. `dataLayer`
      // nests the sale under `ecommerce`, while the plugin gets it directly in `params`.
      expect(await readDataLayer(page, 'purchase')).toMatchObject([
        { basket_id, store_id: '2103', ecommerce: sale },
      ]);
      expect(plugin.find(({ name }) => name === 'purchase')).toMatchObject({
        params: { basket_id, ...sale },
      });
      // Compared without a filter, so an extra call fails too. The next basket adds no second
      // `startOrder` here.
      expect(engagement.map(({ key }) => key)).toEqual(
        build === 'phone' ? ['startOrder', 'endOrder', 'purchase'] : [],
      );
    });
  });
}

test('events wait for the tracking code, each with its own address and no secret', async ({ page }) => {
  let release!: (isDelivered: boolean) => void;
  const released = new Promise<boolean>((resolve) => (release = resolve));
  // Set up before the first page load, so that the chunk can't arrive early.
  await interceptTrackingCode(page, () => released);
  await page.goto('/account/forgot-password?verification_token=s3cret&from=mail');
  await expect(shownPage(page)).toHaveCount(1);
  await goTo(page, '/order');
  await startOrder(page, 'Vellani Clybourn').click();
  await expect(tea(page)).toBeVisible();
  expect((await readDelivered(page)).dataLayer).toEqual([]);

  release(true);
  await expect.poll(() => readDataLayer(page, 'view_menu')).toHaveLength(1);
  const views = await readDataLayer(page, 'page_view');
  // Cuts everything up to the port. The colon after the scheme has no digit behind it, so the
  // match runs on to the port and leaves the path with its query.
  const addresses = views.map(({ page_location }) => String(page_location).replace(/^.*?:\d+/, ''));
  // Each view keeps the address it was made at, although all three are delivered on the menu page.
  // The token is gone from the first, and `from=mail` stays.
  expect(addresses).toEqual(['/account/forgot-password?from=mail', '/order', menu]);
  expect(JSON.stringify(await readDelivered(page))).not.toContain('s3cret');
});

test('a guest orders while the tracking code is blocked, and it catches up once it arrives', async ({
  page,
}) => {
  let refusals = 0;
  let isBlocked = true;
  // While blocked, the counter rises to 1 or more, which the `!` turns into false, and the request
  // is dropped. Afterwards `&&` stops before the counter, and the result is true.
  await interceptTrackingCode(page, async () => !(isBlocked && ++refusals));
  await page.goto('/');
  await startOrder(page, 'Vellani Clybourn').click();
  // Without a refusal on record, the rest of the test would prove nothing about blocking.
  await expect.poll(() => refusals).toBeGreaterThan(0);
  await expectToSettle(page, menu);

  isBlocked = false;
  await tea(page).click();
  await expect.poll(() => readDataLayer(page, 'view_item')).toHaveLength(1);
  // This event dates from the time of the refusals, so it must be neither lost nor repeated.
  expect(await readDataLayer(page, 'order_start')).toHaveLength(1);
});

test.describe('the review prompt', () => {
  test.use(phoneApp);

  test('takes a complaint by keyboard, and sends it once although the guest never presses "Done"', async ({
    page,
  }) => {
    const sent: unknown[] = [];
    page.on(
      'request',
      (request) => request.url().includes('/reviews/notify') && sent.push(request.postDataJSON()),
    );
    await signIn(page);
    await page.goto('/dev/review');
    await button(page, 'Offer it').press('Enter');
    await expect(page.getByRole('dialog', { name: 'Hi Ann!' })).toBeFocused();
    await button(page, 'Not the best').press('Enter');
    await button(page, 'TELL US MORE').press('Enter');
    await button(page, 'Submit').press('Enter');
    await expect(page.getByText('This field is required.')).toHaveCount(2);
    await expectAccessible(page);

    const category = page.getByRole('textbox', { name: 'What issue did you experience?' });
    await category.press('Enter');
    const wheel = page.getByRole('dialog', { name: 'Select category' });
    await expect(wheel).toBeFocused();
    await wheel.getByRole('slider').press('ArrowDown');
    await expect(wheel.getByRole('slider')).toHaveAttribute('aria-valuetext', 'Food Quality');
    await button(page, 'Done').press('Enter');
    // The Tab that follows reaches the description from this field, so the focus has to be back
    // here first.
    await expect(category).toBeFocused();
    await page.keyboard.press('Tab');
    await page.keyboard.type('The soup was cold.');
    // Still empty, which shows that the earlier Submit with two unfilled fields sent nothing.
    expect(sent).toEqual([]);
    await button(page, 'Submit').press('Enter');
    await expect(page.getByRole('heading', { name: 'Thank you!' })).toBeFocused();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // The length counts as well: closing with Escape must not send the complaint a second time.
    expect(sent).toMatchObject([
      { outcome: 'bad', issue_category: 'Food Quality', description: 'The soup was cold.', orderId: null },
    ]);
  });
});
