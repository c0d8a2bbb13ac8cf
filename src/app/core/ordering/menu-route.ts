import type { Restaurant } from '../models/restaurant/restaurant';

/**
 * The route to a restaurant's menu or, with the slugs of `below`, to a category or product of it. Without a restaurant
 * it is "/menu", whose guard finds the chosen one.
 */
export const menuRoute = (
  store: Pick<Restaurant, 'slug'> | null | undefined,
  ...below: (string | null | undefined)[]
) => [...(store?.slug ? ['/location', store.slug, 'menu'] : ['/menu']), ...below];
