import { hasMetadata } from '../../../core/models/menu/metadata';
import type { ModifierGroup, ModifierOption } from '../../../core/models/menu/modifiers';
import { describeChoices } from './chosen-options';
import type { Choice, GroupBounds, GroupValue, OptionValue } from './form-values';
import { type Start, findInitialChoices, startsFull } from './initial-choices';

/** A form is built from the menu's groups, and a dialog's copy from the values of the form. */
type GroupSource = (ModifierGroup & { quantity?: number }) | GroupValue;
type OptionSource = ModifierOption | OptionValue;

/** The value that a group node starts with, and everything below it. */
export function createGroupValue(source: GroupSource, start: Start = {}): GroupValue {
  const bounds = readBounds(source);
  const metadata = copyMetadata(source);
  const sources: OptionSource[] = source.options ?? [];
  const choices = findInitialChoices({ description: source.description, metadata, options: sources }, start);
  const isFull = startsFull(bounds, choices);
  const options = sources.map((option, index) => ({
    ...createOptionValue(option, bounds, choices[index], start),
    disabled: (isFull && !choices[index].selected) || null,
  }));
  return {
    ...bounds,
    id: source.id,
    product_id: source.product_id,
    description: source.description ?? '',
    explanationtext: source.explanationtext,
    metadata,
    subText: describeChoices({ ...bounds, options }),
    quantity: source.quantity ?? 0,
    upgrades: hasMetadata(metadata, 'upgrades-available', 'true'),
    options,
  };
}

function createOptionValue(source: OptionSource, bounds: GroupBounds, choice: Choice, { line }: Start) {
  const groups: GroupSource[] = source.modifiers ?? [];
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
    modifiers: groups.map((group) => createGroupValue(group, { line })),
  };
}

const copyMetadata = ({ metadata }: GroupSource | OptionSource) =>
  Array.isArray(metadata) ? [...metadata] : [];

const readBounds = (group: GroupSource): GroupBounds => ({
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
