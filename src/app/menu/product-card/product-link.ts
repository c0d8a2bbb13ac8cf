import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';

/** The segments of a product page's path, under the category that lists the product. */
export const productLink = (store: Restaurant | null | undefined, product: CategoryProduct) => [
  '/location',
  store?.slug,
  'menu',
  product.category_slug,
  product.slug,
];
