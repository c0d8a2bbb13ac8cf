import type { Page } from '@playwright/test';
import type { MenuRecord } from '../sandbox/server/records.ts';
import { ask, leaveBehind } from './earlier-visit.ts';

/** A restaurant that never closes: what a test finds there doesn't hang on the time of day. */
const vendorid = 2103;

/** Lets the guest come back with a bag from an earlier visit; to be called before the app is opened. */
export async function fillBag(page: Page, ...names: string[]) {
  const { categories }: MenuRecord = await ask(page, `/restaurants/${vendorid}/menu`);
  const menu = categories.flatMap((category) => category.products);
  const products = names.map((name) => ({
    productid: menu.find((dish) => dish.name === name)!.id,
    quantity: 1,
  }));

  const { id } = await ask(page, '/baskets/create', { vendorid });
  await ask(page, `/baskets/${id}/products/batch`, { products });
  await leaveBehind(page, {
    appState: { basket: { id, vendorid }, selectedLocation: { id: vendorid } },
    localAppState: { basketLastModifiedTimestamp: Date.now() },
  });
}

/** What the header says of the bag. */
export const bagLink = (page: Page) => page.getByRole('link', { name: 'items in the bag' });
