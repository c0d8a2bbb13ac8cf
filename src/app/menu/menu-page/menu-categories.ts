import { Category } from '../../core/models/menu/category';
import { Menu } from '../../core/models/menu/menu';
import { hasMetadata, metadataValue } from '../../core/models/menu/metadata';

export const allItemsName = 'All Items';
export const allItemsSlug = 'all-items';

const withCategories = (menu: Menu, categories: Category[]): Menu =>
  Object.assign(new Menu(), menu, { categories });

/** A copy of the menu that ends with "All Items". */
export function withAllItems(menu: Menu): Menu {
  const copy = withCategories(menu, [...menu.categories]);
  // A category lists itself in the menu that it is given.
  if (copy.categories.length) new Category({ name: allItemsName, menu: copy });
  return copy;
}

/** Cutlery and the like, which the guest is asked about in the bag. */
export const isHiddenCategory = ({ metadata }: Category) => hasMetadata(metadata, 'display', 'hidden');

/** The colour that marks a category while it is the chosen one. */
export function getCategoryPrimaryColor({ slug, metadata }: Category): string {
  if (slug === allItemsSlug) return 'var(--color-primary-dark)';
  return metadataValue(metadata, 'color-primary') ?? 'var(--color-primary-light)';
}

// The platform's interface: nothing in this app uses what follows.

/** A copy of the menu without the products that can't be had in a handoff mode, and without categories left empty. */
export function forHandoffMode(menu: Menu, mode: string): Menu {
  const categories = menu.categories.map((category) => {
    const products = category.products.filter((product) => !product.unavailablehandoffmodes?.includes(mode));
    return Object.assign(new Category(), category, { products });
  });
  return withCategories(
    menu,
    categories.filter(({ products }) => products.length),
  );
}

/** The addresses of a category's icons; only absolute ones count. */
export function categoryIcons({ metadata }: Category): { active: string | null; inactive: string | null } {
  const address = (key: string) =>
    metadataValue(metadata, key)?.match(/^(?:ftp|https?):\/\/\S+$/)?.[0] ?? null;
  return { active: address('icon-active'), inactive: address('icon-inactive') };
}
