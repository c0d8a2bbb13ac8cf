import type { Category } from '../../core/models/menu/category';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import { findMetadataByKey } from '../../core/models/menu/metadata';

const productFilterMetaKey = 'ordering-tag';
const searchTexts = new WeakMap<CategoryProduct, string[]>();

const normalize = (text: string | null) => (text ?? '').toLowerCase().replace(/[™®]/g, '');

/** Tags are compared as the menu's owner wrote them. */
function textsOf(product: CategoryProduct): string[] {
  let texts = searchTexts.get(product);
  if (!texts) {
    const tags = findMetadataByKey(product, productFilterMetaKey).map(({ value }) => value ?? '');
    texts = [normalize(product.name), normalize(product.description), ...tags];
    searchTexts.set(product, texts);
  }
  return texts;
}

/** The products whose name, description or tag holds the term. A category with sub-categories is searched through these. */
export function stripProds(term: string, category: Category, wholePhraseOnly = true): CategoryProduct[] {
  if (category.categories?.length)
    return category.categories.flatMap((inner) => stripProds(term, inner, wholePhraseOnly));
  const phrase = normalize(term.trim());
  const needles = wholePhraseOnly ? [phrase] : [phrase, ...phrase.split(/ +/)];
  return category.products.filter((product) =>
    textsOf(product).some((text) => needles.some((needle) => text.includes(needle))),
  );
}

/** The matches of each category that has any: the largest group first, equal ones in menu order. */
export function findProductGroups(
  term: string,
  categories: Category[],
  wholePhraseOnly = true,
): CategoryProduct[][] {
  const groups = new Map<Category | undefined, CategoryProduct[]>();
  for (const product of categories.flatMap((category) => stripProds(term, category, wholePhraseOnly))) {
    groups.set(product.category, [...(groups.get(product.category) ?? []), product]);
  }
  return [...groups.values()].sort((a, b) => b.length - a.length);
}

// The platform's interface: nothing in this app uses what follows.

/** The looser search, where one of the term's words is enough: in one top-level category or all, flat or in groups. */
export function executeProductFilterSearch(
  term: string,
  categories: Category[],
  { within, grouped = !within }: { within?: Category; grouped?: boolean } = {},
): CategoryProduct[] | CategoryProduct[][] | null {
  if (!term) return null;
  const searched = categories.filter(({ name }) => !within || name === within.name);
  return grouped
    ? findProductGroups(term, searched, false)
    : searched.flatMap((category) => stripProds(term, category, false));
}
