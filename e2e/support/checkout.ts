import { type Page, expect } from '@playwright/test';
import type { RequestBody } from '../../sandbox/server/request-body.ts';
import { expectToSettle, openInPhoneApp, shownPage } from './app.ts';
import { cardDialog, enterCardInDialog } from './cards.ts';

export const placeOrderButton = (page: Page) => shownPage(page).getByRole('button', { name: 'Place Order' });

/** The requests that place an order, by any road. */
export const submitAddress = /\/baskets\/[^/]+\/submit|\/pci\/submit\//;

/** Opens the app at the checkout of a bag from `fillBag`. */
export async function openCheckout(page: Page, { inPhoneApp = false } = {}) {
  await (inPhoneApp ? openInPhoneApp(page, '/order/checkout') : page.goto('/order/checkout'));
  await expect(placeOrderButton(page)).toBeVisible();
  await expectToSettle(page, '/order/checkout');
}

export async function fillContact(page: Page) {
  const field = (label: string) => shownPage(page).getByRole('textbox', { name: label });
  await field('First Name').fill('Gil');
  await field('Last Name').fill('Okafor');
  await field('Email').fill('gil@vellani.example');
  await field('Phone Number').fill('3125550188');
}

/** Chooses a new card through the vault's dialog, which takes five seconds. */
export async function addCard(page: Page, number?: string) {
  await page.getByRole('button', { name: /Add Credit\/Debit Card|Change Card/ }).click();
  await enterCardInDialog(page, number);
  await expect(cardDialog(page)).toHaveCount(0);
}

/**
 * Pays, and stays on the confirmation for a moment, as a guest does: what follows at once, the app takes for a stray tap. The
 * moment has three steps more than the app's own, which a busy machine delays as well.
 */
export async function placeOrder(page: Page) {
  await placeOrderButton(page).click();
  await expectToSettle(page, '/order/confirmation');
  for (let step = 0; step < 10; step++)
    await page.evaluate(() => new Promise((done) => setTimeout(done, 100)));
}

/** At the open checkout: pays as a guest with a new card, and waits for the confirmation. A member needs only `placeOrder`. */
export async function payByCard(page: Page) {
  await fillContact(page);
  await addCard(page);
  await placeOrder(page);
}

export interface Till {
  /** The bodies of all submits that left the app. */
  submits: RequestBody[];
  /** How many of them the backend made an order of. */
  orders: number;
  /** What happens to the next submits: the request is lost on its way, or its answer is, or the answer waits. */
  fault?: 'lose request' | 'lose answer' | Promise<void>;
}

/** Stands between the app and the backend's submit, to count orders and to lose or hold answers. */
export async function watchTill(page: Page): Promise<Till> {
  const till: Till = { submits: [], orders: 0 };
  await page.route(submitAddress, async (route) => {
    const { fault } = till;
    till.submits.push(route.request().postDataJSON());
    if (fault === 'lose request') return route.abort();
    const response = await route.fetch();
    if (response.ok()) till.orders++;
    await ((await fault) === 'lose answer' ? route.abort() : route.fulfill({ response }));
  });
  return till;
}
