/*
 * Lists sandwiches, tacos and lunch boxes as constant data. Simple choices such as bread and sides
 * are groups from options.ts, while the Soup & Sandwich Duo and the Taco Flight are put together
 * from groups in combos.ts. Several dishes point to the same choose.sides object, so a change to
 * it in options.ts shows up in each of them.
 */
import * as combo from '../combos.ts';
import * as choose from '../options.ts';
import type { Section } from './section.ts';

/**
 * The Section type makes the compiler check each literal: a misspelled tag or diet is an error,
 * and featured can be true or absent, but not false. Strings such as picture names, days and times
 * are not checked that way, so a typo there goes unnoticed. The Working Lunch Box is sold on
 * weekdays from 11:00 to 15:00 and has no groups, so its calories are 720 at both ends. The Taco
 * Flight starts at 0, because its fillings are a choice, and ends at 840.
 */
export const sandwiches: Section = {
  name: 'Sandwiches & Melts',
  metadata: { 'color-primary': '#e31b23' },
  description: 'Stacked on bread from the bakery around the corner.',
  picture: 'sandwich',
  dishes: [
    {
      name: 'Garden Pita Melt',
      description:
        'Warm pita packed with grilled vegetables, lettuce and melted cheddar. Allergens: Wheat, Milk',
      cost: 9.75,
      calories: [520, 1050],
      picture: 'pita',
      groups: [choose.sauces, choose.sides],
      featured: true,
      tags: ['togo-fave'],
      diet: 'vegetarian',
    },
    {
      name: 'Turkey Club',
      description: 'Roast turkey, bacon, tomato and lettuce, three floors high. Allergens: Wheat, Egg',
      cost: 11.25,
      calories: [440, 1120],
      picture: 'sandwich',
      groups: [choose.bread, choose.sides],
    },
    {
      name: 'Three-Cheese Melt',
      description: 'Cheddar, gruyère and fontina between slices fried in butter. Allergens: Wheat, Milk',
      cost: 9.25,
      calories: [470, 1130],
      picture: 'cheese',
      groups: [choose.bread, choose.sides],
      diet: 'vegetarian',
    },
    {
      name: 'Street Corner Tacos',
      description: 'Three corn tortillas with citrus chicken, salsa verde and onion.',
      cost: 10.5,
      calories: [540, 700],
      picture: 'taco',
      groups: [choose.heat, choose.sauces],
      tags: ['gluten-free', 'togo-fave'],
    },
    {
      name: 'Chicken Caesar Wrap',
      description:
        'Romaine, parmesan and grilled chicken, rolled tight for one hand. Allergens: Wheat, Milk, Egg, Fish',
      cost: 10.25,
      calories: [610, 1030],
      picture: 'wrap',
      groups: [choose.sides],
    },
    {
      name: 'Steak & Onion Baguette',
      description: 'Seared steak, slow onions and horseradish cream. Allergens: Wheat, Milk',
      cost: 13.25,
      calories: [680, 1130],
      picture: 'baguette',
      groups: [choose.doneness, choose.sides],
    },
    {
      name: 'Windy City® Hot Dog',
      description:
        'Mustard, relish, onion, tomato, pickle, sport peppers, celery salt. Never ketchup. Allergens: Wheat, Mustard',
      cost: 6.5,
      calories: [430, 560],
      picture: 'hot-dog',
      groups: [choose.heat],
    },
    {
      name: 'Working Lunch® Box',
      description:
        'Half a turkey club, a cup of soup and a cookie, ready before your next call. Allergens: Wheat, Egg, Milk',
      cost: 10.95,
      calories: [720, 720],
      picture: 'basket',
      served: { day: 'weekdays', startTime: '11:00', endTime: '15:00' },
    },
    {
      name: 'Soup & Sandwich Duo',
      description: 'A cup of tomato soup and half a sandwich to dip into it. Allergens: Wheat, Milk',
      cost: 10.75,
      calories: [140, 1050],
      picture: 'soup',
      groups: [combo.halfSandwich, combo.drinks],
    },
    {
      name: 'Taco Flight',
      description: 'Four corn tortillas with salsa verde. One filling for all, or a different one in each.',
      cost: 12.95,
      calories: [0, 840],
      picture: 'taco',
      groups: [combo.tacoFillings],
      tags: ['gluten-free'],
    },
  ],
};
