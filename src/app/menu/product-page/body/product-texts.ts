import type { GroupValue } from '../../product-form/rules/form-values';

/** The name as markup for the sanitizer, with its first "®" raised. */
export const formatProductName = (name: string | null | undefined) =>
  (name ?? '').replace('®', '<sup>®</sup>');

/** The length of the name's longest word, in letters. */
export const measureLongestWord = (name: string | null | undefined) =>
  Math.max(1, ...(name ?? '').split(/[\s-]/).map(({ length }) => length));

export function splitDescription(description: string | null | undefined): {
  about: string;
  allergens: string;
} {
  const [about, allergens = ''] = (description ?? '').split('Allergens:');
  return { about, allergens };
}

/** Copies of the groups in which something is chosen; with prices, an entry reads "Banana (+$0.50)". */
export function modifiersWithSubtext(groups: GroupValue[], withPrices: boolean): GroupValue[] {
  return groups
    .filter(({ subText }) => subText.length)
    .map((group) => ({
      ...group,
      subText: group.subText.map((entry) => {
        const priced = withPrices && group.options.find(({ name, cost }) => name === entry && cost);
        return priced ? `${entry} (+$${priced.cost.toFixed(2)})` : entry;
      }),
    }));
}

/** The choices as one sentence, those of nested groups after their parents'; empty when nothing is chosen. */
export function summarize(groups: GroupValue[]): string {
  const listEntries = ({ subText, options }: GroupValue): string[] => [
    ...subText,
    ...options.filter(({ selected }) => selected).flatMap(({ modifiers }) => modifiers.flatMap(listEntries)),
  ];
  const entries = groups.flatMap(listEntries).filter(Boolean);
  return entries.length ? `${entries.join(', ')}.` : '';
}

/** The calories as chosen, and up to the product's own maximum where that is higher. */
export function calorieRange(baseCalories: number, productMaximum: number): string {
  if (baseCalories <= 0) return '0';
  return productMaximum > baseCalories ? `${baseCalories}-${productMaximum}` : `${baseCalories}`;
}
