// The platform's interface: nothing in this app uses what follows.

/** The form value of a product, an option group or an option, as far as calories depend on it. */
export interface CalorieSource {
  basecalories?: number | null;
  maxcalories?: number | null;
  selected?: boolean | 1 | null;
  metadata?: { key?: string | null; value?: unknown }[] | null;
  options?: CalorieSource[] | null;
  modifiers?: CalorieSource[] | null;
}

/** A control of the product form. */
export interface CalorieNode {
  value: CalorieSource | null | undefined;
}

const opensInDialog = ({ metadata }: CalorieSource): boolean =>
  Array.isArray(metadata) && metadata.some((entry) => entry.value === 'render-children-modal');

/** The calories of a product, group or option and of all that is chosen below it. */
function caloriesOf(part: CalorieNode['value']): number {
  const options = (part?.options ?? []).filter((option) => option.selected);
  const groups = (part?.modifiers ?? []).filter((group) => !opensInDialog(group));
  const below: number[] = [...options, ...groups].map(caloriesOf);
  return below.reduce((sum, calories) => sum + calories, part?.basecalories || 0);
}

/** The calories of a form node. Groups that open in a dialog don't count. */
export const getChildCalories = (node: CalorieNode): number => caloriesOf(node.value);

/** "adds 80 cal.", or "+80 cal." in short; null for an option without calories. Callers read the second word as the number. */
export function calorieLabel(
  node: CalorieNode,
  withChildren: boolean,
  short: boolean,
  words: { adds: string; removes: string },
): string | null {
  const { basecalories = 0, maxcalories } = node.value ?? {};
  const calories = withChildren ? getChildCalories(node) : basecalories || 0;
  if (!withChildren && !maxcalories && !calories) return null;

  const more = calories > 0;
  const amount = short
    ? (more ? '+' : '-') + Math.abs(calories)
    : `${more ? words.adds : words.removes} ${calories}`;
  if (!withChildren && maxcalories) return `${amount} - ${maxcalories} cal.`;
  return amount + (withChildren || short ? ' cal.' : ' Cal.');
}
