import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { sameId } from '../../../core/models/ids';
import type { MetadataEntry } from '../../../core/models/menu/menu-parts';
import { withQuantity } from './distribution';
import type { Choice, GroupBounds, Id } from './form-values';
import { isHidden, isRadio, isRequired, isSingleChoice } from './group-rules';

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

export const findLineChoice = ({ id }: { id: Id }, line?: EditedLine) =>
  line?.choices?.find(({ optionid }) => sameId(optionid, id));

/** What is chosen in a group when its form is built: the defaults, or what the edited line has. */
export function findInitialChoices(group: StartingGroup, line?: EditedLine): Choice[] {
  const { options } = group;
  const isAnswered = options.some((option) => findLineChoice(option, line));
  // A required group that the guest may not see has to answer itself; what was taken off an optional one stays off.
  const takesDefaults = !line || (isHidden(group) && isRequired(group) && !isAnswered);
  const hasOwnSelection = options.some(({ selected }) => selected);

  return options.map((option) => {
    const inLine = findLineChoice(option, line);
    if (inLine) return withQuantity(Number(inLine.quantity ?? 1));
    const isChosen = hasOwnSelection ? option.selected : option.isdefault;
    return withQuantity(takesDefaults && isChosen ? option.quantity || 1 : 0);
  });
}

/** Whether the unselected options of a group start with their `disabled` flag set. */
export function startsFull(group: GroupBounds, choices: Choice[]): boolean {
  const count = choices.filter(({ selected }) => selected).length;
  return count > 0 && !isRadio(group) && (isSingleChoice(group) || count === group.maxselects);
}
