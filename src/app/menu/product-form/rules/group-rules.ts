import { hasMetadata } from '../../../core/models/menu/metadata';
import type { Choice, ChoiceGroup, GroupBounds, GroupValue, OptionValue } from './form-values';

export type GroupError =
  | 'noSelection'
  | 'minSelects'
  | 'maxSelects'
  | 'maxChoiceQuantity'
  | 'minChoiceQuantity'
  | 'maxAggregateQuantity'
  | 'minAggregateQuantity';

const exceeds = (amount: number, limit: number) => limit > 0 && amount > limit;
const reaches = (amount: number, limit: number) => limit > 0 && amount >= limit;

export const isChosen = ({ selected, quantity }: Choice) => !!selected || quantity > 0;
export const countChosen = ({ options }: ChoiceGroup) => options.filter(isChosen).length;
export const sumQuantities = ({ options }: ChoiceGroup) =>
  options.reduce((sum, { quantity }) => sum + quantity, 0);

export const isRequired = ({ mandatory, minselects }: GroupBounds) => mandatory || minselects > 0;
export const supportsChoiceQuantities = (group: GroupBounds) => group.supportschoicequantities > 0;

/** A new choice drops the one before it. */
export const isSingleChoice = (group: GroupBounds) =>
  group.maxselects === 1 || (group.mandatory && !supportsChoiceQuantities(group) && !(group.minselects > 1));

/** The options are drawn as radio buttons. */
export const isRadio = ({ mandatory, minselects, maxselects }: GroupBounds) =>
  mandatory
    ? minselects === 0 && (maxselects === 0 || maxselects === 1)
    : minselects === 1 && maxselects === 1;

export const isHidden = ({ metadata, description }: { metadata?: unknown; description?: string | null }) =>
  hasMetadata(metadata, 'display', 'hidden') || /hidden/i.test(description ?? '');

/** Whether the option has groups to choose from in a dialog. */
export const hasNestedModifiers = ({ modifiers }: { modifiers?: GroupValue[] }) =>
  !!modifiers?.some(
    (group) => !isHidden(group) && !hasMetadata(group.metadata, 'layout', 'render-nested-options-as-sibling'),
  );

export const isHalfAndHalf = ({ metadata }: Pick<ChoiceGroup, 'metadata'>) =>
  hasMetadata(metadata, 'sides', 'half-whole');
export const supportsHalfSides = (metadata: unknown) => hasMetadata(metadata, 'sides', 'half-side');

/** The chosen options share the group's maximum, so the first one takes all of it. */
export const distributesQuantities = (group: ChoiceGroup) =>
  supportsChoiceQuantities(group) &&
  group.maxaggregatequantity > 0 &&
  (isHalfAndHalf(group) ||
    supportsHalfSides(group.metadata) ||
    hasMetadata(group.metadata, 'distribute', 'auto'));

export const hasTooFewSelectedOptions = (group: ChoiceGroup) => countChosen(group) < group.minselects;
export const hasTooManySelectedOptions = (group: ChoiceGroup) =>
  exceeds(countChosen(group), group.maxselects);
export const isFull = (group: ChoiceGroup) => reaches(countChosen(group), group.maxselects);
export const hasTooManyChoices = ({ options, maxselects }: ChoiceGroup) =>
  exceeds(options.filter(({ selected }) => selected).length, maxselects);
export const hasTooManySelectedPerOption = ({ options, maxchoicequantity }: ChoiceGroup) =>
  options.some(({ quantity }) => exceeds(quantity, maxchoicequantity));
export const hasTooFewSelectedPerOption = ({ options, minchoicequantity }: ChoiceGroup) =>
  options.some(({ quantity }) => quantity > 0 && quantity < minchoicequantity);
export const hasTooManyTotalOptions = (group: ChoiceGroup) =>
  exceeds(sumQuantities(group), group.maxaggregatequantity);
export const hasTooFewTotalOptions = (group: ChoiceGroup) =>
  sumQuantities(group) < group.minaggregatequantity;
export const hasMaximumAggregateQuantity = (group: ChoiceGroup) =>
  reaches(sumQuantities(group), group.maxaggregatequantity);

/** What is wrong with a group. An optional one has no errors: its limits are kept while the guest chooses. */
export function findGroupErrors(group: ChoiceGroup): GroupError[] {
  if (!isRequired(group)) return [];
  const hasQuantities = supportsChoiceQuantities(group);
  const checks: Record<GroupError, boolean> = {
    noSelection: countChosen(group) === 0,
    minSelects: group.minselects > 1 && hasTooFewSelectedOptions(group),
    maxSelects: hasTooManySelectedOptions(group),
    maxChoiceQuantity: hasQuantities && hasTooManySelectedPerOption(group),
    minChoiceQuantity: hasQuantities && hasTooFewSelectedPerOption(group),
    maxAggregateQuantity: hasQuantities && hasTooManyTotalOptions(group),
    minAggregateQuantity: hasQuantities && hasTooFewTotalOptions(group),
  };
  return (Object.keys(checks) as GroupError[]).filter((error) => checks[error]);
}

/**
 * Whether the guest has to give something up before this option can be chosen. Never in a required pick-one group,
 * where the new choice replaces the old; and a group that distributes its maximum makes room by itself.
 */
export function isBlocked(option: Pick<OptionValue, 'selected' | 'disabled'>, group: ChoiceGroup): boolean {
  if (option.selected || (isRequired(group) && isSingleChoice(group))) return false;
  return !!option.disabled || (!distributesQuantities(group) && hasMaximumAggregateQuantity(group));
}

/** How many options the group allows, as its hint tells it. */
export function findMaxAvailable(group: ChoiceGroup): number {
  const { minselects, maxselects } = group;
  if (minselects === 0 && maxselects === 0) {
    return isRequired(group) ? 1 : group.maxaggregatequantity || group.options.length;
  }
  const isBounded = maxselects >= 1 && (minselects >= 1 || (minselects === 0 && !group.mandatory));
  return isBounded ? maxselects : 0;
}
