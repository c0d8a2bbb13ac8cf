/*
 * Follows a product page from the address that opens it to the line that ends up in the bag. Tests
 * press the add button and then compare the page with the backend's own bag, which `watchBag`
 * finds through the address of the last add request; it therefore has to be set up before that
 * press. Failures are staged by intercepting requests, and the interception is lifted again to
 * show that a retry works. Other tests cover addresses that don't resolve, leaving while an add is
 * under way, and the phone app's own section.
 */
import { type Page, type Route, expect, test } from '../support/test.ts';
import type { MenuRecord } from '../../sandbox/server/records.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { bagLink, fillBag } from '../support/bag.ts';
import { ask } from '../support/earlier-visit.ts';
import { unroute } from '../support/requests.ts';

const menu = '/location/vellani-clybourn/menu';
const tea = `${menu}/signature-drinks/brown-sugar-milk-tea`;
const adding = '**/products/batch';

/**
 * Covers both labels, so the same helper serves a new product and a line being edited.
 */
const addButton = (page: Page) => page.getByRole('button', { name: /Add To Cart|Update Item/ });
const choose = (page: Page, name: string) => page.locator('label', { hasText: name }).click();
const closeAlert = (page: Page, label: string) => page.getByRole('button', { name: label }).click();

interface Bag {
  vendorid: number;
  subtotal: number;
  products: { id: number; name: string; quantity: number; choices: { name: string }[] }[];
}

/** Notes the lines that the app sends, and reads the bag that they went to from the backend. */
function watchBag(page: Page) {
  const sent: string[] = [];
  // Counts requests as they leave, whatever answer they get, so an empty `sent` means that the
  // page never tried.
  page.on('request', (request) => request.url().endsWith('/products/batch') && sent.push(request.url()));
  const read = async () => {
    // Cuts the basket out of the address: '/baskets/abc/products/batch' gives '/baskets/abc'. The
    // last request wins, as an order may have moved to another basket. Calling this before any add
    // throws, for there is no address to cut.
    const bag: Bag = await ask(page, /\/baskets\/[^/]+/.exec(sent.at(-1)!)![0]);
    // Gives texts such as '2 Brown Sugar Milk Tea, Large, Regular Ice'. Quantities of single
    // choices are left out.
    const lines = bag.products.map(({ quantity, name, choices }) =>
      [`${quantity} ${name}`, ...choices.map((choice) => choice.name)].join(', '),
    );
    return { ...bag, lines };
  };
  return { sent, read };
}

test('a double press adds one line as shown, and its edit address changes that line', async ({ page }) => {
  const bag = watchBag(page);
  await page.goto(tea);
  await choose(page, 'Large');
  await page.getByRole('button', { name: 'Increase Quantity' }).click();
  await expect(page).toHaveTitle(/^Brown Sugar Milk Tea \| Chicago, IL, \d+ \| Order Online \| Vellani$/);
  // The summary has the price of one tea, while order and button have that of two: 2 x $5.65 =
  // $11.30.
  await expect(page.locator('#summaryText')).toHaveText('Large (+$5.65), Regular Ice.');
  await expect(page.getByText('Your Order')).toHaveText(/\$11\.30/);
  await expect(addButton(page)).toHaveText('Add To Cart - $11.30');
  await expectAccessible(page);
  // If both presses got through, the bag would hold two lines and a subtotal of $22.60.
  await addButton(page).dblclick();
  // Reading waits for the way back to the menu, which follows once the add has been answered.
  await expectToSettle(page, menu);
  const added = await bag.read();
  expect(added).toMatchObject({ subtotal: 11.3, lines: ['2 Brown Sugar Milk Tea, Large, Regular Ice'] });

  // While the bag can't be read, the page must not offer to add the line a second time.
  await page.route('**/baskets/*', (route) => route.abort());
  await page.goto(`${tea}/${added.products[0].id}`);
  await expect(page.getByText('We couldn’t load this item')).toBeVisible();
  // The interception has to go before 'Try Again', or the retry would fail like the first attempt.
  await unroute(page, '**/baskets/*');
  await page.getByRole('button', { name: 'Try Again' }).click();
  // The label shows that the line was found, and the price that its quantity of 2 came back with
  // it.
  await expect(addButton(page)).toHaveText('Update Item - $11.30');
  await choose(page, 'Small');
  await addButton(page).press('Enter');
  await expect(page).toHaveURL('/order/my-bag');
  expect((await bag.read()).lines).toEqual(['2 Brown Sugar Milk Tea, Small, Regular Ice']);
});

test('the notice of an added product takes no step back away', async ({ page }) => {
  await page.goto(tea);
  await addButton(page).click();
  await expect(page.getByText('Item Added to Bag')).toBeVisible();
  // If the notice made a history entry of its own, this step would use it up and never reach the
  // product.
  await page.goBack();
  await expect(addButton(page)).toBeEnabled();
});

test('a link moves the order from another restaurant, and a companion comes along', async ({ page }) => {
  const bag = watchBag(page);
  await fillBag(page, 'Apple Juice Box');
  await page.goto('/location/vellani-bryant-park/menu/soups-sides/buttermilk-tenders');
  await addButton(page).click();
  await expect(page).toHaveURL('/location/vellani-bryant-park/menu');
  // The bag now belongs to the second restaurant and has kept the juice. The dip came along
  // without a press of its own. The tenders are matched loosely, as their choices don't matter
  // here.
  expect(await bag.read()).toMatchObject({
    vendorid: 2204,
    lines: ['1 Apple Juice Box', expect.stringContaining('1 Buttermilk Tenders'), '1 Dip Pot, Hot Honey'],
  });
});

test('an empty required group sends nothing and comes into view', async ({ page }) => {
  const bag = watchBag(page);
  await page.setViewportSize(phoneApp.viewport);
  await page.goto(`${menu}/burgers/vellani-smash-burger`);
  const sides = page.getByRole('group', { name: 'Your Side' });
  await addButton(page).click();
  await expect(sides).toBeFocused();
  // A ratio of 1 asks for the whole group on the small screen, not just an edge of it.
  await expect(sides).toBeInViewport({ ratio: 1 });
  await expect(sides).toContainText('Incomplete');
  // Checked after the focus has moved, when the press has surely been handled.
  expect(bag.sent).toEqual([]);
  await choose(page, 'Sea Salt Fries');
  await expect(sides).not.toContainText('Incomplete');
});

test('a folded required group opens when it holds the add up', async ({ page }) => {
  await page.goto(`${menu}/bowls/green-goddess-bowl`);
  const toggle = page.getByRole('group', { name: 'Protein' }).locator('[aria-expanded]');
  await expect(toggle).toHaveAttribute('aria-expanded', 'false');
  await addButton(page).click();
  await expect(toggle).toHaveAttribute('aria-expanded', 'true');
});

test('a failed add says why and keeps the choices, and the next press works', async ({ page }) => {
  const general = 'We couldn’t update your bag';
  // Four ways to fail: a success status with errors inside, a refusal with a message, an answer
  // that isn't JSON, and a dropped connection. The first two show the backend's words; the others
  // fall back to the general text.
  const failures: [(route: Route) => Promise<void>, string][] = [
    [
      (route) => route.fulfill({ json: { basket: {}, errors: [{ message: 'Out of pearls' }] } }),
      'Out of pearls',
    ],
    [(route) => route.fulfill({ status: 400, json: { error: { num: 1, message: 'Too late' } } }), 'Too late'],
    [(route) => route.fulfill({ status: 502, body: '<h1>Bad Gateway</h1>' }), general],
    [(route) => route.abort(), general],
  ];
  const bag = watchBag(page);
  await page.goto(tea);
  await choose(page, 'Small');
  for (const [answer, message] of failures) {
    await page.route(adding, answer);
    await addButton(page).click();
    await expect(page.getByText(message)).toBeVisible();
    await closeAlert(page, 'Got It');
    // The last two failures share one text. Without this wait the fourth round could pass on the
    // alert of the third.
    await expect(page.getByText(message)).toBeHidden();
    await unroute(page, adding);
  }
  await addButton(page).click();
  await expect(page).toHaveURL(menu);
  // Small was chosen once, before the first failure, so it has outlived all four. A quantity of 1
  // on a single line shows that no failed attempt was stored.
  expect((await bag.read()).lines).toEqual(['1 Brown Sugar Milk Tea, Small, Regular Ice']);
});

// A step back destroys the page; on the way to the bag it stays alive, hidden.
for (const address of ['/location', '/order/my-bag']) {
  test(`a guest who goes to ${address} while the add is under way is told, and stays there`, async ({
    page,
  }) => {
    await page.goto(tea);
    // The promise resolves with the intercepted route and leaves the request unanswered. The guest
    // can thus be gone for certain before `continue` lets the add succeed.
    const held = new Promise<Route>((hold) => void page.route(adding, hold));
    await addButton(page).click();
    await goTo(page, address);
    await expect(addButton(page)).toHaveCount(0);
    await expect(page.locator('app-custom-image-right-pdp')).toHaveCount(0);
    await (await held).continue();
    await expect(page.getByText('Brown Sugar Milk Tea has been added to your basket.')).toBeVisible();
    // A finished add normally leads to the menu; here it must not pull the guest away from the
    // address they chose.
    await expect(page).toHaveURL(address);
  });
}

test('options that could not be loaded can be asked for again', async ({ page }) => {
  // Has to be in place before `goto`, as the options are requested while the page loads.
  await page.route('**/modifiers*', (route) => route.abort());
  await page.goto(tea);
  await expect(page.getByText('We couldn’t load this item')).toBeVisible();
  await unroute(page, '**/modifiers*');
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(addButton(page)).toBeEnabled();
});

test('an address with an unknown part leads on', async ({ page }) => {
  // Each unknown part has its own way out: a restaurant leads to the order start with an alert, a
  // category straight to the menu, a product to the menu once its alert is closed, and a line id
  // to the plain add form.
  await page.goto('/location/nowhere/menu/bowls/green-goddess-bowl');
  await expect(page).toHaveURL('/order');
  await expect(page.getByRole('alertdialog')).toContainText('the restaurant in your link');
  await page.goto(`${menu}/nothing/green-goddess-bowl`);
  await expect(page).toHaveURL(menu);
  await page.goto(`${menu}/bowls/nothing`);
  await closeAlert(page, 'Browse the Menu');
  await expect(page).toHaveURL(menu);
  await page.goto(`${tea}/7`);
  await expect(addButton(page)).toHaveText(/Add To Cart/);
});

test('a restaurant with a site of its own takes the guest there', async ({ page }) => {
  // Answers for the outside site, so the test doesn't depend on the network.
  await page.route('https://example.com/**', (route) => route.fulfill({ body: 'Order here' }));
  await page.goto(tea.replace('clybourn', 'hyde-park'));
  await expect(page).toHaveURL('https://example.com/order/hyde-park');
});

test('markup in a name never runs', async ({ page }) => {
  // Lets the real menu through and changes one name in it, so the rest of the page works as usual.
  await page.route('**/restaurants/2103/menu*', async (route) => {
    const json: MenuRecord = await (await route.fetch()).json();
    json.categories[0].products[0].name = 'Tea®<img src="" onerror="ran=1">';
    await route.fulfill({ json });
  });
  // The address is built from the name: lower case, signs dropped, spaces turned into hyphens.
  await page.goto(`${menu}/signature-drinks/teaimg-src-onerrorran1`);
  // The ® in its own element shows that the name has been rendered; an absence checked before that
  // would prove nothing.
  await expect(page.locator('h1 sup')).toHaveText('®');
  await expect(page.locator('[onerror]')).toHaveCount(0);
});

test.describe('the phone app', () => {
  test.use(phoneApp);

  test('adds a product within its order section', async ({ page }) => {
    await page.goto('/');
    await expectToSettle(page, '/home/onboarding');
    await goTo(page, '/order');
    await expectToSettle(page, '/order');
    // The same product below '/order' instead of '/location'. Its links and the menu after the add
    // must stay in that section.
    await goTo(page, tea.replace('/location', '/order'));
    await expect(shownPage(page).getByRole('link', { name: 'signature drinks' })).toHaveAttribute(
      'href',
      '/order/vellani-clybourn/menu/signature-drinks',
    );
    await addButton(page).click();
    await expectToSettle(page, '/order/vellani-clybourn/menu');
    await expect(bagLink(page)).toHaveAccessibleName(/^1 /);
  });
});
