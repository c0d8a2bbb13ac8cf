import { type Request, expect, test } from '../support/test.ts';
import { card, inLakeview } from '../support/restaurants.ts';

test.use({ ...inLakeview, viewport: { width: 390, height: 844 } });

test('the first page, with its restaurants, comes in less than 312 KB', async ({ page }) => {
  const requests: Request[] = [];
  page.on('requestfinished', (request) => requests.push(request));
  await page.goto('/');
  await expect(card(page, 'Vellani Lakeview')).toBeVisible();
  await page.waitForLoadState('networkidle');

  // On a busy machine this test can last until tracking loads, four seconds after the first view.
  const startOf = (request: Request) => request.timing().startTime;
  const firstPage = requests.filter((request) => startOf(request) - startOf(requests[0]) < 4000);
  const weigh = async (request: Request) => ({
    bytes: (await request.sizes()).responseBodySize,
    url: request.url(),
  });
  const answers = (await Promise.all(firstPage.map(weigh))).sort((a, b) => b.bytes - a.bytes);
  // Each file counts once. The sprite is asked for twice, and Playwright gives an answer from the cache a negative size.
  const files = answers.filter(({ url }, index) => index === answers.findIndex((each) => each.url === url));
  const heaviest = files.slice(0, 9).map(({ bytes, url }) => `\n${bytes} ${url}`);
  expect(
    files.reduce((sum, { bytes }) => sum + bytes, 0),
    `The heaviest files:${heaviest.join('')}`,
  ).toBeLessThan(312_000);
});
