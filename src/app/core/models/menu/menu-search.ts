import type { Category } from './category';
import type { CategoryProduct } from './category-product';
import { sameId } from '../ids';
import type { Menu } from './menu';
import { hasMetadata } from './metadata';
import type { ModifierGroup, ModifierOption } from './modifiers';

/** A menu, or a category with others below it. */
type Branch = Pick<Menu | Category, 'categories'> | null | undefined;

const has = (field: string, value: unknown) => (record: any) => sameId(record[field], value);

/** Every category, each before the ones inside it. */
const allCategories = (branch: Branch): Category[] =>
  (branch?.categories ?? []).flatMap((category) => [category, ...allCategories(category)]);

export const findCategoryById = (field: string, value: unknown, menu: Branch): Category | null =>
  allCategories(menu).find(has(field, value)) ?? null;

/** The first category that holds such a product itself. */
export const findProductCategoryById = (field: string, value: unknown, menu: Branch): Category | null =>
  allCategories(menu).find(({ products }) => products?.some(has(field, value))) ?? null;

/**
 * The first such product, in menu order. A category with sub-categories is only searched through these:
 * what it lists itself comes again below them.
 */
export function findProductByProperty(field: string, value: unknown, menu: Branch): CategoryProduct | null {
  for (const category of menu?.categories ?? []) {
    const found = category.categories?.length
      ? findProductByProperty(field, value, category)
      : category.products?.find(has(field, value));
    if (found) return found;
  }
  return null;
}

/** The first such option: a group's own options, then what is nested in them, then the next group. */
export function findOptionByProperty(
  field: string,
  value: unknown,
  groups: ModifierGroup[] | null | undefined,
): ModifierOption | null {
  if (!Array.isArray(groups)) return null;
  for (const { options } of groups) {
    const own = options?.find(has(field, value));
    if (own) return own;
    for (const option of options ?? []) {
      const nested = findOptionByProperty(field, value, option.modifiers);
      if (nested) return nested;
    }
  }
  return null;
}

// The platform's interface: nothing in this app uses what follows.

/** Every product with that metadata; one that two categories list comes twice. */
export const findProductByMetadata = (key: string, value: string, menu: Branch): CategoryProduct[] =>
  allCategories(menu)
    .flatMap(({ products }) => products ?? [])
    .filter(({ metadata }) => hasMetadata(metadata, key, value));

export const getFeatured = (menu: Branch) => findProductByMetadata('display', 'featured', menu);

export const getSpecials = (menu: Branch) => findProductByMetadata('is-specials', 'true', menu);
