/*
 * Lists the burgers as one typed record, built from option groups that options.ts defines. What
 * differs between dishes is mainly which of these groups they offer, and in what order.
 */
import * as choose from '../options.ts';
import type { Section } from './section.ts';

/**
 * Three burgers share this array as it is. The spicy one spreads it into a new array behind
 * choose.heat and so gets four groups, while the shared one keeps its three.
 */
const burger = [choose.doneness, choose.burgerExtras, choose.sides];

/**
 * The chicken and garden burgers spell out their groups because they have no choose.doneness.
 * Putting the shared list there would offer a doneness for them as well, and a later addition to
 * that list passes them by.
 */
export const burgers: Section = {
  name: 'Burgers',
  metadata: { 'color-primary': '#e31b23' },
  description: 'Smashed thin, edges crisp, on a toasted bun.',
  picture: 'burger',
  dishes: [
    {
      name: 'Vellani Smash® Burger',
      description: 'Two thin patties, American cheese, pickles and our sauce. Allergens: Wheat, Milk, Egg',
      cost: 10.95,
      calories: [680, 1620],
      picture: 'burger',
      groups: burger,
    },
    {
      name: 'Spicy Smash® Burger',
      description:
        'The original with pepper jack, roasted chilies and chipotle sauce. Allergens: Wheat, Milk, Egg',
      cost: 11.75,
      calories: [760, 1690],
      picture: 'chili',
      groups: [choose.heat, ...burger],
    },
    {
      name: 'Bacon & Cheddar Smash',
      description: 'Smoked bacon, aged cheddar, grilled onion. Bring napkins. Allergens: Wheat, Milk',
      cost: 12.75,
      calories: [820, 1760],
      picture: 'bacon',
      groups: burger,
    },
    {
      name: 'Swiss & Slow Onion Burger',
      description: 'Onions cooked for an hour, melted Swiss, a little thyme. Allergens: Wheat, Milk',
      cost: 12.25,
      calories: [740, 1680],
      picture: 'onion',
      groups: burger,
    },
    {
      name: 'Hot Honey Chicken Burger',
      description: 'Crisp chicken, hot honey and cool slaw. Allergens: Wheat, Egg',
      cost: 11.95,
      calories: [710, 1410],
      picture: 'drumstick',
      groups: [choose.heat, choose.burgerExtras, choose.sides],
    },
    {
      name: 'Garden Burger',
      description:
        'A patty of black beans, beets and walnuts that stands up for itself. Allergens: Wheat, Tree Nuts',
      cost: 10.75,
      calories: [520, 1460],
      picture: 'lettuce',
      groups: [choose.burgerExtras, choose.sides],
      diet: 'vegetarian',
    },
  ],
};
