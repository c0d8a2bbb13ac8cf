const opensInDialog = ({ metadata }: any): boolean =>
  Array.isArray(metadata) && metadata.some((entry) => entry.value === 'render-children-modal');

/** The calories of what is chosen below a product, group or option. */
function chosenCalories(part: any): number {
  const options = (part?.options ?? []).filter((option: any) => option.selected);
  const groups = (part?.modifiers ?? []).filter((group: any) => !opensInDialog(group));
  return (
    options.reduce(
      (sum: number, option: any) => sum + (option.basecalories || 0) + chosenCalories(option),
      0,
    ) + groups.reduce((sum: number, group: any) => sum + chosenCalories(group), 0)
  );
}

/** The calories of a form node and of everything chosen below it. Groups that open in a dialog don't count. */
export const getChildCalories = (node: { value: any }): number =>
  (node.value?.basecalories || 0) + chosenCalories(node.value);

/** "adds 80 cal.", or "+80 cal." in short; null for an option without calories. Callers read the second word as the number. */
export function calorieLabel(
  node: { value: any },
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
