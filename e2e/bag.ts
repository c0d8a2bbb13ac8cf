import type { Page } from '@playwright/test';
import { stringify } from 'flatted';

/** A restaurant that never closes: what a test finds there doesn't hang on the time of day. */
export const clybourn = 2103;

/** Lets the guest come back with a bag from an earlier visit; to be called before the app is opened. */
export async function fillBag(page: Page, ...products: string[]) {
  const call = async (path: string, data?: object) =>
    (await page.request.fetch(`/api${path}`, { method: data ? 'POST' : 'GET', data })).json();
  const { categories } = await call(`/restaurants/${clybourn}/menu`);
  const menu: { id: number; name: string }[] = categories.flatMap((category: any) => category.products);
  const lines = products.map((name) => ({
    productid: menu.find((dish) => dish.name === name)!.id,
    quantity: 1,
  }));

  const { id } = await call('/baskets/create', { vendorid: clybourn });
  await call(`/baskets/${id}/products/batch`, { products: lines });
  const state = {
    appState: { basket: { id, vendorid: clybourn }, selectedLocation: { id: clybourn } },
    localAppState: { basketLastModifiedTimestamp: Date.now() },
  };
  await page.addInitScript((text) => {
    if (!localStorage.getItem('reduxStore')) localStorage.setItem('reduxStore', text);
  }, stringify(state));
}

/** What the header says of the bag. */
export const bagLink = (page: Page) => page.getByRole('link', { name: 'items in the bag' });
