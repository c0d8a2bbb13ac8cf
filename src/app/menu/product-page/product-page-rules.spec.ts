/*
 * Checks the pure rules behind the product page: layout and form type from metadata, page totals,
 * the sentence that sums up the choices, and the calorie label. Raw objects go through the model
 * constructors and, for modifiers, `createGroupValue`, so the rules get the values that a form
 * starts with.
 */
import { CategoryProduct } from '../../core/models/menu/category-product';
import { ModifierGroup } from '../../core/models/menu/modifiers';
import { createGroupValue } from '../product-form/rules/initial-values';
import { calorieRange, modifiersWithSubtext, summarize } from './body/product-texts';
import { readFormType, readPageLayout, sumPageTotals } from './product-page-rules';

const groupsOf = (...groups: object[]) => groups.map((raw) => createGroupValue(new ModifierGroup(raw)));

describe('The product page', () => {
  it.each([
    [[], 'product_image_right', 'default'],
    [
      [
        { key: 'pdp-layout', value: 'Product_Image_Top' },
        { key: 'pdp-form', value: 'accordion' },
      ],
      'product_image_top',
      'accordion',
    ],
    [
      [
        { key: 'pdp-layout', value: 'round' },
        { key: 'pdp-form', value: 'round' },
      ],
      undefined,
      undefined,
    ],
  ])('reads its layout and form type from %j', (metadata, layout, formType) => {
    // Names are matched in upper case, so "Product_Image_Top" is found. Missing metadata gives the
    // standard member, but an unknown name such as "round" gives undefined.
    const product = new CategoryProduct({ metadata });
    expect([readPageLayout(product), readFormType(product, false)]).toEqual([layout, formType]);
  });

  it.each([
    [true, 130],
    [false, 100],
  ])(
    'prices the whole quantity and counts the calories of one item (with options: %s)',
    (isDynamic, calories) => {
      const product = new CategoryProduct({ cost: 5, basecalories: 100 });
      const modifiers = groupsOf({ options: [{ isdefault: true, cost: 0.1, basecalories: 30 }] });
      // The cost is (5 + 0.1) * 3, which floating point makes 15.299999999999999, so this exact
      // match needs the rounding in `toUSD`. Calories ignore the quantity: 100 + 30 with options,
      // 100 without.
      expect(sumPageTotals(product, { modifiers, quantity: 3 }, isDynamic)).toEqual({
        cost: 15.3,
        baseCalories: calories,
        maxCalories: calories,
      });
    },
  );

  it('sums the choices up in a sentence, with prices only for single top-level options', () => {
    const nested = [{ options: [{ name: 'Oat Milk', cost: 0.6, isdefault: true }] }];
    // "Small" isn't selected, so its default "Oat Milk" must stay out, and the group with only
    // "Ice" adds nothing.
    const groups = groupsOf(
      {
        options: [
          { name: 'Large', cost: 0.5, isdefault: true, modifiers: nested },
          { name: 'Small', modifiers: nested },
        ],
      },
      { options: [{ name: 'Ice' }] },
      {
        options: [
          { name: 'Shot', cost: 1, selected: true, quantity: 2 },
          { name: 'Large', selected: true },
        ],
      },
    );
    expect(summarize(modifiersWithSubtext(groups, true))).toBe('Large (+$0.50), Oat Milk, 2 x Shot, Large.');
  });

  // The last row has a choice above the stated maximum: 520 stands alone, not as a backward range.
  it.each([
    [310, 450, '310-450'],
    [310, 310, '310'],
    [520, 310, '520'],
  ])('shows %i chosen calories of a dish that reaches %i as %s', (chosen, maximum, shown) => {
    expect(calorieRange(chosen, maximum)).toBe(shown);
  });
});
