/*
 * Checks the menu searches against one small card of plain objects, with no model classes
 * involved. Salad is listed by both Food and Drinks, and Food is divided further, which brings out
 * how the searches differ in depth, order and repeats. The objects are compared by identity where
 * it matters which of two matches is found.
 */
import * as menu from './menu-search';
import { findNutritionalIcons } from './metadata';

const metadata = (key: string, value: string) => [{ key, value }];
const featured = metadata('display', 'featured');

// Salads stand directly on Food, which is divided further.
const salad = { id: 1, slug: 'salad', metadata: featured };
/**
 * The value fits but the key doesn't, so burger must stay out of the featured products.
 */
const burger = { id: 2, slug: 'burger', metadata: metadata('display-order', 'featured') };
const tea = { id: 3, slug: 'tea', metadata: featured };
const burgers = { id: 11, slug: 'burgers', products: [burger], categories: [] };
const food = { id: 10, slug: 'food', products: [salad], categories: [burgers] };
const drinks = { id: 12, slug: 'drinks', products: [tea, salad] };
const card: any = { categories: [food, drinks] };

describe('menu search', () => {
  it('find a product on a divided category by its category only', () => {
    const divided: any = { categories: [food] };
    // Food has a sub-category, so only Burgers is searched, and salad isn't there.
    expect(menu.findProductByProperty('slug', 'salad', divided)).toBeNull();
    expect(menu.findProductCategoryById('slug', 'salad', divided)).toBe(food);
  });

  it('find categories at any depth, by an id of either form', () => {
    expect(menu.findCategoryById('id', '11', card)).toBe(burgers);
    // A missing id must not match an undefined value.
    expect(menu.findCategoryById('id', undefined, { categories: [{} as any] })).toBeNull();
    expect(menu.findCategoryById('id', 11, null)).toBeNull();
  });

  it('collect featured products from the top down, as often as they are listed', () => {
    expect(menu.getFeatured(card)).toEqual([salad, tea, salad]);
  });

  it('label nutritional icons', () => {
    const item = {
      metadata: [
        { key: 'nutritional-icon-1', value: 'vegan' },
        { key: 'nutritional-icon-2', value: 'kosher' },
        { key: 'display', value: 'featured' },
      ],
    };
    expect(findNutritionalIcons(item)).toEqual(['V', '']);
  });

  it('find an option nested in an earlier group before one in a later group', () => {
    const nested = { id: 5, name: 'nested' };
    const groups: any = [
      { options: [{ id: 1, modifiers: [{ options: [nested] }] }, { id: 2 }] },
      { options: [{ id: 5, name: 'later' }] },
    ];
    expect(menu.findOptionByProperty('id', 5, groups)).toBe(nested);
    expect(menu.findOptionByProperty('id', 9, groups)).toBeNull();
    // A single group that isn't in a list gives null instead of an error.
    expect(menu.findOptionByProperty('id', 5, { options: [nested] } as any)).toBeNull();
  });
});
