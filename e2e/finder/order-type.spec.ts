/*
 * Takes a filled bag through the dialog that settles how and when the order is collected, as far
 * as the checkout page or the delivery finder. The helpers look for buttons inside that dialog,
 * apart from the Checkout button on the page behind it. Where the choice must be stored, the test
 * keeps the id that filling the bag returned and reads the basket back from the backend. The last
 * test does the same in the phone app, where wheels take the place of select fields.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { expectToSettle, goTo, phoneApp, shownPage } from '../support/app.ts';
import { fillBag, fillBagAt } from '../support/bag.ts';
import { ask } from '../support/earlier-visit.ts';

const wickerPark = 2105;
const overloaded = 2311;

const dialog = (page: Page) => page.getByRole('dialog', { name: 'Confirm Order Type' });
/**
 * Looks only inside the dialog, so a button of the same name on the page behind it cannot be
 * pressed by mistake.
 */
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name });
const checkout = (page: Page) => shownPage(page).getByRole('button', { name: 'Checkout' });

test.describe('from another time zone', () => {
  test.use({ timezoneId: 'Asia/Tokyo' });

  test('orders curbside for later within the curbside hours, on the clock of the restaurant', async ({
    page,
  }) => {
    const id = await fillBagAt(page, wickerPark, 'Apple Juice Box');
    await page.goto('/order/my-bag');
    await checkout(page).click();
    await dialog(page).getByRole('radio', { name: 'Curbside' }).check();
    await expectAccessible(page);
    // Two quick presses may lead on by one step only; day and time still have to be chosen after
    // it.
    await button(page, 'Continue with curbside').dblclick();

    // Outside the curbside hours Later is chosen already.
    const asap = dialog(page).getByRole('radio', { name: 'ASAP' });
    if (await asap.isChecked()) await asap.click();
    // Chosen by index, since the dates on offer change with the day of the run.
    await dialog(page).getByLabel('Select a day').selectOption({ index: 1 });
    await expect(button(page, 'Confirm pickup time')).toBeDisabled();
    const time = dialog(page).getByLabel('Select a time');
    // Checks the first and last time on offer and leaves those between open; the s flag lets the
    // dot cross line breaks. Times shifted to the browser's zone would not fit.
    await expect(time).toHaveText(/^Select a time\s*11:15 AM.*7:45 PM$/s);
    await time.selectOption('12:45 PM');
    await expectAccessible(page);
    await button(page, 'Confirm pickup time').click();

    // Saving the empty form must send the guest to the first field that is required, and say what
    // is missing.
    await button(page, 'Save').click();
    const make = dialog(page).getByLabel('Vehicle Make & Model');
    await expect(make).toBeFocused();
    await expect(make).toHaveAccessibleDescription('Vehicle Make & Model is required');
    await expectAccessible(page);
    await make.fill('Fiat 500');
    await dialog(page).getByLabel('Vehicle Color').fill('Red');
    await page.keyboard.press('Enter');

    await expect(page).toHaveURL('/order/checkout');
    // The basket keeps a 24-hour time without a zone, so 12:45 PM ends in 12:45 whatever the date.
    // The vehicle fields come in a fixed order, and the third stays an empty value because nothing
    // was entered for it.
    expect(await ask(page, `/baskets/${id}`)).toMatchObject({
      deliverymode: 'curbside',
      timewanted: expect.stringMatching(/ 12:45$/),
      customfields: [{ value: 'Fiat 500' }, { value: 'Red' }, { value: '' }],
    });
  });
});

test('offers only later times once a restaurant has too many orders', async ({ page }) => {
  await fillBagAt(page, overloaded, 'Apple Juice Box');
  await page.goto('/order/my-bag');
  await checkout(page).click();
  await button(page, 'Continue with pickup').click();
  // Nothing was picked before this press. The restaurant's refusal comes only now, as an alert,
  // and the dialog has to be opened again from the bag.
  await button(page, 'Confirm pickup time').click();
  await expect(page.getByRole('alertdialog')).toContainText('very busy');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Okay' }).click();

  await checkout(page).click();
  await button(page, 'Continue with pickup').click();
  await expect(dialog(page).getByRole('radio', { name: 'ASAP' })).toBeDisabled();
  // Confirming without a pick leads on, so a later time must already be set when ASAP is disabled.
  await button(page, 'Confirm pickup time').click();
  await expect(page).toHaveURL('/order/checkout');
});

test('asks before it leads to the delivery finder', async ({ page }) => {
  await fillBag(page, 'Apple Juice Box');
  await page.goto('/order/my-bag');
  await checkout(page).click();
  await button(page, 'Switch To Delivery').click();
  await page.getByRole('button', { name: 'Yes, continue anyway' }).click();
  await expect(page).toHaveURL('/order/actions/delivery');
  await expect(dialog(page)).toHaveCount(0);
});

test.describe('in the phone app', () => {
  test.use(phoneApp);

  test('picks day and time on wheels, also by keyboard', async ({ page }) => {
    const id = await fillBag(page, 'Apple Juice Box');
    await page.goto('/');
    // The app first goes to its onboarding page, so the bag can be opened only after that has
    // settled.
    await expectToSettle(page, '/home/onboarding');
    await goTo(page, '/order/my-bag');
    await shownPage(page).getByRole('button', { name: 'ASAP' }).click();
    await dialog(page).getByRole('radio', { name: 'Later' }).press('Space');

    for (const name of ['Select a day', 'Select a time']) {
      await button(page, name).press('Enter');
      const wheel = page.getByRole('dialog', { name });
      await expect(wheel).toBeFocused();
      const column = wheel.getByRole('slider');
      // Read before the arrow key is pressed: one step down from the first option must land on the
      // second. This relies on the wheel opening at its first option.
      const second = await wheel.locator('ion-picker-column-option').nth(1).innerText();
      await column.press('ArrowDown');
      await expect(column).toHaveAttribute('aria-valuetext', second);
      await wheel.getByRole('button', { name: 'Done' }).press('Enter');
      // Closing the wheel gives the focus back to the button that opened it, so the loop can go on
      // by keyboard.
      await expect(button(page, name)).toBeFocused();
    }
    await expect(button(page, 'Select a time')).toContainText('12:30 AM');
    await button(page, 'Confirm pickup time').click();

    await expect(dialog(page)).toHaveCount(0);
    // The button showed 12:30 AM, which the basket holds as 00:30.
    expect((await ask(page, `/baskets/${id}`)).timewanted).toMatch(/ 00:30$/);
  });
});
