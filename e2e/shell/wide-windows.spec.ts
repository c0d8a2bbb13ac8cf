/*
 * Measures one element of the main column on each of several pages, in a wide and a narrower
 * window, and expects equal widths. The guest, the earlier order and the bag come first, because
 * the pages show them and one address contains the order's id.
 */
import { shownPage } from '../support/app.ts';
import { fillBag } from '../support/bag.ts';
import { signIn } from '../support/guest.ts';
import { leaveOrderBehind } from '../support/placed-order.ts';
import { expect, test } from '../support/test.ts';

test('beside a side column, the main column is as wide at 1920 pixels as at 1280', async ({ page }) => {
  await signIn(page);
  const { id } = await leaveOrderBehind(page);
  await fillBag(page, 'Sea Salt Fries');
  /** Each page, and something in it that fills the main column. */
  const fillings = {
    '/order/confirmation': 'app-custom-handoff-facts > .heading',
    [`/order/recent/order-details/${id}`]: '.ticket',
    '/location/vellani-bryant-park/menu/soups-sides/buttermilk-tenders': '.product-page__about > .soft',
    '/order/my-bag': '.order-line',
    '/order/checkout': 'app-payment-section .heading',
  };
  for (const [address, filling] of Object.entries(fillings)) {
    await page.goto(address);
    const measure = async (width: number) => {
      await page.setViewportSize({ width, height: 900 });
      return (await shownPage(page).locator(`.with-side__main ${filling}`).first().boundingBox())!.width;
    };
    // A soft expectation lets the loop go on after a failure, so one run reports each address that
    // differs.
    expect.soft(await measure(1920), address).toBe(await measure(1280));
  }
});
