import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { menuRoute } from '../../core/ordering/menu-route';

/** The segments of a product page's path, under the category that lists the product. */
export const productLink = (store: Restaurant | null | undefined, product: CategoryProduct) =>
  menuRoute(store, product.category_slug, product.slug);
