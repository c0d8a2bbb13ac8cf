import type { Choice, ChoiceGroup } from './form-values';
import { supportsHalfSides } from './group-rules';

/** A side of at least this quantity gives half of it to a new one. */
export const HALF_SIDES_STEP = 2;

export const withQuantity = (quantity: number): Choice => ({ selected: quantity > 0, quantity });

const findSelected = ({ options }: ChoiceGroup) =>
  options.flatMap(({ selected }, index) => (selected ? [index] : []));

/**
 * Shares the group's maximum among its selected options.
 * `changed` is the position of the option that the guest just selected or, with `isQuantityChange`, stepped.
 */
export function distribute(group: ChoiceGroup, changed?: number, isQuantityChange = false): Choice[] {
  return supportsHalfSides(group.metadata)
    ? distributeHalfSides(group, changed, isQuantityChange)
    : distributeEvenly(group, changed);
}

/** Earlier options get the larger shares, and the changed one the smallest, which may be none. */
function distributeEvenly(group: ChoiceGroup, changed?: number): Choice[] {
  const selected = findSelected(group).sort((a, b) => Number(a === changed) - Number(b === changed));
  const share = Math.floor(group.maxaggregatequantity / selected.length);
  const rest = group.maxaggregatequantity % selected.length;
  return group.options.map((option, index) => {
    const place = selected.indexOf(index);
    return place < 0 ? option : withQuantity(place < rest ? share + 1 : share);
  });
}

/** One partner gives to, or takes from, the changed option; all others keep what they have. */
export function distributeHalfSides(
  group: ChoiceGroup,
  changed?: number,
  isQuantityChange = false,
): Choice[] {
  const { maxaggregatequantity: whole } = group;
  const choices = [...group.options];
  const selected = findSelected(group);
  if (selected.length === 1) return choices.with(selected[0], withQuantity(whole));

  const own = selected.find((index) => index === changed);
  const firstAbove = (least: number) =>
    selected.find((index) => index !== own && choices[index].quantity > least);
  const isNew = own !== undefined && !isQuantityChange;
  const partner = isNew ? (firstAbove(HALF_SIDES_STEP) ?? firstAbove(HALF_SIDES_STEP - 1)) : firstAbove(0);

  if (isNew) choices[own] = withQuantity(partner === undefined ? whole : splitOff(choices[partner].quantity));
  else if (own !== undefined) choices[own] = withQuantity(Math.min(choices[own].quantity, whole));
  if (partner === undefined) return choices;
  const taken = selected.reduce((sum, index) => (index === partner ? sum : sum + choices[index].quantity), 0);
  return choices.with(partner, withQuantity(Math.max(whole - taken, 0)));
}

const splitOff = (quantity: number) => (quantity % 2 ? 1 : quantity / 2);
