import * as combo from './combos.ts';
import * as choose from './options.ts';

export interface Dish {
  name: string;
  description: string;
  /** Nothing when the size sets the price. */
  cost?: number;
  /** Without its options, and with everything on it; null when nobody counted. */
  calories: [least: number | null, most: number];
  picture?: string;
  groups?: choose.Group[];
  featured?: true;
  /** Offered beside a filled bag. */
  extra?: true;
  tags?: ('gluten-free' | 'togo-fave')[];
  diet?: 'vegan' | 'vegetarian' | 'gluten-free';
  /** Other words that find the dish. */
  search?: string;
  /** When it is sold: weekdays, weekends or everyday, with times as "HH:mm". */
  served?: { day: string; startTime: string; endTime: string };
  /** Ways to get the food that it would not survive. */
  notFor?: string[];
  quantity?: [least: number, most: number];
  labels?: string[];
  /** Put into the bag with it: a dish, how many of it, and its options. */
  comesWith?: [name: string, quantity: number, ...options: string[]];
  metadata?: Record<string, string>;
}

export interface Section {
  name: string;
  description: string;
  picture: string;
  metadata?: Record<string, string>;
  dishes: Dish[];
}

const coldDrink = [choose.cups(4.25, [280, 350, 430]), choose.pearls, choose.ice];
const burger = [choose.doneness, choose.burgerExtras, choose.sides];
const bowl = [choose.grains, choose.protein, choose.extraToppings, choose.dressing];

export const sections: Section[] = [
  {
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
        description:
          'Two bold shots or twenty-hour cold brew, over ice and the milk you like. Allergens: Milk',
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
  },
  {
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
  },
  {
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
        description:
          'The golden ones, with blueberries that burst on the griddle. Allergens: Wheat, Milk, Egg',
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
  },
  {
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
  },
  {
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
  },
  {
    name: 'Soups & Sides',
    metadata: { 'color-primary': '#e31b23' },
    description: 'Fries, slaw and a pot that changes every day.',
    picture: 'fries',
    dishes: [
      {
        name: 'Sea Salt Fries',
        description: 'Cut this morning, fried twice, salted once.',
        cost: 3.95,
        calories: [340, 940],
        picture: 'fries',
        groups: [choose.sauces],
        extra: true,
        diet: 'vegan',
      },
      {
        name: 'Soup of the Day',
        description: 'Ask what is in the pot, or let it surprise you. Served with bread.',
        calories: [0, 310],
        picture: 'soup',
        groups: [choose.portion([4.95, 210], [6.75, 310])],
      },
      {
        name: 'Roasted Corn & Chili Butter',
        description: 'Charred on the grill, brushed with butter and lime. Allergens: Milk',
        cost: 4.5,
        calories: [190, 190],
        picture: 'corn',
        tags: ['gluten-free'],
        diet: 'vegetarian',
      },
      {
        name: 'Chicken Dumplings',
        description: 'Five, folded by hand, steamed and then crisped. Allergens: Wheat, Soy',
        cost: 6.95,
        calories: [360, 660],
        picture: 'dumpling',
        groups: [choose.sauces],
      },
      {
        name: 'Sweet Potato Wedges',
        extra: true,
        description: 'Roasted until the corners caramelize.',
        cost: 4.25,
        calories: [280, 880],
        picture: 'sweet-potato',
        groups: [choose.sauces],
        diet: 'vegan',
      },
      {
        name: 'Quick-Pickled Cucumber',
        description: 'Rice vinegar, dill and ten patient minutes.',
        cost: 2.95,
        calories: [20, 20],
        picture: 'cucumber',
        diet: 'vegan',
      },
      {
        name: 'Marinated Olives',
        description: 'Green olives with orange peel and thyme, served warm.',
        cost: 3.95,
        calories: [160, 160],
        picture: 'olive',
        tags: ['gluten-free'],
        diet: 'vegan',
      },
      {
        name: 'Soft Pretzel & Mustard',
        description: 'Warm, dark and salty, with whole-grain mustard. Allergens: Wheat, Mustard',
        cost: 4.75,
        calories: [390, 390],
        picture: 'pretzel',
        diet: 'vegan',
      },
      {
        name: 'Garlic Flatbread',
        description: 'Blistered in the oven and brushed with garlic oil. Allergens: Wheat',
        cost: 3.95,
        calories: [310, 310],
        picture: 'flatbread',
        diet: 'vegan',
      },
      {
        name: 'Dumpling Sampler',
        description:
          'Four to eight, paid by the piece, with black vinegar on the side. Allergens: Wheat, Soy, Shellfish',
        calories: [0, 560],
        picture: 'dumpling',
        groups: [combo.dumplings],
      },
      {
        name: 'Buttermilk Tenders',
        description:
          'Four, brined overnight and fried crisp. We add a dip pot of hot honey for 50 cents. Allergens: Wheat, Milk',
        cost: 7.95,
        calories: [520, 520],
        picture: 'drumstick',
        comesWith: ['Dip Pot', 1, 'Hot Honey'],
        search: 'chicken',
      },
      {
        name: 'Dip Pot',
        description: 'Made here every morning, for whatever you like to dunk.',
        cost: 0.5,
        calories: [0, 100],
        picture: 'honey',
        groups: [combo.dip],
      },
    ],
  },
  {
    name: 'Sweets',
    metadata: { 'color-primary': '#e31b23' },
    description: 'Soft serve, pies and one very good cookie.',
    picture: 'soft-serve',
    dishes: [
      {
        name: 'One Very Good Cookie',
        description:
          'Brown butter, dark chocolate, sea salt. We tried making two; this one won. Allergens: Wheat, Milk, Egg',
        cost: 2.75,
        calories: [310, 310],
        picture: 'cookie',
        extra: true,
        quantity: [1, 24],
      },
      {
        name: 'Vanilla Soft Serve',
        description: 'Real vanilla, a tall swirl, no patience needed. Allergens: Milk',
        cost: 3.5,
        calories: [190, 270],
        picture: 'soft-serve',
        groups: [choose.coneOrCup],
        extra: true,
        notFor: ['delivery', 'dispatch'],
        search: 'ice cream',
      },
      {
        name: 'Caramel Pudding',
        description: 'Set cream under a pool of dark caramel. Allergens: Milk, Egg',
        cost: 4.25,
        calories: [260, 260],
        picture: 'pudding',
        tags: ['gluten-free'],
      },
      {
        name: 'Birthday Cupcakes',
        description:
          'Vanilla cake, pink frosting, every sprinkle we have. Sold from four on. Allergens: Wheat, Milk, Egg',
        cost: 3.25,
        calories: [340, 340],
        picture: 'cupcake',
        quantity: [4, 24],
      },
      {
        name: 'Cherry Hand Pie',
        extra: true,
        description: 'Sour cherries in a crust that leaves evidence. Allergens: Wheat, Milk',
        cost: 4.5,
        calories: [380, 380],
        picture: 'pie',
      },
      {
        name: 'Strawberry Shortcake',
        description: 'Sponge, cream and strawberries, a slice as it should be. Allergens: Wheat, Milk, Egg',
        cost: 5.25,
        calories: [420, 420],
        picture: 'shortcake',
      },
      {
        name: 'Chocolate Glazed Doughnut',
        extra: true,
        description: 'Fried before dawn. Usually gone by noon. Allergens: Wheat, Milk, Egg',
        cost: 2.95,
        calories: [360, 360],
        picture: 'doughnut',
        quantity: [1, 12],
      },
      {
        name: 'Chocolate-Dipped Banana',
        description: 'Frozen, dipped, rolled in peanuts. Allergens: Milk, Peanuts',
        cost: 3.25,
        calories: [230, 230],
        picture: 'banana',
        tags: ['gluten-free'],
      },
      {
        name: 'Sundae for Two',
        description: 'Three scoops, two spoons, one cherry. Allergens: Milk',
        cost: 7.95,
        calories: [640, 640],
        picture: 'ice-cream',
        notFor: ['delivery', 'dispatch', 'curbside'],
      },
      {
        name: 'Half-Dozen Doughnuts',
        description: 'Choose up to three glazes and we share out the six. Allergens: Wheat, Milk, Egg',
        cost: 14.5,
        calories: [0, 2280],
        picture: 'doughnut',
        groups: [combo.glazes],
        quantity: [1, 5],
      },
      {
        name: "Baker's Surprise",
        description: 'Whatever came out of the oven last. Too quick for a photo. Allergens: Wheat, Milk, Egg',
        cost: 3.5,
        calories: [300, 420],
      },
    ],
  },
  {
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
  },
  {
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
  },
  {
    name: 'Would You Like Cutlery?',
    description: 'Only when you need it.',
    picture: 'cutlery',
    metadata: { display: 'hidden' },
    dishes: [
      {
        name: 'Cutlery Set',
        description: 'Fork, knife and napkin, made of wood and paper.',
        cost: 0,
        calories: [null, 0],
        picture: 'cutlery',
        quantity: [1, 20],
        metadata: { 'auto-add': 'true' },
      },
      {
        name: 'Chopsticks',
        description: 'A pair of bamboo chopsticks.',
        cost: 0,
        calories: [null, 0],
        picture: 'chopsticks',
        quantity: [1, 20],
        metadata: { 'auto-add': 'true' },
      },
    ],
  },
];
