/*
 * Turns the modifier groups of a menu into the plain values that a product form starts from.
 * createGroupValue builds a group and createOptionValue an option; they call each other, so one
 * call on a group covers the whole tree below it. The edited line travels down the same path, but
 * only through options that the line contains.
 */
import { hasMetadata } from '../../../core/models/menu/metadata';
import type { ModifierGroup, ModifierOption } from '../../../core/models/menu/modifiers';
import { describeChoices } from './chosen-options';
import type { Choice, GroupBounds, GroupValue } from './form-values';
import { type EditedLine, findInitialChoices, findLineChoice, startsFull } from './initial-choices';

/** The value that a group node starts with, and everything below it. */
export function createGroupValue(
  source: ModifierGroup & { quantity?: number },
  line?: EditedLine,
): GroupValue {
  const bounds = readBounds(source);
  const metadata = copyMetadata(source);
  const sources = source.options ?? [];
  const { description } = source;
  // Choices are matched to options by index, here and in the loop below, so both lists must keep
  // the order of `sources`.
  const choices = findInitialChoices({ ...bounds, description, metadata, options: sources }, line);
  const isFull = startsFull(bounds, choices);
  // A full group locks only its unselected options, so that a chosen one can still be taken back.
  // With room left, `false || null` gives null.
  const options = sources.map((option, index) => ({
    // Below an option that isn't in the edited line, the guest has yet to choose: it starts like a new line.
    ...createOptionValue(option, bounds, choices[index], findLineChoice(option, line) && line),
    disabled: (isFull && !choices[index].selected) || null,
  }));
  // The options must be complete by now, because subText is derived from them.
  return {
    ...bounds,
    id: source.id,
    product_id: source.product_id,
    description: description ?? '',
    explanationtext: source.explanationtext,
    metadata,
    subText: describeChoices({ ...bounds, options }),
    quantity: source.quantity ?? 0,
    upgrades: hasMetadata(metadata, 'upgrades-available', 'true'),
    options,
  };
}

/**
 * Later keys win: the option's own fields replace equal ones from the bounds or the choice. A cost
 * of "0.50" becomes 0.5, and a missing one, which Number turns into NaN, becomes 0.
 */
function createOptionValue(source: ModifierOption, bounds: GroupBounds, choice: Choice, line?: EditedLine) {
  return {
    ...bounds,
    ...choice,
    id: source.id,
    optiongroup_id: source.optiongroup_id,
    chainoptionid: source.chainoptionid ?? null,
    name: source.name ?? '',
    cost: Number(source.cost) || 0,
    basecalories: source.basecalories,
    maxcalories: source.maxcalories,
    isdefault: !!source.isdefault,
    availability: source.availability ?? null,
    metadata: copyMetadata(source),
    modifiers: (source.modifiers ?? []).map((group) => createGroupValue(group, line)),
  };
}

/**
 * The array is new but its entries are shared with the source.
 */
const copyMetadata = ({ metadata }: ModifierGroup | ModifierOption) =>
  Array.isArray(metadata) ? [...metadata] : [];

/**
 * A bound of "2" becomes 2 and null becomes 0, while a missing one becomes NaN, for which every
 * `<` or `>` comparison is false.
 */
const readBounds = (group: ModifierGroup): GroupBounds => ({
  mandatory: !!group.mandatory,
  minselects: Number(group.minselects),
  maxselects: Number(group.maxselects),
  supportschoicequantities: Number(group.supportschoicequantities),
  choicequantityincrement: Number(group.choicequantityincrement),
  minchoicequantity: Number(group.minchoicequantity),
  maxchoicequantity: Number(group.maxchoicequantity),
  minaggregatequantity: Number(group.minaggregatequantity),
  maxaggregatequantity: Number(group.maxaggregatequantity),
});
