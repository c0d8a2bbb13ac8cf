import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { sameId } from '../../../core/models/ids';
import type { MetadataEntry } from '../../../core/models/menu/menu-parts';
import { withQuantity } from './distribution';
import type { Choice, GroupBounds, Id } from './form-values';
import { isHidden, isRadio, isSingleChoice } from './group-rules';

/** An option of the menu, which may bring a choice of its own. */
interface StartingOption extends Partial<Choice> {
  id: Id;
  isdefault: boolean | null;
}

export interface StartingGroup extends GroupBounds {
  description: string | null;
  metadata: MetadataEntry[];
  options: StartingOption[];
}

/** The basket line that is being edited. */
export type EditedLine = Pick<BasketProduct, 'choices'> | null;

/** What is chosen in a group when its form is built. */
export function findInitialChoices(group: StartingGroup, line?: EditedLine): Choice[] {
  const { options, metadata } = group;
  const findInLine = ({ id }: StartingOption) => line?.choices?.find(({ optionid }) => sameId(optionid, id));
  const keepOwn = (option: StartingOption, withDefault: boolean) =>
    withQuantity(option.selected || (withDefault && option.isdefault) ? option.quantity || 1 : 0);

  const isSuperHidden = metadata.some(({ value }) => value === 'super-hidden');
  const firstChosen = options.find((option) => Number(option.quantity) > 0 || findInLine(option));
  const hasOwnSelection = options.some(({ selected }) => selected);
  const isAnswered = isSingleChoice(group) && options.some(findInLine);

  return options.map((option) => {
    const inLine = findInLine(option);
    if (inLine) return withQuantity(Number(inLine.quantity ?? 1));
    if (isAnswered) return withQuantity(0);
    if (line && isSuperHidden) return keepOwn(option, true);
    if (line && !isHidden(group)) {
      return withQuantity((firstChosen ? firstChosen === option : option.isdefault) ? 1 : 0);
    }
    return keepOwn(option, !hasOwnSelection);
  });
}

/** Whether the unselected options of a group start with their `disabled` flag set. */
export function startsFull(group: GroupBounds, choices: Choice[]): boolean {
  const count = choices.filter(({ selected }) => selected).length;
  return count > 0 && !isRadio(group) && (isSingleChoice(group) || count === group.maxselects);
}
