import type { Page } from '@playwright/test';
import type { MenuRecord } from '../../sandbox/server/records.ts';
import { ask, leaveBehind, leftBehind } from './earlier-visit.ts';

/** A restaurant that never closes: what a test finds there doesn't hang on the time of day. */
const neverCloses = 2103;

/**
 * Lets the guest come back with a bag from an earlier visit; to be called before the app is opened. After `signIn` the
 * bag is that guest's. Gives the basket's id.
 */
export const fillBag = (page: Page, ...names: string[]) => fillBagAt(page, neverCloses, ...names);

export async function fillBagAt(page: Page, vendorid: number, ...names: string[]): Promise<string> {
  const { categories }: MenuRecord = await ask(page, `/restaurants/${vendorid}/menu`);
  const menu = categories.flatMap((category) => category.products);
  const products = names.map((name) => ({
    productid: menu.find((dish) => dish.name === name)!.id,
    quantity: 1,
  }));

  const guest = leftBehind(page)['appState']?.['authentication'] as { authtoken: string } | undefined;
  const { id } = await ask(page, '/baskets/create', { vendorid, authtoken: guest?.authtoken });
  await ask(page, `/baskets/${id}/products/batch`, { products });
  await leaveBehind(page, {
    appState: { basket: { id, vendorid }, selectedLocation: { id: vendorid } },
    localAppState: { basketLastModifiedTimestamp: Date.now() },
  });
  return id;
}

/** What the header says of the bag. */
export const bagLink = (page: Page) => page.getByRole('link', { name: 'items in the bag' });

/** Brings a cross-sell's card into view, wherever in the carousel it has arrived, and gives its button. */
export async function findCrossSell(page: Page, name: string) {
  const carousel = page.getByRole('region', { name: 'crosssells carousel' });
  const slide = carousel.getByRole('group').filter({ hasText: name });
  await carousel.locator('[inert]').first().waitFor({ state: 'attached' });
  const position = parseInt((await slide.getAttribute('aria-label'))!);
  const bullets = carousel.getByRole('button', { name: 'Go to slide' });
  await bullets.nth(Math.min(position, await bullets.count()) - 1).click();
  return slide.getByRole('button');
}

/** Answers the dialog that follows "Checkout" with a pickup as soon as possible. */
export async function confirmOrderType(page: Page) {
  await page.getByRole('button', { name: 'Continue with' }).click();
  await page.getByRole('button', { name: 'Confirm pickup time' }).click();
}
