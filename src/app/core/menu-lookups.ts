import { environment } from './settings/environment';
import type { Category, Menu } from './models/menu';
import type { ModifierGroup, ModifierOption } from './models/modifiers';
import { sameId } from './models/ids';

type Branch = Pick<Menu | Category, 'categories'>;
interface Entry {
  key: string | null;
  value: string | null;
}
type Described = { metadata?: Entry[] | null } | null | undefined;

const has = (field: string, value: unknown) => (record: any) => sameId(record[field], value);

/** Every category, each before the ones inside it. */
const allCategories = (branch: Branch | null | undefined): Category[] =>
  (branch?.categories ?? []).flatMap((category) => [category, ...allCategories(category)]);

/** The first option with that value: a group's own options, then what is nested in them, then the next group. */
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

export const findCategoryById = (field: string, value: unknown, menu: Branch | null | undefined) =>
  allCategories(menu).find(has(field, value)) ?? null;

/** The first category that holds such a product itself. */
export const findProductCategoryById = (field: string, value: unknown, menu: Branch | null | undefined) =>
  allCategories(menu).find(({ products }) => products?.some(has(field, value))) ?? null;

/** Every product with that metadata; one that two categories list comes twice. */
export const findProductByMetadata = (key: string, value: string, menu: Branch | null | undefined) =>
  allCategories(menu)
    .flatMap(({ products }) => products ?? [])
    .filter((product) => findMetadataByKey(product, key, true).some((entry) => entry.value === value));

/** The metadata whose key contains the text, or is the text. */
export function findMetadataByKey(item: Described, key: string, exact = false): Entry[] {
  const entries = Array.isArray(item?.metadata) ? item.metadata : [];
  return entries.filter((entry) => (exact ? entry.key === key : entry.key?.includes(key)));
}

/** "V" for vegan and the like; a kind without a label leaves an empty text. */
export const findNutritionalIcons = (item: Described): string[] =>
  findMetadataByKey(item, 'nutritional-icon-').map(
    ({ value }) => environment.nutritionalIconMapping[value ?? ''] ?? '',
  );

export const getFeatured = (menu: Branch | null | undefined) =>
  findProductByMetadata('display', 'featured', menu);

export const getSpecials = (menu: Branch | null | undefined) =>
  findProductByMetadata('is-specials', 'true', menu);
