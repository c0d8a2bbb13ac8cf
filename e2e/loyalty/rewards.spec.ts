/*
 * Checks the rewards page and the dialogs it opens, on a phone-sized screen, on the web and in the
 * phone app. The tests sign in a guest whose wallet suits the case, open the page and follow a
 * reward to the counter, a menu or the restaurants. Dialog locators are looked up afresh at each
 * use, so the same one serves to check that a dialog is open, shows another reward or has gone.
 * Focus is checked along the way, because much of this is done by keyboard.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { button } from '../support/controls.ts';
import { signIn } from '../support/guest.ts';

async function openRewards(page: Page, guest?: string) {
  // Without a name the default guest of signIn is used, who is greeted as Ann below.
  await signIn(page, guest);
  await page.goto('/rewards');
  await expectToSettle(page, '/rewards');
}

async function openDetails(page: Page, reward: string) {
  await button(page, `View Details, ${reward}`).click();
  const dialog = page.getByRole('dialog', { name: 'Reward Details' });
  // Waits for the focus as well as the dialog; a key pressed before that would go to the page
  // behind.
  await expect(dialog).toBeFocused();
  return dialog;
}

test.describe('on a phone', () => {
  test.use({ viewport: phoneApp.viewport });

  test('a member sees points and deals, and takes one to the counter', async ({ page }) => {
    await openRewards(page);
    await expect(page.getByRole('heading', { name: 'Cheers, Ann!' })).toBeVisible();
    await expect(page.getByText('1,000 points until your next $2 Reward!')).toBeVisible();
    await expectAccessible(page);

    const dialog = await openDetails(page, '$3 Off Any Bowl');
    await expect(dialog).toContainText(/Expires \d\d\/\d\d\/\d{4}/);
    await expect(dialog).toContainText('Three dollars off a bowl of your choice.');
    await expectAccessible(page);
    await button(page, 'Redeem In-Store').click();
    await expect(page).toHaveURL(/\/account\/scan-to-pay\?selectedRewardId=\d+$/);
    await expect(dialog).toHaveCount(0);
  });

  test('details fit the kind of reward, and close by the keyboard', async ({ page }) => {
    await openRewards(page, 'priya');
    const dialog = await openDetails(page, '$5 Off Your Order');
    await expect(dialog.getByRole('heading')).toHaveText(['$5 Reward']);
    await expect(dialog.locator('img')).toHaveCount(0);
    // The first button has no text of its own. Comparing the whole list also rules out further
    // buttons.
    await expect(dialog.getByRole('button')).toHaveText(['', 'Start Your Order']);
    await page.keyboard.press('Escape');
    await expect(button(page, 'View Details, $5 Off Your Order')).toBeFocused();

    // The returned locator is not needed: the one from above finds whichever details dialog is
    // open.
    await openDetails(page, 'Free Fries with Your Next Online Order');
    await expect(dialog).toContainText('Apply them in your bag.');
    // Only the textless button is left, as this reward is applied in the bag and offers no order
    // to start.
    await expect(dialog.getByRole('button')).toHaveCount(1);
  });

  test('the explainer keeps the keyboard on the slide that shows', async ({ page }) => {
    await openRewards(page);
    await button(page, 'How Do Orbello Work?').press('Enter');
    const dialog = page.getByRole('dialog', { name: 'How Do Orbello Work' });
    await expect(dialog).toBeFocused();
    await expect(dialog.getByRole('link', { name: 'QR Code' })).toHaveAttribute(
      'href',
      '/account/scan-to-pay',
    );
    await expectAccessible(page);

    await button(page, 'Go to slide 4').press('Enter');
    // Slides out of view are inert, so exactly one heading may match. Without that, Tab could
    // reach links that nobody sees.
    await expect(dialog.locator('swiper-slide:not([inert]) h3')).toHaveText(['Using Rewards & Offers']);
    // Going back from the button must lead to the last link of the slide on show, not to one on a
    // hidden slide.
    await button(page, 'Previous').press('Shift+Tab');
    await expect(dialog.getByRole('link', { name: 'Cart' })).toBeFocused();
    await page.keyboard.press('Enter');
    await expectToSettle(page, '/order');
    await expect(dialog).toHaveCount(0);
  });
});

test.describe('on the web', () => {
  test('a deal leads to the chosen restaurant’s menu, and a step back closes its details', async ({
    page,
  }) => {
    const menu = '/location/vellani-lakeview/menu';
    await signIn(page);
    // Opening the menu first makes this the chosen restaurant, to which the deal should lead back.
    await page.goto(menu);
    await expectToSettle(page, menu);
    await goTo(page, '/rewards');
    const dialog = await openDetails(page, 'Free Soft Serve');
    await expect(dialog.getByRole('button')).toHaveText(['', 'Start Your Order']);
    await dialog.getByRole('button', { name: 'Start Your Order' }).click();
    await expectToSettle(page, menu);
    // Until the dialog begins to close, it would take the step back.
    await expect(page.locator('ion-modal')).toHaveCount(0);

    await page.goBack();
    await openDetails(page, 'Free Soft Serve');
    // The app holds this step back, so there is no navigation to wait for.
    page.goBack().catch(() => {});
    await expect(dialog).toHaveCount(0);
    await expect(page).toHaveURL('/rewards');
  });

  test('an empty wallet leads to the restaurants', async ({ page }) => {
    await openRewards(page, 'jo');
    await expect(page.getByRole('heading', { name: 'No Rewards' })).toBeVisible();
    await expectAccessible(page);
    // No restaurant was chosen in this test, so the link goes to the list and not to a menu.
    await shownPage(page).getByRole('link', { name: 'Start Your Order' }).click();
    await expectToSettle(page, '/location');
  });
});

test.describe('the phone app', () => {
  test.use(phoneApp);

  test('claims the points of a receipt, and says why when it can’t', async ({ page }) => {
    await signIn(page);
    await page.goto('/');
    await expectToSettle(page, '/home/onboarding');
    await goTo(page, '/rewards');
    // Collects what is sent to the backend, so that the test can tell a press that was ignored
    // from one that made a claim.
    const claims: unknown[] = [];
    page.on(
      'request',
      (request) => request.url().endsWith('/barcode') && claims.push(request.postDataJSON()),
    );

    await button(page, 'Menu').click();
    await button(page, 'Earn Points On Past Order').click();
    const dialog = page.getByRole('dialog', { name: 'Earn Points on Past Order' });
    const field = dialog.getByLabel('Enter barcode digits');
    await button(page, 'Submit').click();
    await field.fill('12');
    await field.press('Enter');
    await expect(dialog.getByRole('alert')).toHaveText('Please enter the 13 digits of your receipt.');
    // Two submissions but one claim: the empty field sends nothing, while "12" is sent and
    // answered with the message about 13 digits.
    expect(claims).toEqual([{ bar_code: '12' }]);
    await expectAccessible(page);

    // The last four digits are the receipt's cents.
    await field.fill(`${String(Date.now()).slice(-9)}0725`);
    // Only the next claim fails. The field keeps its code for the attempt after it: nine digits
    // from the clock, new with each run, and 0725 make the 13.
    await page.route('**/barcode', (route) => route.abort(), { times: 1 });
    await button(page, 'Submit').click();
    await expect(dialog.getByRole('alert')).toHaveText('Sorry, something went wrong. Please try again.');

    // The aborted claim was noted too, since requests are recorded when they are sent.
    claims.length = 0;
    // A third press comes while the dialog slides away.
    await button(page, 'Submit').evaluate((submit: HTMLElement) =>
      submit.closest('ion-modal')!.addEventListener('ionModalWillDismiss', () => submit.click()),
    );
    await button(page, 'Submit').dblclick();
    // The cents 0725 stand for $7.25 and bring 725 points.
    await expect(page.getByText('You earned 725 points.')).toBeVisible();
    // Counts at once and does not retry, so the dialog must already be gone when the message
    // shows.
    expect(await dialog.count()).toBe(0);
    // The double click and the press during closing make three, and the receipt may be claimed
    // just once.
    expect(claims).toHaveLength(1);
  });
});
