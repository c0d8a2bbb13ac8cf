import type { Page } from '@playwright/test';
import type { MenuRecord } from '../../sandbox/server/records.ts';
import { shownPage } from './app.ts';

/** `test.use(inLakeview)`: the app may know where the guest is. */
export const inLakeview = {
  geolocation: { latitude: 41.94, longitude: -87.65 },
  permissions: ['geolocation'],
};

/** A restaurant in the list that the guest sees. */
export const card = (page: Page, name: string) =>
  shownPage(page)
    .getByRole('listitem')
    .filter({ has: page.getByRole('heading', { name }) });

export const startOrder = (page: Page, name: string) =>
  card(page, name).getByRole('button', { name: 'Start Order' });

/** Lets a restaurant's menu come without a product. */
export const dropFromMenu = (page: Page, restaurant: number, product: string) =>
  page.route(`**/restaurants/${restaurant}/menu*`, async (route) => {
    const response = await route.fetch();
    const menu: MenuRecord = await response.json();
    for (const category of menu.categories) {
      category.products = category.products.filter(({ name }) => name !== product);
    }
    await route.fulfill({ response, json: menu });
  });
