/*
 * Drives the option forms of menu products in a real browser and checks both what the page shows
 * and what the backend stores. A test opens a product address, makes its choices by key or click,
 * and, where the saved line matters, hands over to `send`, which submits the form and returns the
 * first line of the bag. The returned id leads back to the same product in edit mode, so a second
 * visit can change the line. The last block repeats this at phone width, where options sit in
 * dialogs or an accordion. Tests share nothing but constants and locator helpers.
 */
import { type Page, expect, test } from '../support/test.ts';
import { expectAccessible } from '../support/accessible.ts';
import { phoneApp } from '../support/app.ts';

const menu = '/location/vellani-clybourn/menu';

/**
 * Looks for both roles, because a group may render its options as checkboxes or as radios. The
 * name matches as a substring, so 'Small' also finds 'Small $4.95 | 110 Cal'.
 */
const box = (page: Page, name: string) =>
  page.getByRole('checkbox', { name }).or(page.getByRole('radio', { name }));
const button = (page: Page, name: string) => page.getByRole('button', { name });
const summary = (page: Page) => page.locator('#summaryText');

interface Line {
  id: number;
  choices: { name: string; quantity: number }[];
}

/** Sends the form, and gives the bag's first line as the backend holds it then. */
async function send(page: Page) {
  // Starts listening before the click, since a fast reply could otherwise arrive unseen. It must
  // not be awaited here: nothing has been sent yet, so the wait would run into its timeout.
  const reply = page.waitForResponse(/\/products\/batch/);
  await page.getByRole('button', { name: /Add To Cart|Update Item/ }).click();
  // Takes the first line and ignores the rest, so the product under test has to be the first in
  // the bag. An empty bag makes the destructuring throw.
  const [{ id, choices }]: Line[] = (await (await reply).json()).basket.products;
  // An add ends on the menu and an update ends in the bag. Waiting for either keeps a following
  // `goto` from cutting into the page's own navigation.
  await expect(page).toHaveURL(/(menu|my-bag)$/);
  // A quantity above 1 becomes a prefix, as in '2 Avocado (Half)'; a single choice is its bare
  // name.
  return { id, choices: choices.map(({ name, quantity }) => (quantity > 1 ? `${quantity} ${name}` : name)) };
}

test('a drink is made by keyboard: tab, size, straw, and toppings up to their limit', async ({ page }) => {
  await page.goto(`${menu}/signature-drinks/strawberry-hibiscus-refresher`);
  await page.getByRole('tab', { name: 'With Ice' }).focus();
  // Keys go to whatever has the focus at that moment, so they are sent strictly one after another.
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  // The arrow moves to the next tab and Enter opens it. The check that follows waits for the new
  // panel, or the next Tab could leave from the old one.
  await press('ArrowRight', 'Enter');
  await expect(box(page, 'Small')).toHaveAccessibleName('Small $4.95 | 110 Cal');
  await press('Tab', 'Enter');
  await expect(summary(page)).toContainText('Small');
  // Counts focus stops: one more focusable control on the way would shift the later keys onto
  // other elements.
  await press('Tab', 'Tab', 'Tab', 'Space', 'Tab', 'Enter');
  await expect(box(page, 'Blueberry Pearls')).toBeVisible();
  // Three toppings fill the group, so the fourth, Sweet Red Beans, must be disabled rather than
  // merely unchecked.
  await press('Tab', 'Space', 'Tab', 'Space', 'Tab', 'Space');
  await expect(box(page, 'Sweet Red Beans')).toBeDisabled();
  await expectAccessible(page);

  expect((await send(page)).choices).toEqual([
    'Refresher Without Ice',
    'Small',
    'Foam Cup',
    'No Straw',
    'Blueberry Pearls',
    'Coconut Jelly',
    'Caramel Pudding',
  ]);
});

test('a side is taken whole, then as half and half', async ({ page }) => {
  await page.goto(`${menu}/burgers/garden-burger`);
  await box(page, 'Sea Salt Fries').check();
  // One side alone fills both halves, hence quantity 2. Adding the salad takes one half away:
  // fries drop from 2 to 1, and 1 + 1 uses up the group, which disables a third side.
  await expect(summary(page)).toHaveText('2 x Sea Salt Fries.');
  await box(page, 'Garden Salad').check();
  await expect(page.getByRole('group', { name: 'Sea Salt Fries' }).getByRole('status')).toHaveText('1');
  await expect(box(page, 'Pickled Cucumber')).toBeDisabled();
  expect((await send(page)).choices).toEqual(['Sea Salt Fries', 'Garden Salad']);
});

test('rows open their dialog by keyboard, and the line is changed through it later', async ({ page }) => {
  const duo = `${menu}/sandwiches-melts/soup-sandwich-duo`;
  const dialog = page.getByRole('dialog');
  await page.goto(duo);
  await box(page, 'Turkey Club').press('Space');
  await expect(dialog).toBeFocused();
  await box(page, 'Baguette').press('Space');
  // Escape drops the whole row together with the Baguette picked inside, and gives the focus back
  // to the row that opened the dialog.
  await page.keyboard.press('Escape');
  await expect(box(page, 'Turkey Club')).toBeFocused();
  await expect(box(page, 'Turkey Club')).not.toBeChecked();

  await box(page, 'Three-Cheese Melt').press('Space');
  await expect(button(page, 'Continue')).toBeDisabled();
  // Onions alone don't complete the dialog; the bread does. The later click on 'Continue' waits
  // for the button to be enabled, so it would time out if the bread weren't enough.
  await box(page, 'Slow Onions').check();
  await expect(button(page, 'Continue')).toBeDisabled();
  await box(page, 'Baguette').check();
  await button(page, 'Continue').click();
  const { id } = await send(page);

  // The product address followed by a line id opens that line for editing. The dialog then has to
  // show the stored Baguette before it is swapped.
  await page.goto(`${duo}/${id}`);
  await box(page, 'Three-Cheese Melt').press('Space');
  await expect(box(page, 'Baguette')).toBeChecked();
  await box(page, 'Country Loaf').check();
  await button(page, 'Continue').click();
  await button(page, 'click to expand').click();
  await box(page, 'Lemonade').click();
  await box(page, 'Mango').check();
  // The label carries the price of what was picked. The plain name 'Continue' would match this
  // button too, so the full text is what checks the amount.
  await button(page, 'Continue - $0.50').click();
  await button(page, 'click to collapse').click();
  await expect(page.getByRole('group', { name: 'Add a Drink' })).toContainText('Lemonade (16 oz), Mango');
  // The same id proves that the line was changed in place and not added again. Country Loaf has
  // taken the place of Baguette, while the untouched onions stay.
  expect(await send(page)).toEqual({
    id,
    choices: ['Three-Cheese Melt', 'Country Loaf', 'Slow Onions', 'Lemonade (16 oz)', 'Mango'],
  });
});

test.describe('on a phone', () => {
  test.use({ viewport: phoneApp.viewport });

  test("a group's dialog changes the product only when it is confirmed", async ({ page }) => {
    await page.goto(`${menu}/bowls/miso-noodle-bowl`);
    const dialog = page.getByRole('dialog', { name: 'Extra Toppings' });
    await button(page, 'Select up to 3').click();
    await box(page, 'Soft Egg').check();
    await button(page, 'Close dialog').click();
    await expect(dialog).toBeHidden();

    await button(page, 'Select up to 3').click();
    // Closing without confirming has thrown the Soft Egg away, so the count starts from 0 again.
    await expect(dialog).toContainText('0 of 3 Selected');
    await box(page, 'Avocado').check();
    await dialog.getByRole('button', { name: 'Increase Quantity' }).click();
    // Warm Side has options of its own and leads to a second slide within the same dialog. The
    // focus must go along, so that Tab reaches the new slide's first option and not one of the
    // slide left behind.
    await box(page, 'Warm Side').click();
    await expect(dialog.locator('swiper-slide > div').last()).toBeFocused();
    await page.keyboard.press('Tab');
    await expect(box(page, 'Cup of Soup')).toBeFocused();
    // Going back without a choice leaves Warm Side unchecked, as its own group is still
    // incomplete.
    await button(page, 'Back').click();
    await expect(box(page, 'Warm Side')).not.toBeChecked();

    await box(page, 'Warm Side').click();
    await expect(dialog.getByRole('heading')).toHaveText('Warm Side');
    await expect(dialog).toContainText('0 of 1 Selected');
    await expect(button(page, 'Continue')).toBeDisabled();
    await box(page, 'Small Fries').check();
    await expectAccessible(page);
    await button(page, 'Continue').click();
    await expect(box(page, 'Small Fries')).toHaveCount(0);
    // Quantities count towards the limit: 2 x Avocado and 1 x Warm Side make 3 of 3, which leaves
    // no room for the egg.
    await expect(box(page, 'Soft Egg')).toBeDisabled();
    await button(page, 'Continue - $3.00').click();

    await expect(button(page, 'Select up to 3')).toContainText('2 x Avocado (Half), Warm Side');
    // 'Mild' is picked by none of the steps above, yet it is part of the stored line.
    expect((await send(page)).choices).toEqual([
      'Mild',
      '2 Avocado (Half)',
      'Warm Side (Soup, noodles or fries)',
      'Small Fries',
    ]);
  });

  test('the accordion form keeps its limit, and opens what an edited line has chosen', async ({ page }) => {
    const omelet = `${menu}/all-day-breakfast/build-your-own-omelet`;
    await page.goto(omelet);
    await button(page, 'Options of Fillings').press('Enter');
    // Uses `click`, because `check` fails when a box stays unchecked. Here the fifth filling is
    // meant to be refused: four are taken, and Smoked Bacon finds the group full.
    for (const name of ['Aged Cheddar', 'Charred Broccoli', 'Sweet Pepper', 'Tomato', 'Smoked Bacon'])
      await box(page, name).click();
    await expect(box(page, 'Smoked Bacon')).not.toBeChecked();
    await box(page, 'Tomato').uncheck();
    await page.getByRole('heading', { name: 'Toast' }).click();
    await page.getByRole('heading', { name: 'Spread' }).click();
    await box(page, 'Wildflower Honey').check();
    await expectAccessible(page);
    const { id, choices } = await send(page);
    const fillings = ['Aged Cheddar', 'Charred Broccoli', 'Sweet Pepper'];
    expect(choices).toEqual([...fillings, 'Country Toast', 'Wildflower Honey']);

    await page.goto(`${omelet}/${id}`);
    // Nothing is unfolded first, so this works only if the edit address opens the section that
    // holds the chosen toast.
    await box(page, 'Croissant').check();
    // Spread belongs to the toast that was replaced. Its section disappears, and the honey must be
    // missing from the stored line as well.
    await expect(page.getByRole('heading', { name: 'Spread' })).toHaveCount(0);
    expect((await send(page)).choices).toEqual([...fillings, 'Croissant']);
  });

  test("the sections below a dish's only group follow its choice", async ({ page }) => {
    await page.goto(`${menu}/bowls/build-your-own-noodles`);
    const headings = page.locator('app-custom-pdp-form').getByRole('heading');
    // A click needs exactly one match, so this also proves that the form starts with a single
    // heading.
    await headings.click();
    await box(page, 'Spaghetti').check();
    // The array compares number and order: Spaghetti brings Sauce and On Top, and Rice Noodles
    // replaces both with Dressing.
    await expect(headings).toHaveText(['Noodles', 'Sauce', 'On Top']);
    await box(page, 'Rice Noodles').check();
    await expect(headings).toHaveText(['Noodles', 'Dressing']);
  });
});
