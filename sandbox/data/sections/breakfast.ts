/*
 * Holds the breakfast dishes as plain data that is built once, when the module loads. Most choices
 * are single groups from options.ts; the Sunrise Croissant takes its cheese and spread from
 * combos.ts instead. Dishes with the same choices refer to the same group object, as both short
 * stacks and the waffle do with choose.pancakeExtras, so an edit to that group in options.ts
 * reaches all three.
 */
import * as combo from '../combos.ts';
import * as choose from '../options.ts';
import type { Section } from './section.ts';

/**
 * Selling hours belong to a dish, because Section has no field for them. The Early Bird Bagel
 * alone is limited here, from 05:30 to 11:00 every day, and its description also mentions the end
 * of breakfast, so change the two together. Allergens have no field either: they stand only in the
 * description text and must be edited there when a recipe changes. Where nothing can be added,
 * both calorie numbers may be equal, as with the Butter Croissant at 270 and 270. Its quantity is
 * a pair too, least then most: 1 to 12.
 */
export const breakfast: Section = {
  name: 'All-Day Breakfast',
  metadata: { 'color-primary': '#e31b23' },
  description: 'Pancakes, skillets and eggs any way you like them.',
  picture: 'waffle',
  dishes: [
    {
      name: 'Golden Short Stack',
      description:
        'Three buttermilk pancakes with crisp edges, salted butter and real maple syrup. Allergens: Wheat, Milk, Egg',
      cost: 8.95,
      calories: [610, 860],
      picture: 'pancakes',
      groups: [choose.pancakeExtras],
      featured: true,
      diet: 'vegetarian',
    },
    {
      name: 'Blueberry Short Stack',
      description: 'The golden ones, with blueberries that burst on the griddle. Allergens: Wheat, Milk, Egg',
      cost: 9.75,
      calories: [650, 890],
      picture: 'blueberries',
      groups: [choose.pancakeExtras],
      diet: 'vegetarian',
    },
    {
      name: 'Crisp Belgian Waffle',
      description:
        'Yeasted overnight, baked to order, deep enough for a lake of syrup. Allergens: Wheat, Milk, Egg',
      cost: 8.5,
      calories: [540, 790],
      picture: 'waffle',
      groups: [choose.pancakeExtras],
      diet: 'vegetarian',
    },
    {
      name: 'Farmhouse Skillet',
      description:
        'Crushed potatoes, peppers, onions and cheddar, two eggs on top, still sizzling. Allergens: Milk, Egg',
      cost: 12.5,
      calories: [690, 960],
      picture: 'skillet',
      groups: [choose.eggs, choose.toast],
      tags: ['gluten-free'],
    },
    {
      name: 'Two Eggs Any Way',
      description: 'Two eggs, crisp potatoes and toast. The reason we open at six. Allergens: Egg, Wheat',
      cost: 8.25,
      calories: [370, 690],
      picture: 'egg',
      groups: [choose.eggs, choose.toast],
      diet: 'vegetarian',
    },
    {
      name: 'Build-Your-Own Omelet',
      description: 'Three eggs, folded around what you feel like today. Allergens: Egg, Milk',
      cost: 10.75,
      calories: [290, 980],
      picture: 'pepper',
      groups: [choose.fillings, choose.toast],
      metadata: { 'pdp-form': 'accordion' },
    },
    {
      name: 'Early Bird Bagel',
      description:
        'Scrambled egg, bacon and cheddar on a toasted bagel, until the griddle moves on to lunch. Allergens: Wheat, Egg, Milk',
      cost: 6.95,
      calories: [560, 650],
      picture: 'bagel',
      served: { day: 'everyday', startTime: '05:30', endTime: '11:00' },
      tags: ['togo-fave'],
    },
    {
      name: 'Avocado Toast',
      description: 'Half an avocado on country bread with lemon, chili and olive oil. Allergens: Wheat',
      cost: 9.25,
      calories: [380, 470],
      picture: 'avocado',
      groups: [choose.eggs],
      diet: 'vegetarian',
    },
    {
      name: 'Butter Croissant',
      description: 'Baked in the back every two hours. Ask for it warm. Allergens: Wheat, Milk',
      cost: 3.75,
      calories: [270, 270],
      picture: 'croissant',
      quantity: [1, 12],
      diet: 'vegetarian',
    },
    {
      name: 'Overnight Oats',
      description: 'Oats soaked in oat milk with blueberries, banana and honey.',
      cost: 6.25,
      calories: [340, 420],
      picture: 'oats',
      groups: [choose.sweetener],
      diet: 'vegetarian',
    },
    {
      name: 'Sunrise Croissant',
      description:
        'A folded egg and melting cheese in a croissant still warm from the oven. Allergens: Wheat, Milk, Egg',
      cost: 7.5,
      calories: [360, 590],
      picture: 'croissant',
      groups: [combo.cheese, combo.spread],
      diet: 'vegetarian',
    },
  ],
};
