import { findShownLimit } from '../option-cards/shown-limit';
import type { GroupValue, OptionValue } from '../product-form/rules/form-values';

/** The text of a tab; nothing for a `group-top` value that makes no tab strip. */
export function topLevelLabel(kind: string | null | undefined, name: string): string | undefined {
  if (kind === 'espresso-cold-brew') return /espresso/i.test(name) ? 'Espresso' : 'Cold Brew';
  if (kind === 'refreshers') return /with ice/i.test(name) ? 'With Ice' : 'Without Ice';
  return undefined;
}

/** What is chosen in the groups of a selected option. */
export function substitutionsLabel({ selected, modifiers }: OptionValue): string {
  return selected ? modifiers.flatMap(({ subText }) => subText).join(', ') : '';
}

/** The group's own choices, then those nested in them. */
export function allSubstitutions({ subText, options }: GroupValue): string {
  return [...subText, ...options.map(substitutionsLabel).filter(Boolean)].join(', ');
}

/** The label of the card that opens a whole group. */
export function renderChildrenSelectionLabel(group: GroupValue): string {
  const most = findShownLimit(group);
  return group.minselects ? `Select between ${group.minselects} and ${most}` : `Select up to ${most}`;
}
