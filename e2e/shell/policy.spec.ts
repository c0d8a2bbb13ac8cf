/*
 * Adds an image with an inline error handler and a foreign frame to the checkout page, in each
 * build, and expects both to be refused and reported.
 */
import { builds } from '../support/app.ts';
import { expect, test } from '../support/test.ts';

for (const [build, options] of builds) {
  test.describe(build, () => {
    test.use(options);

    test('an injected handler does not run, and an injected frame stays empty', async ({
      page,
      violations,
    }) => {
      const asked: string[] = [];
      await page.route('https://card-form.example/**', (route) => {
        asked.push(route.request().url());
        return route.fulfill({ body: 'Your card, please' });
      });
      await page.goto('/order/checkout');
      await page.evaluate(() =>
        document.body.insertAdjacentHTML(
          'beforeend',
          '<img src="data:," onerror="document.title = \'Taken over\'"><iframe src="https://card-form.example/"></iframe>',
        ),
      );
      await expect.poll(() => violations).toHaveLength(2);
      await expect(page).not.toHaveTitle('Taken over');
      expect(asked).toEqual([]);
      // Both reports were provoked on purpose, so they are taken off the list shared with the
      // fixture.
      violations.length = 0;
    });
  });
}
