/*
 * Describes the bowls of the sandbox menu as one constant record, with no functions of its own.
 * The option groups come ready-made from options.ts and combos.ts, and a dish only points to the
 * ones it offers. Section is imported as a type: it checks the record at compile time and leaves
 * no import at run time.
 */
import * as combo from '../combos.ts';
import * as choose from '../options.ts';
import type { Section } from './section.ts';

/**
 * The Green Goddess and Harvest Grain bowls hold this very array, so changing it in place changes
 * both. The shrimp and falafel bowls write out the same list without choose.protein, so a group
 * added here does not reach them.
 */
const bowl = [choose.grains, choose.protein, choose.extraToppings, choose.dressing];

/**
 * Calories run from the dish without options to the dish with everything: Build-Your-Own Noodles
 * starts at 0 since its count rests on what is picked, and ends at 810. The gluten-free tag and
 * the diet are separate fields and neither fills in the other: Harvest Grain has the tag but no
 * diet. The search words add terms that the name and description lack, such as "ramen soup" for
 * the miso bowl.
 */
export const bowls: Section = {
  name: 'Bowls',
  metadata: { 'color-primary': '#14804a' },
  description: 'Warm grains, crisp greens and a dressing made this morning.',
  picture: 'salad',
  dishes: [
    {
      name: 'Green Goddess Bowl',
      description:
        'Shaved cucumber, snap peas, radish and soft herbs under our green goddess dressing. Allergens: Milk, Egg',
      cost: 11,
      calories: [160, 980],
      picture: 'salad',
      groups: bowl,
      featured: true,
      tags: ['gluten-free'],
      diet: 'gluten-free',
    },
    {
      name: 'Harvest Grain Bowl',
      description: 'Roasted sweet potato, kale, toasted pecans and maple mustard. Allergens: Tree Nuts',
      cost: 11.5,
      calories: [280, 1040],
      picture: 'sweet-potato',
      groups: bowl,
      tags: ['gluten-free'],
    },
    {
      name: 'Miso Noodle Bowl',
      description:
        'Springy noodles in a long-simmered miso broth with a soft egg and scallions. Allergens: Wheat, Soy, Egg',
      cost: 12.25,
      calories: [620, 890],
      picture: 'noodles',
      groups: [choose.heat, choose.extraToppings],
      tags: ['togo-fave'],
      labels: ['NYCHighSodium'],
      notFor: ['drivethru'],
      search: 'ramen soup',
    },
    {
      name: 'Coconut Curry Bowl',
      description: 'Slow yellow curry with carrots and potatoes beside a mound of rice. Allergens: Coconut',
      cost: 11.75,
      calories: [640, 980],
      picture: 'curry',
      groups: [choose.protein, choose.heat],
      diet: 'gluten-free',
      tags: ['gluten-free'],
    },
    {
      name: 'Citrus Shrimp Bowl',
      description: 'Grilled shrimp, orange, avocado and pickled onion over greens. Allergens: Shellfish',
      cost: 13.5,
      calories: [390, 820],
      picture: 'shrimp',
      groups: [choose.grains, choose.extraToppings, choose.dressing],
    },
    {
      name: 'Falafel Crunch Bowl',
      description: 'Green falafel, chopped salad, olives and lemon tahini. Allergens: Sesame',
      cost: 11.25,
      calories: [430, 930],
      picture: 'falafel',
      groups: [choose.grains, choose.extraToppings, choose.dressing],
      diet: 'vegan',
      tags: ['togo-fave'],
    },
    {
      name: 'Sesame Broccoli Bowl',
      description:
        'Charred broccoli, garlic and sesame on brown rice. Simple, and hard to put down. Allergens: Sesame, Soy',
      cost: 10.5,
      calories: [460, 900],
      picture: 'broccoli',
      groups: [choose.protein, choose.heat],
    },
    {
      name: 'Steak & Rice Bowl',
      description: 'Seared steak, charred scallions and a fried egg on rice. Allergens: Egg, Soy',
      cost: 14.25,
      calories: [690, 1040],
      picture: 'steak',
      groups: [choose.doneness, choose.extraToppings],
    },
    {
      name: 'Build-Your-Own Noodles',
      description:
        'Pick the noodle, then what it wears. Tossed in the pan to order. Allergens: Wheat, Milk, Peanuts',
      cost: 10.25,
      calories: [0, 810],
      picture: 'spaghetti',
      groups: [combo.noodles],
      metadata: { 'pdp-form': 'accordion' },
      search: 'pasta',
    },
  ],
};
