/*
 * Plays two complete visits, a new guest's and a member's, once against the web site and once
 * against the phone app. The helpers at the top do what a visitor does and wait for the next
 * screen, so a journey reads as a list of steps. Listeners for the console, the backend's answers
 * and the till are attached before the app is opened, and what they gather is compared with the
 * screens as the journey goes on. Steps depend on the ones before them and hand values on by
 * returning them. Each journey ends by searching the device for traces and by expecting a quiet
 * console.
 */
import { type Page, type Response, expect, test } from './support/test.ts';
import { expectToSettle, letAppDraw, phoneApp, shownPage } from './support/app.ts';
import { bagLink, confirmOrderType } from './support/bag.ts';
import { testCards } from './support/cards.ts';
import { payByCard, placeOrder, submitAddress, watchTill } from './support/checkout.ts';
import { findTraces, inspectDevice, watchConsole } from './support/device.ts';
import { scan } from './support/register.ts';
import { startOrder } from './support/restaurants.ts';

// Nothing is prepared here and no address is typed: the guests get everywhere by what the screens offer.

const menu = /\/vellani-clybourn\/menu$/;
const bag = '/order/my-bag';

/**
 * The exact name keeps a short one such as "Yes" or "Menu" from matching a longer one. It searches
 * the whole page, not only the shown one, because drawers and dialogs have buttons too.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Goes by a part of the label's text, so "Large" also finds a label that goes on with a price.
 */
const choose = (page: Page, name: string) => shownPage(page).locator('label', { hasText: name }).click();
const tab = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Sections' }).getByRole('link', { name });
/**
 * Tells the builds apart by the address that is open, so it answers correctly only after the first
 * `goto`.
 */
const isPhoneApp = (page: Page) => page.url().startsWith(phoneApp.baseURL);

/** These cost rows stand on the page, with none between them. */
const expectCosts = (page: Page, rows: string[]) =>
  expect(shownPage(page)).toContainText(rows.join(' '), { useInnerText: true });

/**
 * Looks for the entry inside the dialog, since the same words may stand on the page behind it.
 */
async function chooseInDrawer(page: Page, entry: string) {
  await button(page, 'Menu').click();
  await page.getByRole('dialog').getByText(entry, { exact: true }).click();
}

/** From the app's very first start to the menu of a restaurant that never closes. */
async function findRestaurant(page: Page) {
  await page.goto('/');
  // Only the phone app begins with an onboarding; the web site offers the search at once. Both
  // paths meet again at the search field.
  if (isPhoneApp(page)) {
    await expectToSettle(page, '/home/onboarding');
    await button(page, 'Skip Ahead').click();
    await button(page, 'Continue as Guest').click();
    await expectToSettle(page, '/home/guest');
    await tab(page, 'Order').click();
    await expectToSettle(page, '/order');
  }
  // Types key by key, as a guest does, so that the suggestions get their key events.
  await page.getByRole('combobox').pressSequentially('Chicago');
  await page.getByRole('option', { name: 'Chicago' }).first().click();
  await startOrder(page, 'Vellani Clybourn').click();
  await expectToSettle(page, menu);
}

async function openProduct(page: Page, category: string, name: string) {
  await shownPage(page).getByLabel(`Go to menu category ${category}`).click();
  await shownPage(page)
    .getByRole('link', { name: `Order Now ${name}` })
    .click();
  // The caller gives no address for a product, so the heading has to prove that the page has
  // changed before `page.url()` is taken as the place to settle at.
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
  await expectToSettle(page, page.url());
}

/**
 * The price is part of the button's name, so finding the button also checks the sum for the chosen
 * options and quantity: two large teas at $5.65 need "$11.30".
 */
async function addToBag(page: Page, price: string) {
  await button(page, `Add To Cart - ${price}`).click();
  await expectToSettle(page, menu);
}

async function openBag(page: Page) {
  await bagLink(page).click();
  await expectToSettle(page, bag);
}

/** Takes the second entry of a list of days or times, and gives its text. The second day is never today. */
async function pickSecond(page: Page, name: string): Promise<string> {
  if (!isPhoneApp(page)) {
    const list = page.getByRole('combobox', { name });
    // `nth` counts from zero, so this is the second entry among those that can be chosen; disabled
    // ones such as a prompt don't count.
    const label = (await list.locator('option:enabled').nth(1).innerText()).trim();
    await list.selectOption({ label });
    await letAppDraw(page);
    return label;
  }
  await page.getByRole('button', { name }).click();
  const wheel = page.getByRole('dialog', { name });
  await expect(wheel).toBeFocused();
  const entry = wheel.locator('ion-picker-column-option').nth(1);
  const label = await entry.innerText();
  await entry.click();
  // The wheel takes a moment to turn. Pressing Done before the slider names the new entry could
  // confirm the former one.
  await expect(wheel.getByRole('slider')).toHaveAttribute('aria-valuetext', label);
  await button(page, 'Done').click();
  // The next call opens another dialog, so this one has to be gone first.
  await expect(wheel).toHaveCount(0);
  return label;
}

/** Keeps the backend's answers, for `latest` to give the one that came last from an address. */
function watchAnswers(page: Page) {
  // Holds only what arrives after the call, so it must come before the app is opened.
  const answers: Response[] = [];
  page.on('response', (response) => answers.push(response));
  // The `!` hides that nothing may have matched yet: call `latest` once the screen shows that the
  // answer has come. When an address was asked repeatedly, the last answer counts.
  return { latest: (address: RegExp) => answers.filter((answer) => address.test(answer.url())).at(-1)! };
}

// Far from the restaurant's clock.
test.use({ timezoneId: 'Asia/Tokyo', actionTimeout: 20_000 });

// The web site needs no options of its own, because the general configuration already points to
// it; the phone app brings its own address and settings.
for (const [build, options] of Object.entries({ 'web site': {}, 'phone app': phoneApp })) {
  test.describe(`the ${build}`, () => {
    test.use(options);
    // Triples the time limit, here from two minutes to six, as one test walks through the whole
    // app.
    test.slow();

    test('takes a new guest from the search to a paid curbside order for later', async ({ page }) => {
      const complaints = watchConsole(page);
      const { latest } = watchAnswers(page);
      const till = await watchTill(page);
      const lines = ['Large, Regular Ice', 'Sea Salt Fries, Garden Salad'];
      // The two products make 11.30 + 10.75 = 22.05, and with tax and tip 22.05 + 2.26 + 2.00 =
      // 26.31. The same rows are expected in the bag, at the checkout and on the confirmation.
      const costs = ['Subtotal $22.05', 'Tax $2.26', 'Tip $2.00', 'Order Total $26.31'];
      await findRestaurant(page);

      await test.step('customises a drink and a burger', async () => {
        await openProduct(page, 'Signature Drinks', 'Brown Sugar Milk Tea');
        await choose(page, 'Large');
        await button(page, 'Increase Quantity').click();
        await addToBag(page, '$11.30');
        await openProduct(page, 'Burgers', 'Garden Burger');
        await choose(page, 'Sea Salt Fries');
        await choose(page, 'Garden Salad');
        await addToBag(page, '$10.75');
        // Counts pieces, not lines: two teas and one burger are 3 items.
        await expect(bagLink(page)).toHaveAccessibleName(/^3 items/);
      });

      await test.step('tips', async () => {
        await openBag(page);
        await page.getByRole('radio', { name: '$2.00' }).click();
        await expectCosts(page, costs);
      });

      const day = await test.step('schedules the order for the curbside', async () => {
        await button(page, 'Checkout').click();
        await page.getByRole('radio', { name: 'Curbside' }).click();
        await button(page, 'Continue with curbside pickup').click();
        await page.getByRole('radio', { name: 'Later' }).click();
        // Picks month and day out of the label: "Mar 5" gives the whole match as `date` and "5" as
        // `dayOfMonth`. Later steps look for both.
        const [date, dayOfMonth] = /\w+ (\d+)/.exec(await pickSecond(page, 'Select a day'))!;
        // The second day is never today, so its times start at midnight. Half past twelve is also
        // where a mix-up with the browser's distant time zone would show, as it would move the
        // hour or even the day.
        expect(await pickSecond(page, 'Select a time')).toBe('12:30 AM');
        await button(page, 'Confirm pickup time').click();
        await page.getByLabel('Vehicle Make & Model').fill('Fiat 500');
        await page.getByLabel('Vehicle Color').fill('Red');
        await button(page, 'Save').click();
        await expectToSettle(page, '/order/checkout');
        return { date, dayOfMonth };
      });

      const order = await test.step('pays by card', async () => {
        await expect(shownPage(page)).toContainText(/ordering for\s*Curbside/);
        // The two `\w` stand for the ending in "5th" or "1st", and the space in front keeps day 5
        // from matching "15th".
        await expect(shownPage(page)).toContainText(new RegExp(` ${day.dayOfMonth}\\w\\w at 12:30 AM`));
        await expectCosts(page, costs);
        await payByCard(page);

        // Extra fields may be there, but lists must have the same length: a second submit or a
        // second payment account would fail here.
        expect(till).toMatchObject({
          orders: 1,
          submits: [
            {
              usertype: 'guest',
              emailaddress: 'gil@vellani.example',
              zenmur: {
                paymentAccounts: [{ accountType: 'OneTimeCreditCard', amount: 26.31, tipportion: 2 }],
              },
            },
          ],
        });
        const order = await latest(submitAddress).json();
        // The backend writes the same moment in its own form: day 5 at 12:30 AM has to end in "05
        // 00:30", hence the padding.
        expect(order).toMatchObject({
          vendorname: 'Vellani Clybourn',
          deliverymode: 'curbside',
          readytime: expect.stringMatching(`${day.dayOfMonth.padStart(2, '0')} 00:30$`),
          customfields: [{ value: 'Fiat 500' }, { value: 'Red' }, { value: '' }],
          products: [
            {
              name: 'Brown Sugar Milk Tea',
              quantity: 2,
              choices: [{ name: 'Large' }, { name: 'Regular Ice' }],
            },
            {
              name: 'Garden Burger',
              quantity: 1,
              choices: [{ name: 'Sea Salt Fries' }, { name: 'Garden Salad' }],
            },
          ],
        });
        return order;
      });

      await test.step('reads the confirmation', async () => {
        await expect(page.getByRole('heading', { level: 1 })).toHaveText('Awesome Order!');
        for (const text of [
          `${day.date} at 12:30am`,
          '1732 N Clybourn Ave',
          `Order #${order.oloid}`,
          ...lines,
        ])
          await expect(shownPage(page)).toContainText(text, { useInnerText: true });
        await expectCosts(page, costs);
        await expect(bagLink(page)).toHaveAccessibleName(/^0 items/);
      });

      const cardToken = till.submits[0]['zenmur'].paymentAccounts[0].accountId;
      // The vault's blank page, whose hint names this card, is discarded a moment after its use.
      await expect.poll(() => page.evaluate(() => localStorage.getItem('ccIframe'))).toBeNull();
      // The card number is sought with and without its spaces, since it could have been kept as
      // typed or as sent, and so is the token that stands for it.
      const device = await inspectDevice(page);
      expect(
        findTraces(device, [testCards.approved, testCards.approved.replaceAll(' ', ''), cardToken]),
      ).toEqual([]);
      // Comes last, so that it covers the complaints of the whole journey.
      expect(complaints).toEqual([]);
    });

    test('takes a member from a filled bag through a split payment to the sign-out', async ({ page }) => {
      // A fresh address for each run gives a member whom no other test has signed in, so balance,
      // rewards and orders start out untouched.
      const email = `ann+${crypto.randomUUID()}@vellani.example`;
      const password = 'Welcome1!';
      const field = (name: string) => shownPage(page).getByRole('textbox', { name });
      const complaints = watchConsole(page);
      const { latest } = watchAnswers(page);
      const till = await watchTill(page);
      const fullCosts = ['Subtotal $28.25', 'Tax $2.90', 'Order Total $31.15'];
      // The reward lowers the tax as well: 28.25 - 4.00 + 2.49 = 26.74, where the full bag has
      // 2.90 tax and comes to 31.15.
      const costs = ['Subtotal $28.25', 'Banked Rewards -$4.00', 'Tax $2.49', 'Order Total $26.74'];
      await findRestaurant(page);

      const login = await test.step('fills the bag, and keeps it over the sign-in', async () => {
        await openProduct(page, 'Signature Drinks', 'Brown Sugar Milk Tea');
        await choose(page, 'Large');
        // The quantity starts at one, so four clicks make five teas: 5 × 5.65 = 28.25.
        for (let more = 0; more < 4; more++) await button(page, 'Increase Quantity').click();
        await addToBag(page, '$28.25');
        await openBag(page);
        await chooseInDrawer(page, 'Log In');
        await expectToSettle(page, '/account/login');
        await field('Email').fill(email);
        await field('Password').fill(password);
        if (!isPhoneApp(page)) await page.getByRole('checkbox', { name: 'Remember' }).check();
        await button(page, 'Sign in').click();
        await expectToSettle(page, bag);
        await expectCosts(page, fullCosts);
        // Handed on because the sign-out step searches the device for this answer's token and
        // code.
        return latest(/punchhv2\/login(\?|$)/).json();
      });

      await test.step('takes a reward', async () => {
        await button(page, 'Apply $4 Banked Rewards').click();
        await expectCosts(page, costs);
      });

      const order =
        await test.step('pays with stored value, and the rest with the other saved card', async () => {
          await button(page, 'Checkout').click();
          await confirmOrderType(page);
          await expectToSettle(page, '/order/checkout');
          await expect(field('Email')).toHaveValue(email);
          const payment = page.getByRole('region', { name: 'Payment Method' });
          await payment.getByRole('button', { name: '8210' }).click();
          // The stored value goes first and the card pays what is left: 26.74 - 18.40 = 8.34. The
          // submit below must split the sum in the same way.
          await expect(payment).toContainText('Your balance pays $18.40, your card the remaining $8.34.');
          // Asked for the ids of the saved cards; the one chosen by its last digits, 8210, is the
          // second in the list.
          const { cards } = await latest(/payment_methods/).json();
          await placeOrder(page);

          const paymentAccounts = [
            { accountType: 'SavedCreditCard', accountId: cards[1].uuid, amount: 8.34 },
            { accountType: 'GiftCard', amount: 18.4 },
          ];
          expect(till).toMatchObject({
            orders: 1,
            submits: [{ usertype: 'user', zenmur: { paymentAccounts } }],
          });
          await expect(page.getByRole('heading', { level: 1 })).toHaveText('Awesome Order, Ann!');
          await expectCosts(page, costs);
          return latest(submitAddress).json();
        });

      await test.step('finds the order at home, and orders it again without the reward', async () => {
        await tab(page, 'Home').click();
        await expectToSettle(page, '/home');
        const card = shownPage(page).locator('.order-card', { hasText: `Order #${order.oloid}` });
        await expect(card).toContainText('In Progress');
        await card.getByRole('button', { name: 'Order Again' }).click();
        await expectToSettle(page, bag);
        await expect(shownPage(page)).toContainText('Large, Regular Ice');
        // The order was paid with a reward, but the new bag has the full price again, 31.15
        // instead of 26.74.
        await expectCosts(page, fullCosts);
      });

      const scanCode =
        await test.step('shows a code that pays by card, now that the balance is spent', async () => {
          await tab(page, 'Scan').click();
          await expectToSettle(page, '/account/scan-to-pay');
          await expect(shownPage(page)).toContainText('4417');
          // The picture and the latest token need not change at the same moment, so both are read
          // afresh until they agree or 20 seconds are over.
          await expect(async () => {
            const token = latest(/single_scan_tokens/);
            expect(token.request().postDataJSON()).toMatchObject({ payment_type: 'recurring' });
            expect(await scan(page)).toBe((await token.json()).single_scan_code);
          }).toPass({ timeout: 20_000 });
          return (await scan(page))!;
        });

      await test.step('signs out, and leaves only a remembered address', async () => {
        await chooseInDrawer(page, 'Log Out');
        await button(page, 'Yes').click();
        await expect(bagLink(page)).toHaveAccessibleName(/^0 items/);
        await expectToSettle(page, '/order');
        // The drawer greets the guest until it has slid out.
        await expect(page.getByText('Flyout with navigation options')).toHaveCount(0);

        // What the app itself submitted names the sign-in token and the payment accounts that must
        // not stay behind.
        const [{ authtoken, zenmur }] = till.submits;
        const secrets = [password, authtoken, login.access_token.token, login.user.user_as_qrcode, scanCode];
        const payments = zenmur.paymentAccounts.map(({ accountId }: { accountId: string }) => accountId);
        const profile = [email, 'Ann!', 'Moreno', '555 0110', '5550110', '612 W Wellington', 'Friday lunch'];
        const ordered = [order.oloid, '* 4417', '* 8210', 'Banked Reward'];
        // Has to come before the login page is opened: `inspectDevice` also reads what stands in
        // input fields, and there the web site fills in the remembered address.
        const device = await inspectDevice(page);
        expect(findTraces(device, [...secrets, ...payments, ...profile, ...ordered])).toEqual([]);

        await tab(page, 'Account').click();
        await expectToSettle(page, '/account/login');
        // Only the web site had the "Remember" box to tick, so the phone app must offer an empty
        // field.
        await expect(field('Email')).toHaveValue(isPhoneApp(page) ? '' : email);
        await expect(field('Password')).toHaveValue('');
      });

      expect(complaints).toEqual([]);
    });
  });
}
