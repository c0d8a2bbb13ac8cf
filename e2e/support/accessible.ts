import { AxeBuilder } from '@axe-core/playwright';
import { type Page, expect } from '@playwright/test';

/** What axe finds on the screen once it is at rest. */
export async function findViolations(page: Page) {
  // What is still fading in is too pale to read.
  await page.waitForFunction(() =>
    document
      .getAnimations()
      .every(
        ({ playState, effect }) =>
          playState !== 'running' || effect?.getComputedTiming().endTime === Infinity,
      ),
  );
  return (await new AxeBuilder({ page }).analyze()).violations;
}

/** Nothing on the screen, as it is now, keeps a guest out. */
export async function expectAccessible(page: Page) {
  const violations = await findViolations(page);
  const grave = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  expect(grave.map(({ id, nodes }) => [id, nodes[0].html])).toEqual([]);
}
