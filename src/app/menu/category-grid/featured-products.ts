import type { Category } from '../../core/models/menu/category';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import { hasMetadata } from '../../core/models/menu/metadata';

/** In menu order; of several with one name, the first. Sub-categories are not opened. */
export function getFeaturedProducts(categories: Category[]): CategoryProduct[] {
  return categories
    .flatMap(({ products }) => products)
    .filter(({ metadata }) => hasMetadata(metadata, 'featured', 'true'))
    .filter(({ name }, index, featured) => featured.findIndex((other) => other.name === name) === index);
}
