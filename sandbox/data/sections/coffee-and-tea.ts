/*
 * Sets out the hot drinks as data, where the price comes from one of two places: a cost on the
 * dish, or the cup sizes among its groups.
 */
import * as choose from '../options.ts';
import type { Section } from './section.ts';

/**
 * A drink with choose.cups leaves out cost, and its calories start at 0 because the cup is itself
 * an option. The Pot of Green Tea has no sizes, so it needs its cost of 4.25. Its notFor list
 * names four ways to order that it is kept from.
 */
export const coffeeAndTea: Section = {
  name: 'Coffee & Tea',
  metadata: { 'color-primary': '#e31b23' },
  description: 'Roasted two miles away, poured all day.',
  picture: 'coffee',
  dishes: [
    {
      name: 'House Coffee',
      description: 'A medium roast that gets along with everybody.',
      calories: [0, 130],
      picture: 'coffee',
      groups: [choose.cups(2.45, [5, 5, 10]), choose.sweetener],
      diet: 'vegan',
    },
    {
      name: 'Flat White',
      description: 'Two short shots under silky milk. Allergens: Milk',
      calories: [0, 310],
      picture: 'milk',
      groups: [choose.cups(3.95, [120, 170, 220]), choose.milk],
      diet: 'vegetarian',
    },
    {
      name: 'Masala Chai',
      description: 'Black tea boiled with ginger, cardamom and milk, the long way. Allergens: Milk',
      calories: [0, 290],
      picture: 'tea',
      groups: [choose.cups(3.75, [140, 190, 240]), choose.milk],
      diet: 'vegetarian',
    },
    {
      name: 'Pot of Green Tea',
      description: 'Sencha for two cups, or one slow one.',
      cost: 4.25,
      calories: [0, 0],
      picture: 'teapot',
      notFor: ['delivery', 'dispatch', 'curbside', 'drivethru'],
      diet: 'vegan',
    },
    {
      name: 'Hot Chocolate',
      description: 'Dark chocolate melted into whole milk. Thick enough to slow you down. Allergens: Milk',
      calories: [0, 480],
      picture: 'chocolate',
      groups: [choose.cups(4.25, [310, 390, 470]), choose.milk],
      diet: 'vegetarian',
    },
  ],
};
