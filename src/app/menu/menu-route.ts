import type { Restaurant } from '../core/models/restaurant/restaurant';

/** The route to a restaurant's menu. Without a restaurant it is "/menu", whose guard finds the chosen one. */
export const menuRoute = (store: Pick<Restaurant, 'slug'> | null | undefined) =>
  store?.slug ? ['/location', store.slug, 'menu'] : ['/menu'];
