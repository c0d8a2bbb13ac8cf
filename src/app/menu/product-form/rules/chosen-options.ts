/*
 * Flattens the tree of groups into its chosen options, parents first, and derives both the basket
 * choices and the unit's cost and calories from that one list, so they agree on what counts. The
 * subtext is built separately, from a single group's own options.
 */
import { BasketChoice } from '../../../core/models/basket/basket-parts';
import type { CategoryProduct } from '../../../core/models/menu/category-product';
import { ProductCost } from '../../../core/models/menu/menu-parts';
import { toUSD } from '../../../core/models/numbers';
import type { Choice, GroupBounds, GroupValue, OptionValue } from './form-values';
import { isChosen, isHalfAndHalf, supportsChoiceQuantities } from './group-rules';

/** Every chosen option, each directly before those below it. Nothing counts below an option that isn't chosen. */
function listChosen(groups: GroupValue[]): { option: OptionValue; group: GroupValue }[] {
  return groups.flatMap((group) =>
    group.options.filter(isChosen).flatMap((option) => [{ option, group }, ...listChosen(option.modifiers)]),
  );
}

/** The choices of a basket line. */
export const listChoices = (groups: GroupValue[]): BasketChoice[] =>
  listChosen(groups).map(
    ({ option }) => new BasketChoice({ choiceid: option.id, quantity: option.quantity || 1 }),
  );

/** Cost and calories of one unit of the product as chosen. */
export function sumCostAndCalories(
  product: Pick<CategoryProduct, 'cost' | 'basecalories' | 'maxcalories'>,
  groups: GroupValue[],
): ProductCost {
  let cost = Number(product.cost);
  let baseCalories = product.basecalories;
  let maxCalories = product.maxcalories || product.basecalories;
  for (const { option, group } of listChosen(groups)) {
    // A selected option with quantity 0 counts once, as in `listChoices`. A nested option's
    // quantity is not multiplied by its parent's.
    const quantity = option.quantity || 1;
    // Only calories are halved: quantity 2 at 300 calories adds 300, while the cost is still
    // charged twice.
    const portions = isHalfAndHalf(group) ? quantity / 2 : quantity;
    cost += quantity * option.cost;
    baseCalories += portions * option.basecalories;
    maxCalories += portions * (option.maxcalories || option.basecalories);
  }
  return new ProductCost({ cost: toUSD(cost), baseCalories, maxCalories });
}

/** The group's `subText`. */
export function describeChoices(group: GroupBounds & { options: (Choice & { name: string })[] }): string[] {
  return group.options.flatMap(({ name, selected, quantity }) => {
    if (selected && quantity <= 1) return name;
    // Reached with quantity 1 only when `selected` is falsy; the empty array makes `flatMap` drop
    // the option.
    return quantity > 1 || (quantity === 1 && supportsChoiceQuantities(group)) ? `${quantity} x ${name}` : [];
  });
}
