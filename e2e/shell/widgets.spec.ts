/*
 * Works the developer page's carousel, quantity buttons and switch with the Enter key, then checks
 * that no script error occurred and that axe finds nothing beyond minor issues.
 */
import { expect, test } from '../support/test.ts';
import { findViolations } from '../support/accessible.ts';

test('the widgets of the developer page answer the keyboard, also where they come to an end', async ({
  page,
}) => {
  const errors: Error[] = [];
  page.on('pageerror', (error) => errors.push(error));
  await page.goto('/dev');

  const next = page.getByRole('button', { name: 'Next' });
  await expect(next).toBeEnabled();
  await next.focus();
  // "Slide 3" stands twice on purpose: the third press comes at the end, where the carousel must
  // stay put and the button keep its focus.
  for (const slide of ['Slide 2', 'Slide 3', 'Slide 3']) {
    await page.keyboard.press('Enter');
    await expect(page.getByText(slide)).toBeInViewport({ ratio: 1 });
  }
  await expect(next).toBeFocused();

  const fewer = page.getByRole('button', { name: 'Decrease Quantity' }).first();
  await fewer.press('Enter');
  await expect(page.getByLabel('Quantity Total: 0')).toBeVisible();
  await expect(fewer).toBeDisabled();

  await page.getByRole('switch').press('Enter');
  await expect(page.getByRole('checkbox', { name: 'Label', exact: true })).toBeChecked();

  // The listener was added before `goto`, so errors during loading count too.
  expect(errors).toEqual([]);
  const violations = await findViolations(page);
  expect(violations.filter(({ impact }) => impact !== 'minor')).toEqual([]);
});
