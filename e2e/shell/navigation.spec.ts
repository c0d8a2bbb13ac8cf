/*
 * Tests what surrounds the pages: the drawer, the questions and alerts over it, the header, and
 * the way back through them. The drawer and the sign-out question form a stack, in which Escape or
 * a step back removes the top layer and leaves the one below. Focus is followed key by key, so in
 * the first test each press depends on where the one before left it. The remaining tests cover
 * signing out offline, markup in a server's message and the accessibility of several pages on the
 * web and in the phone app.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { bagLink, fillBag } from '../support/bag.ts';
import { button } from '../support/controls.ts';
import { signIn } from '../support/guest.ts';
import { inLakeview } from '../support/restaurants.ts';

test.use(inLakeview);

const drawer = (page: Page) => page.getByRole('dialog', { name: 'Flyout with navigation options' });
const question = (page: Page) => page.getByRole('alertdialog', { name: 'Confirm' });

test('the drawer and a question over it take the focus, keep it and pass it on', async ({ page }) => {
  await signIn(page);
  await page.goto('/home/guest');
  await expect(button(page, 'Hi, Ann!')).toBeVisible();
  const { keyboard } = page;

  await keyboard.press('Tab');
  await expect(button(page, 'Skip to Main Content')).toBeFocused();
  // This Tab moves on to the Menu button, which Enter then presses to open the drawer.
  await keyboard.press('Tab');
  await keyboard.press('Enter');
  await expect(button(page, 'Close dialog')).toBeFocused();
  await expectAccessible(page);
  // The close button is the first stop in the drawer and the Youtube link the last. Going back
  // from the first must wrap to the last, and forward again to the first, without reaching the
  // page behind.
  await keyboard.press('Shift+Tab');
  await expect(drawer(page).getByRole('link', { name: 'Youtube' })).toBeFocused();
  await keyboard.press('Tab');
  await expect(button(page, 'Close dialog')).toBeFocused();

  await button(page, 'Log Out').press('Enter');
  await expect(question(page)).toBeFocused();
  await expectAccessible(page);
  // The question keeps the focus in the same way, between Close and No, although the drawer is
  // still open below it.
  await keyboard.press('Shift+Tab');
  await expect(button(page, 'No')).toBeFocused();
  await keyboard.press('Tab');
  await expect(button(page, 'Close')).toBeFocused();
  // Removes the question alone and returns the focus to the button that raised it. The next Escape
  // does the same for the drawer and the Menu button.
  await keyboard.press('Escape');
  await expect(question(page)).toHaveCount(0);
  await expect(button(page, 'Log Out')).toBeFocused();

  await keyboard.press('Escape');
  await expect(drawer(page)).toHaveCount(0);
  await expect(button(page, 'Menu')).toBeFocused();

  // Works without a click because the focus is back on the Menu button. Following a link then
  // takes the focus to the new page's main heading instead of returning it there.
  await keyboard.press('Enter');
  await drawer(page).getByRole('link', { name: 'Rewards and Offers' }).press('Enter');
  await expectToSettle(page, '/rewards');
  await expect(shownPage(page).getByRole('heading', { level: 1 })).toBeFocused();
});

test('signing out needs no connection, and takes what the card vault left along', async ({
  page,
  context,
}) => {
  await signIn(page);
  await page.goto('/home/guest');
  await button(page, 'Hi, Ann!').click();
  // Plants an entry under the card vault's key, so that its removal can be seen after signing out.
  await page.evaluate(() => localStorage.setItem('ccIframe', 'a card'));
  // Cut off before the sign-out begins, so that it can't depend on an answer from the server.
  await context.setOffline(true);
  await button(page, 'Log Out').click();
  // The second click may meet a question that is already closing, and signing out has to cope with
  // that.
  await button(page, 'Yes').dblclick();

  await expect(page.locator('#navbar').getByRole('button', { name: 'Log In' })).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('ccIframe'))).toBeNull();
  await context.setOffline(false);
  // Loading again with a connection shows that the guest stays signed out and that the state
  // wasn't just on screen.
  await page.reload();
  await expect(page.locator('#navbar').getByRole('button', { name: 'Log In' })).toBeVisible();
});

test('a step back first closes what lies over the page, one after the other', async ({ page }) => {
  await signIn(page);
  // Puts an entry in the history before `/order`, which gives the third step back somewhere to go.
  await page.goto('/nowhere');
  await page.getByRole('link', { name: 'Order', exact: true }).click();
  await expectToSettle(page, '/order');
  await button(page, 'Hi, Ann!').click();
  await button(page, 'Log Out').click();
  await expect(question(page)).toBeFocused();

  // Its promise waits for another page.
  const stepBack = () => void page.goBack().catch(() => {});
  // The first two steps each close a layer and leave the address at `/order`; the third leaves the
  // page. Each result is awaited before the next step, so that two steps can't fall together.
  stepBack();
  await expect(question(page)).toHaveCount(0);
  await expect(drawer(page)).toBeVisible();
  stepBack();
  await expect(drawer(page)).toHaveCount(0);
  await expectToSettle(page, '/order');
  stepBack();
  await expectToSettle(page, '/nowhere');
});

test('the header shows how much is in the bag', async ({ page }) => {
  await page.goto('/nowhere');
  await expect(bagLink(page)).toHaveAccessibleName('0 items in the bag, Navigate to bag');
  await expect(page.getByRole('link', { name: 'Order Now' })).toBeVisible();

  await page.evaluate(() => localStorage.clear());
  // The same item twice has to count as 2, so the header counts pieces rather than different
  // items.
  await fillBag(page, 'Apple Juice Box', 'Apple Juice Box');
  await page.reload();
  await expect(bagLink(page)).toHaveText('2');
  await expect(page.getByRole('link', { name: 'Order Now' })).toHaveCount(0);
});

test('an alert runs nothing that a text brings, and keeps its links', async ({ page }) => {
  // Harmless markup stands beside four attempts to run script: two event handlers, a `javascript:`
  // link and a frame. Any that ran would set `hit` on the page's window.
  const message = `<b>Sorry</b>, <a href="tel:+13125550100">call us</a> or <a href="/location">look around</a>.
    <img src="x" onerror="hit = true"><svg onload="hit = true"></svg><a href="javascript:hit = true">Go</a>
    <iframe srcdoc="<script>parent.hit = true</script>"></iframe>`;
  await page.route('**/baskets/create*', (route) => route.fulfill({ status: 400, json: { message } }));
  await page.goto('/order/search/60657');
  await button(page, 'Start Order').first().click();

  const alert = page.getByRole('alertdialog');
  await expect(alert.locator('b')).toHaveText('Sorry');
  await expect(alert.getByRole('link', { name: 'call us' })).toHaveAttribute('href', 'tel:+13125550100');
  await alert.getByRole('link', { name: 'Go' }).click();
  // Asks whether the name exists at all, after the link has been clicked and the other attempts
  // have had their chance.
  expect(await page.evaluate(() => 'hit' in window)).toBe(false);

  await alert.getByRole('link', { name: 'look around' }).click();
  await expectToSettle(page, '/location');
  await expect(alert).toHaveCount(0);
});

for (const address of ['/', '/location', '/order/search/60657', '/home/guest', '/nowhere']) {
  test(`the web site's page at ${address} is open to all`, async ({ page }) => {
    await page.goto(address);
    await expectToSettle(page, address);
    await expectAccessible(page);
  });
}

test.describe('the phone app', () => {
  test.use(phoneApp);

  test('is open to all, and closes its drawer before it goes back', async ({ page, context }) => {
    await page.goto('/');
    await expectToSettle(page, '/home/onboarding');
    // The loop ends on `/nowhere`, which is the address the back button must leave unchanged
    // further down.
    for (const address of ['/order', '/order/mode', '/nowhere']) {
      await test.step(address, async () => {
        await goTo(page, address);
        await expectToSettle(page, address);
        await expectAccessible(page);
      });
    }
    await button(page, 'Menu').click();
    await expect(drawer(page)).toContainText('App v');
    await expectAccessible(page);
    await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
    await expect(drawer(page)).toHaveCount(0);
    await expect(page).toHaveURL('/nowhere');

    // Losing the connection has to raise the alert by itself, without any action by the guest.
    await context.setOffline(true);
    const alert = page.getByRole('alertdialog', { name: 'Error' });
    await expect(alert).toContainText('No Internet Connection');
    await expectAccessible(page);
  });
});
