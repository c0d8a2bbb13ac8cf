/*
 * Holds back the app's main script while it measures the heading of the splash, then lets the app
 * start and expects the same words in the same boxes, at four widths.
 */
import { shownPage } from '../support/app.ts';
import { expect, test } from '../support/test.ts';

for (const width of [360, 390, 1024, 1920]) {
  test(`at ${width} pixels, the finder's heading stands there before the app does, and stays`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height: 800 });
    let startApp = () => {};
    const isHeld = new Promise<void>((resolve) => (startApp = resolve));
    await page.route('**/main-*.js', async (route) => {
      await isHeld;
      await route.continue();
    });
    // The load event would wait for the held script, so this waits for no more than the first
    // response.
    await page.goto('/', { waitUntil: 'commit' });
    const early = page.locator('#splash').getByText('Vellani');
    await expect(early).toBeVisible();
    // A font arriving later could change the boxes.
    await page.evaluate(() => document.fonts.ready);
    const lines = page.locator('#splash .head p');
    const places = await Promise.all((await lines.all()).map((line) => line.boundingBox()));
    const words = await lines.allInnerTexts();

    startApp();
    const heading = shownPage(page).locator('.head').locator('p, h1');
    await expect(heading).toHaveText(words);
    expect(await Promise.all((await heading.all()).map((line) => line.boundingBox()))).toEqual(places);
  });
}
