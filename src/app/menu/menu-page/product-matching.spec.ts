/*
 * Checks the menu search on a small menu, matching the term first as a whole phrase and then by
 * its single words.
 */
import { Menu } from '../../core/models/menu/menu';
import { executeProductFilterSearch, findProductGroups } from './product-matching';

describe('The search of a menu', () => {
  const tagged = (value: string) => [{ key: 'ordering-tag-1', value }];
  // "Green Juice" sits directly in a category that has a sub-category. Only the sub-category is
  // searched, which is why "juice" finds nothing.
  const { categories } = new Menu({
    categories: [
      {
        name: 'Burgers',
        products: [{ name: 'Smash® Burger', description: 'With green chili', metadata: tagged('Beef') }],
      },
      { name: 'Sides', products: [{ name: 'Green Beans' }] },
      {
        name: 'Drinks',
        products: [{ name: 'Green Juice' }],
        subCategories: [
          {
            name: 'Teas',
            products: [{ name: 'Green Tea' }, { name: 'Tea, Green', metadata: tagged('boba') }],
          },
        ],
      },
    ],
  });

  // For "green" the two teas form the largest group and lead; the burger and the beans, one each,
  // keep menu order. Terms are lowercased but tags aren't: "Boba" meets the tag "boba", while
  // "Beef" misses "Beef".
  it.each([
    ['green', [['Green Tea', 'Tea, Green'], ['Smash® Burger'], ['Green Beans']]],
    ['  GREEN tea ', [['Green Tea']]],
    ['smash™ burger', [['Smash® Burger']]],
    ['Boba', [['Tea, Green']]],
    ['Beef', []],
    ['juice', []],
    ['.*(', []],
  ])('for "%s" finds %j', (term, names) => {
    expect(findProductGroups(term, categories).map((group) => group.map(({ name }) => name))).toEqual(names);
  });

  it('can take any word of the term: in groups for the whole menu, as one list within a category', () => {
    const teas = [{ name: 'Green Tea' }, { name: 'Tea, Green' }];
    // Either word is enough: "tea" finds two products and "beans" one, so the teas come first.
    expect(executeProductFilterSearch('tea beans', categories)).toMatchObject([
      teas,
      [{ name: 'Green Beans' }],
    ]);
    expect(executeProductFilterSearch('tea beans', categories, { within: categories[2] })).toMatchObject(
      teas,
    );
    expect(executeProductFilterSearch('', categories)).toBeNull();
  });
});
