import type { Category } from './category';
import type { CategoryProduct } from './category-product';
import { sameId } from './ids';
import type { Menu } from './menu';

/**
 * The first product whose field has that value, in menu order. A category with sub-categories is only
 * searched through these: what it lists itself comes again below them.
 */
export function findProductByProperty(
  field: string,
  value: unknown,
  menu: Pick<Menu, 'categories'> | null | undefined,
): CategoryProduct | null {
  return Array.isArray(menu?.categories) ? findIn(menu.categories, field, value) : null;
}

function findIn(categories: Category[], field: string, value: unknown): CategoryProduct | null {
  for (const { categories: below, products } of categories) {
    const found = below?.length
      ? findIn(below, field, value)
      : products?.find((product) => sameId(product[field as keyof CategoryProduct], value));
    if (found) return found;
  }
  return null;
}
