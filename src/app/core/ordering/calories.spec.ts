/*
 * Pins down the sum of calories below a form node, and the wording of the label in its short and
 * long forms.
 */
import { calorieLabel, getChildCalories } from './calories';

const words = { adds: 'adds', removes: 'removes' };
const option = (basecalories: number, more = {}) => ({ selected: true, basecalories, ...more });

it('counts what is chosen at any depth, except in groups that open in a dialog', () => {
  // The group is recognised by the entry's value alone, so the key can be anything.
  const inDialog = { metadata: [{ key: 'x', value: 'render-children-modal' }], options: [option(1000)] };
  const sauces = { options: [option(20), option(500, { selected: false })] };
  const breads = { options: [option(100, { modifiers: [sauces, inDialog] })] };
  // The product's 3, the bread's 100 and the chosen sauce's 20 make 123; 500 is unselected, and
  // 1000 is left out with its group although it is selected.
  expect(getChildCalories({ value: { basecalories: 3, modifiers: [breads] } })).toBe(123);
});

it.each([
  [{ basecalories: 80 }, false, '+80 cal.', 'adds 80 Cal.'],
  [{ basecalories: -80 }, false, '-80 cal.', 'removes -80 Cal.'],
  [{ basecalories: 0, maxcalories: 200 }, false, '-0 - 200 cal.', 'removes 0 - 200 cal.'],
  [{ basecalories: 80, maxcalories: 200 }, true, '+80 cal.', 'adds 80 cal.'],
  [{ basecalories: 0, maxcalories: 0 }, false, null, null],
])('labels %o, with children %s: %s', (value, withChildren, short, long) => {
  expect(calorieLabel({ value }, withChildren, true, words)).toBe(short);
  expect(calorieLabel({ value }, withChildren, false, words)).toBe(long);
});
