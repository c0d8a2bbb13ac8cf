/*
 * Follows an order from the press on a restaurant's start button to its menu, a linked product or
 * the bag, including the ways this can fail or be interrupted. Stubbed routes, a lost connection
 * and reloads bring the failures about, and they are lifted before the attempt that should
 * succeed. What the backend was asked for is read from the page's requests, which shows whether a
 * press began one order or several. The bag tests start from two lines and follow what becomes of
 * them when the order moves to another restaurant.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectToSettle, goTo, letRequestsEnd, shownPage } from '../support/app.ts';
import { bagLink, fillBag } from '../support/bag.ts';
import { dropFromMenu, inLakeview, startOrder } from '../support/restaurants.ts';
import { unroute } from '../support/requests.ts';

/** The restaurants whose baskets the backend was asked for. */
function baskets(page: Page) {
  // The array is handed out empty and fills as requests are sent. Call this before the page opens,
  // and read the result once the order has begun.
  const restaurants: number[] = [];
  page.on('request', (request) => {
    // Noted at sending, so a basket counts here even if its order is given up later.
    if (request.url().includes('/baskets/create')) restaurants.push(request.postDataJSON().vendorid);
  });
  return restaurants;
}

test.describe('with the position', () => {
  test.use(inLakeview);

  test('begins one order, and lists the restaurants again for a guest who comes right back', async ({
    page,
  }) => {
    const begun = baskets(page);
    await page.goto('/');
    // Both clicks land on the button, yet only one basket may be created: the list below would be
    // [2103, 2103] if the second click counted.
    await startOrder(page, 'Vellani Clybourn').dblclick();
    await expect(page).toHaveURL('/location/vellani-clybourn/menu');
    expect(begun).toEqual([2103]);

    await page.goBack();
    // The finder may return as it was left, in the middle of a start. The button has to be usable
    // again, both after a step back and when the guest arrives at /order anew.
    await expect(startOrder(page, 'Vellani Clybourn')).toBeEnabled();
    await goTo(page, '/order');
    await expect(startOrder(page, 'Vellani Clybourn')).toBeEnabled();
  });

  test('opens the product of a link once the restaurant is chosen, with the menu one step back', async ({
    page,
  }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    // The link names a product but no restaurant, so the list comes first and the product has to
    // be remembered until a restaurant is chosen.
    await page.goto('/order/green-goddess-bowl');
    await startOrder(page, 'Vellani Clybourn').click();
    await expectToSettle(page, '/location/vellani-clybourn/menu/bowls/green-goddess-bowl');
    await expect(shownPage(page).getByRole('heading', { level: 1 })).toHaveText('Green Goddess Bowl');

    // The guest never opened the menu, yet it must lie under the product in the browser's history.
    await page.goBack();
    await expectToSettle(page, '/location/vellani-clybourn/menu');

    // The restaurant is known by now, so the same link leads to the product without the list in
    // between.
    await page.goto('/order/green-goddess-bowl');
    await expectToSettle(page, '/location/vellani-clybourn/menu/bowls/green-goddess-bowl');
  });
});

test('says that an order could not begin, and begins it at the next press', async ({ page }) => {
  await page.route('**/baskets/create*', (route) => route.fulfill({ status: 500, json: {} }));
  await page.goto('/order/search/Chicago');
  await startOrder(page, 'Vellani Clybourn').click();
  const alert = page.getByRole('alertdialog', { name: "Sorry, Something's Wrong" });
  await alert.getByRole('button', { name: 'Okay' }).click();
  // Lifted between the two presses: the first meets the error, the second reaches the backend.
  await unroute(page, '**/baskets/create*');
  await startOrder(page, 'Vellani Clybourn').click();
  await expect(page).toHaveURL('/location/vellani-clybourn/menu');
});

test('begins an order as soon as the connection is back', async ({ page, context }) => {
  await page.goto('/order/search/Chicago');
  // The list must have loaded before the connection goes, since nothing can be fetched after that.
  await expect(startOrder(page, 'Vellani Clybourn')).toBeEnabled();
  await context.setOffline(true);
  await startOrder(page, 'Vellani Clybourn').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();
  await context.setOffline(false);
  await startOrder(page, 'Vellani Clybourn').click();
  await expect(page).toHaveURL('/location/vellani-clybourn/menu');
});

test('reloads where a release has replaced its files, and begins the order at the next press', async ({
  page,
}) => {
  await page.goto('/order/search/Chicago');
  await expect(startOrder(page, 'Vellani Clybourn')).toBeEnabled();
  // Scripts still on their way for the list must arrive first, or the route below would replace
  // them too.
  await letRequestsEnd(page);
  const files = /chunk-.*\.js/;
  // Answers a script request with an HTML page, as a server may do for a file it no longer has.
  // The browser refuses a module of type text/html, so loading the chunk fails.
  const newRelease = { contentType: 'text/html', body: '<script src="main-NEW.js" type="module"></script>' };
  await page.route(files, (route) => route.fulfill(newRelease));
  // The same release is still there, so a reload would change nothing.
  await startOrder(page, 'Vellani Clybourn').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();

  // From here on the root page names another main script than the one running, which marks a new
  // release. Asking for it also lifts the chunk stub, so the files load after the reload. Only the
  // bare root is matched; a reload of the search address still gets the real page.
  await page.route(
    ({ pathname }) => pathname === '/',
    async (route) => {
      await unroute(page, files);
      await route.fulfill(newRelease);
    },
  );
  // Listening starts before the press, as the reload could otherwise be over before anyone waits
  // for it.
  const reload = page.waitForEvent('domcontentloaded');
  await startOrder(page, 'Vellani Clybourn').click();
  await reload;
  // The reload does not carry the press over, so the guest presses once more.
  await startOrder(page, 'Vellani Clybourn').click();
  await expect(page).toHaveURL('/location/vellani-clybourn/menu');
});

test.describe('delivery', () => {
  async function enterAddress(page: Page, address: string) {
    await page.goto('/');
    await page.getByRole('radio', { name: 'Delivery' }).click();
    await page.getByRole('combobox', { name: 'Enter your Delivery Address' }).fill(address);
    // The double click must not choose the address twice; the basket list in the next test would
    // show it.
    await page.getByRole('option').first().dblclick();
  }

  test('goes to the next restaurant when the first refuses, with the door', async ({ page }) => {
    const begun = baskets(page);
    // Refuses only the one kind of address request. The dispatchaddress request awaited below
    // still reaches the backend, which lets the second restaurant accept.
    await page.route('**/deliveryaddress*', (route) =>
      route.fulfill({ status: 400, json: { num: 200, message: 'Too far' } }),
    );
    const accepted = page.waitForRequest('**/dispatchaddress*');
    await enterAddress(page, '1755 N Clybourn Ave #4 & Main, Chicago');
    await expect(page).toHaveURL('/location/vellani-lincoln-park/menu');
    // The door is what follows the number sign in "#4 & Main". The ampersand must survive, though
    // it would split a query string.
    expect((await accepted).postDataJSON()).toMatchObject({ building: '4 & Main' });
    // A basket at 2103 first, then one at 2102 after the refusal, and none beyond that.
    expect(begun).toEqual([2103, 2102]);
    // A refusal that another restaurant makes good is not worth an alert.
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  });

  test('offers pickup where nobody delivers', async ({ page }) => {
    await enterAddress(page, '3019 W Sunset Blvd, Los Angeles');
    await shownPage(page).getByRole('button', { name: 'Switch to Pickup?' }).click();
    await expect(page.getByRole('radio', { name: 'Pickup' })).toBeChecked();
    await expect(page.getByRole('combobox', { name: 'Search Zip or City, State' })).toBeVisible();
  });
});

test('asks before a filled bag moves to a restaurant that lacks a line', async ({ page }) => {
  await dropFromMenu(page, 2204, 'Apple Juice Box');
  await fillBag(page, 'Apple Juice Box', 'One Very Good Cookie');
  await page.goto('/order/search/New%20York');
  await startOrder(page, 'Vellani Bryant Park').click();
  const question = page.getByRole('dialog', { name: 'Some Item(s) Are Unavailable' });
  // The list is compared as a whole, so the cookie, which the other restaurant has, must not
  // appear in it.
  await expect(question.getByRole('listitem')).toHaveText(['Apple Juice Box']);
  await question.getByRole('button', { name: 'Cancel' }).click();
  // Cancelling leaves both lines in the bag; agreeing later leaves one. The label says "items"
  // even for one.
  await expect(bagLink(page)).toHaveAccessibleName(/^2 items/);

  await startOrder(page, 'Vellani Bryant Park').click();
  await question.getByRole('button', { name: 'Yes, please remove it' }).click();
  await expect(page).toHaveURL('/order/my-bag');
  await expect(bagLink(page)).toHaveAccessibleName(/^1 items/);

  // A start that came to its end has nothing to tell after a reload.
  await page.reload({ waitUntil: 'networkidle' });
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('tells a guest who has arrived what got lost on the way', async ({ page }) => {
  // Lets the real transfer happen, then loses the first product on the way. It is deleted at the
  // backend as well as taken out of the answer, so that the two agree when the bag is read again.
  // Of two products one remains, and the other is reported by name.
  await page.route('**/transfer*', async (route) => {
    const response = await route.fetch();
    const { basket } = await response.json();
    const [lost] = basket.products.splice(0, 1);
    await page.request.delete(`/api/baskets/${basket.id}/products/${lost.id}`);
    await route.fulfill({ response, json: { basket, itemsnottransferred: [lost.name] } });
  });
  await fillBag(page, 'Apple Juice Box', 'One Very Good Cookie');
  await page.goto('/order/search/New%20York');
  await startOrder(page, 'Vellani Bryant Park').click();
  await expect(page).toHaveURL('/order/my-bag');
  // The stub drops the first product, so the order of filling decides which name is told.
  await expect(page.getByRole('alertdialog', { name: 'Heads Up' })).toContainText('Apple Juice Box');
});

test('tells once where the order is after a reload in the middle of a start', async ({ page }) => {
  await dropFromMenu(page, 2204, 'Apple Juice Box');
  await fillBag(page, 'Apple Juice Box', 'One Very Good Cookie');
  await page.goto('/order/search/New%20York');
  await startOrder(page, 'Vellani Bryant Park').click();
  // The backend moves the order; the page never hears of it.
  const moved = new Promise((resolve) => {
    // The request reaches the backend, but its answer goes only to the promise and the page is
    // left waiting. Once is enough: requests after the reload must pass as usual.
    void page.route('**/transfer*', (route) => route.fetch().then(resolve), { times: 1 });
  });
  await page.getByRole('button', { name: 'Yes, please remove it' }).click();
  // Reloading any earlier could find the order still at the old restaurant.
  await moved;

  await page.reload();
  const notice = page.getByRole('alertdialog', { name: 'Heads Up' });
  await expect(notice.getByRole('listitem')).toHaveText([
    /has moved from .*Clybourn to .*Bryant Park/,
    /no longer in your bag: Apple Juice Box$/,
  ]);
  await page.reload();
  // The missing notice proves something only after the bag has loaded; on a page still empty the
  // count would be zero anyway.
  await expect(bagLink(page)).toHaveAccessibleName(/^1 items/);
  await letRequestsEnd(page);
  await expect(notice).toHaveCount(0);
});
