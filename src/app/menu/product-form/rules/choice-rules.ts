import { distribute, withQuantity } from './distribution';
import type { Choice, ChoiceGroup } from './form-values';
import * as rules from './group-rules';

/**
 * The choices of a group after the guest has asked for `wanted` at one position; `group.options` are those before.
 * A change that breaks a limit is taken back as a whole.
 */
export function settleChange(group: ChoiceGroup, position: number, wanted: Choice): Choice[] {
  const before = group.options[position];
  const choice = reconcile(wanted, before);
  if (!choice.selected)
    return before.selected ? deselect(group, position) : group.options.with(position, choice);

  const chosen = { ...group, options: keepSingleChoice(group, position).with(position, choice) };
  if (!rules.supportsChoiceQuantities(group)) return chosen.options;
  if (rules.hasTooManyChoices(chosen)) return group.options;

  const isQuantityChange = !!before.selected;
  const isShared =
    rules.distributesQuantities(group) && (!isQuantityChange || rules.supportsHalfSides(group.metadata));
  const after = isShared ? { ...group, options: distribute(chosen, position, isQuantityChange) } : chosen;
  const breaksLimit =
    rules.hasTooManySelectedPerOption(after) ||
    rules.hasTooManyTotalOptions(after) ||
    (choice.quantity < before.quantity && rules.hasTooFewSelectedPerOption(after));
  return breaksLimit ? group.options : after.options;
}

/** In a single-choice group, drops every choice but the one at that position. */
export function keepSingleChoice(group: ChoiceGroup, position: number): Choice[] {
  if (!rules.isSingleChoice(group)) return group.options;
  return group.options.map((option, index) => (index === position ? option : withQuantity(0)));
}

/** Cards write only `selected` and steppers mean the quantity: the one that did not change follows the other. */
function reconcile(wanted: Choice, before: Choice): Choice {
  if (!wanted.selected === !before.selected) return withQuantity(Math.max(wanted.quantity, 0));
  return withQuantity(wanted.selected ? Math.max(wanted.quantity, 1) : 0);
}

function deselect(group: ChoiceGroup, position: number): Choice[] {
  const rest = { ...group, options: group.options.with(position, withQuantity(0)) };
  if (rules.distributesQuantities(group)) return distribute(rest);
  const mustStay =
    rules.isRequired(group) && !rules.supportsChoiceQuantities(group) && !rules.countChosen(rest);
  return mustStay ? group.options.with(position, withQuantity(1)) : rest.options;
}
