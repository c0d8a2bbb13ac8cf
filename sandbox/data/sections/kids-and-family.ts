/*
 * Gathers the family dishes in one record, from single snacks without options to boxes for several
 * people. Groups come from options.ts and combos.ts, and the taco dinner also points to a dish of
 * another section by its name.
 */
import * as combo from '../combos.ts';
import * as choose from '../options.ts';
import type { Section } from './section.ts';

/**
 * The name in comesWith is a plain string, so the compiler won't notice when it no longer matches
 * the dish "Cutlery Set" in cutlery.ts; the 4 is how many go along. The popcorn's null means that
 * its calories were not counted, which is different from a least value of 0.
 */
export const kidsAndFamily: Section = {
  name: 'Kids & Family',
  metadata: { 'color-primary': '#e31b23' },
  description: 'Small plates, big boxes, fewer arguments.',
  picture: 'taco',
  dishes: [
    {
      name: 'Family Taco Night®',
      description: 'Twelve tortillas, two fillings, all the toppings. Feeds four, or two teenagers.',
      cost: 38.5,
      calories: [2160, 2160],
      picture: 'taco',
      groups: [choose.heat],
      comesWith: ['Cutlery Set', 4],
      quantity: [1, 5],
      tags: ['togo-fave'],
    },
    {
      name: "Kids' Buttered Noodles",
      description: 'Noodles, butter, cheese. Nothing green. Allergens: Wheat, Milk',
      cost: 5.95,
      calories: [420, 420],
      picture: 'spaghetti',
      diet: 'vegetarian',
    },
    {
      name: "Kids' Pancake & Strawberries",
      description: 'One pancake with a face, and fruit to fix it. Allergens: Wheat, Milk, Egg',
      cost: 5.5,
      calories: [340, 340],
      picture: 'strawberry',
      diet: 'vegetarian',
    },
    {
      name: 'Apple Juice Box',
      description: 'Pressed apples, and a straw that always disappears.',
      cost: 1.95,
      calories: [90, 90],
      picture: 'juice-box',
      diet: 'vegan',
    },
    {
      name: 'Movie Night Popcorn',
      description: 'A bucket of sea salt popcorn for the couch.',
      cost: 5.25,
      calories: [null, 0],
      picture: 'popcorn',
      diet: 'vegan',
    },
    {
      name: 'Picnic Box for Two',
      description:
        'Two sandwiches, olives, pickles and two cookies. Bring your own blanket. Allergens: Wheat, Milk, Egg',
      cost: 24.5,
      calories: [1480, 1690],
      picture: 'basket',
      groups: [choose.bread, combo.packing, combo.napkins],
      quantity: [1, 5],
    },
  ],
};
