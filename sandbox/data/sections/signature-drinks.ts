/*
 * Defines the cold drinks, whose groups are partly made by calls and not just looked up. Those
 * calls to choose.cups, choose.way and choose.ways run while this module loads, after options.ts
 * has been evaluated. No drink has a cost of its own; each reaches its sizes through choose.cups,
 * directly or inside a way.
 */
import * as choose from '../options.ts';
import type { Section } from './section.ts';

/**
 * The cups are made once and both milk teas share the result, so they have the same sizes and the
 * same group objects. A milk tea with another price or other numbers needs its own choose.cups
 * call, as the drinks further down have.
 */
const coldDrink = [choose.cups(4.25, [280, 350, 430]), choose.pearls, choose.ice];

/**
 * Two drinks nest their groups: choose.ways holds alternatives, and each way brings its own cups
 * and extras. The strawberry refresher passes 4.45 to choose.cups with ice and 4.95 without, and
 * has no separate choose.ice, since the way already settles that. In the latte, only the cold brew
 * way offers choose.sweetener. One way in each pair is marked usual.
 */
export const signatureDrinks: Section = {
  name: 'Signature Drinks',
  metadata: { 'color-primary': '#e31b23' },
  description: 'Milk teas, cold brews and refreshers, shaken to order.',
  picture: 'cup',
  dishes: [
    {
      name: 'Brown Sugar Milk Tea',
      description:
        'Black tea and whole milk over warm brown sugar syrup, shaken hard and poured over ice. Allergens: Milk',
      calories: [0, 640],
      picture: 'milk-tea',
      groups: coldDrink,
      featured: true,
      search: 'boba bubble tea tapioca',
    },
    {
      name: 'Toasted Coconut Milk Tea',
      description:
        'Oolong, coconut milk and a spoon of toasted flakes that stay crisp to the last sip. Allergens: Coconut',
      calories: [0, 620],
      picture: 'coconut',
      groups: coldDrink,
      diet: 'vegan',
      search: 'boba bubble tea',
    },
    {
      name: 'Strawberry Hibiscus Refresher',
      description: 'Tart hibiscus tea with crushed strawberries and a squeeze of lime.',
      calories: [0, 210],
      picture: 'refresher',
      groups: [
        choose.ways(
          'refreshers',
          choose.way('Refresher With Ice', [choose.cups(4.45, [90, 120, 160], true), choose.pearls], {
            usual: true,
          }),
          choose.way('Refresher Without Ice', [choose.cups(4.95, [110, 150, 210], true), choose.pearls]),
        ),
      ],
      diet: 'vegan',
    },
    {
      name: 'Mango Passion Refresher',
      description: 'Ripe mango and passion fruit over green tea. Tastes like the first day off.',
      calories: [0, 230],
      picture: 'mango',
      groups: [choose.cups(4.45, [100, 140, 190]), choose.ice, choose.pearls],
      diet: 'vegan',
    },
    {
      name: 'Iced Latte, Your Way',
      description: 'Two bold shots or twenty-hour cold brew, over ice and the milk you like. Allergens: Milk',
      calories: [0, 340],
      picture: 'cup',
      groups: [
        choose.ways(
          'espresso-cold-brew',
          choose.way('Iced Espresso', [choose.cups(4.75, [110, 150, 190]), choose.milk], { usual: true }),
          choose.way('Twenty-Hour Cold Brew', [
            choose.cups(4.55, [80, 110, 150]),
            choose.milk,
            choose.sweetener,
          ]),
        ),
      ],
      search: 'coffee cold brew',
    },
    {
      name: 'Hand-Squeezed Lemonade',
      description: 'Three lemons, cane sugar, cold water. That is the whole recipe.',
      calories: [0, 260],
      picture: 'lemon',
      groups: [choose.cups(3.75, [120, 170, 230], true), choose.ice],
      diet: 'vegan',
    },
    {
      name: 'Watermelon Cooler',
      description: 'Pressed watermelon with mint and a pinch of sea salt. Summer, at any time of year.',
      calories: [0, 180],
      picture: 'watermelon',
      groups: [choose.cups(4.25, [80, 110, 150]), choose.ice],
      diet: 'vegan',
    },
    {
      name: 'Iced Mate & Lime',
      description: 'Grassy yerba mate, lime and a little honey for long afternoons.',
      calories: [0, 150],
      picture: 'mate',
      groups: [choose.cups(3.95, [60, 90, 120]), choose.ice, choose.sweetener],
      diet: 'vegetarian',
    },
  ],
};
