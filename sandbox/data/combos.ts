/** Groups of the dishes that are put together from parts: pairs, boxes and platters. */
import { type Choice, type Group, bread, choice, milk, sweetener, upTo, usual } from './options.ts';

/**
 * Sets both bounds to 1 and leaves out required, hint and layout, so a caller that wants those
 * spreads the result and adds them. That is how cheese and spread end up with the same numbers but
 * different marks. Compare one() in options.ts, which marks the group required and gives no
 * numbers.
 */
const exactlyOne = (name: string, ...choices: Choice[]): Group => ({ name, fewest: 1, options: 1, choices });

/**
 * Asks for an answer twice over: fewest 1 comes from exactlyOne, and required is added after the
 * spread. The nested list of choices is kept as it is, with Aged Cheddar chosen at the start.
 */
export const cheese: Group = {
  ...exactlyOne(
    'Cheese',
    choice('Aged Cheddar', 0, 110, { usual, picture: 'cheese' }),
    choice('Swiss', 0, 100, { picture: 'cheese' }),
    choice('Whipped Goat Cheese', 0.75, 80, { picture: 'butter' }),
  ),
  required: true,
};

/** Not marked as required: only its numbers ask for an answer. */
export const spread: Group = {
  ...exactlyOne(
    'Spread',
    choice('Tomato Jam', 0, 30, { usual, picture: 'tomato' }),
    choice('Garlic Aioli', 0, 100, { picture: 'garlic' }),
    choice('Smashed Avocado (Half)', 1.5, 120, { picture: 'avocado' }),
  ),
  hint: 'Choose 1',
  layout: 'accordion',
};

/**
 * Reached only through the Three-Cheese Melt in halfSandwich, where it follows the bread. upTo
 * sets no lower bound, so a melt with nothing added is complete; the dearest pair is onions and
 * bacon, 0.5 + 1.75 = 2.25.
 */
const meltExtras = upTo(
  2,
  'Melted In',
  choice('Sliced Tomato', 0, 10, { picture: 'tomato' }),
  choice('Slow Onions', 0.5, 40, { picture: 'onion' }),
  choice('Smoked Bacon (2 strips)', 1.75, 90, { picture: 'bacon' }),
);

/** Plain rows that ask for nothing more, for one group and for two. */
export const halfSandwich: Group = {
  name: 'Half Sandwich',
  required: true,
  choices: [
    choice('Garden Pita', 0, 260, { picture: 'pita' }),
    choice('Turkey Club', 0, 220, { picture: 'sandwich', groups: [{ ...bread, options: 1 }] }),
    choice('Three-Cheese Melt', 0, 240, { picture: 'cheese', groups: [bread, meltExtras] }),
  ],
};

/**
 * Opens under Lemonade (16 oz) in drinks, so these figures come on top of that row's 2.75 and 120
 * calories. Classic is therefore 0 and 0, and Mango brings the drink to 3.25 and 160.
 */
const lemonades = exactlyOne(
  'Flavor',
  choice('Classic', 0, 0, { usual, picture: 'lemon' }),
  choice('Strawberry', 0.5, 30, { picture: 'strawberry' }),
  choice('Mango', 0.5, 40, { picture: 'mango' }),
);

/** The same as rows of an accordion. */
export const drinks = upTo(
  2,
  'Add a Drink',
  choice('Apple Juice', 1.75, 90, { picture: 'juice-box' }),
  choice('Lemonade (16 oz)', 2.75, 120, { picture: 'lemon', groups: [lemonades] }),
  choice('Iced Latte (12 oz)', 3.5, 110, { picture: 'cup', groups: [milk, sweetener] }),
);

/** Every further filling takes half of an earlier one's tacos. */
export const tacoFillings: Group = {
  name: 'Fillings',
  metadata: { sides: 'half-side' },
  required: true,
  counted: { each: 4, least: 4, most: 4 },
  choices: [
    choice('Citrus Chicken', 0, 180, { picture: 'drumstick' }),
    choice('Crispy Falafel', 0, 190, { picture: 'falafel' }),
    choice('Roasted Sweet Potato', 0, 150, { picture: 'sweet-potato' }),
    choice('Grilled Shrimp', 0.75, 160, { picture: 'shrimp' }),
    choice('Seared Steak', 1, 210, { picture: 'steak' }),
  ],
};

/** The six are shared out evenly among the glazes chosen. */
export const glazes: Group = {
  name: 'Glazes',
  metadata: { distribute: 'auto' },
  required: true,
  options: 3,
  counted: { each: 6, least: 6, most: 6 },
  choices: [
    choice('Dark Chocolate', 0, 360, { picture: 'chocolate' }),
    choice('Strawberry', 0, 340, { picture: 'strawberry' }),
    choice('Wildflower Honey', 0, 330, { picture: 'honey' }),
    choice('Toasted Coconut', 0.25, 380, { picture: 'coconut' }),
  ],
};

/**
 * Four bounds work together: a kind that is taken at all needs 2 to 6 pieces, and the whole plate
 * 4 to 8. So 2 + 2 passes and so does 4 of one kind, while 3 + 1 has the right total but breaks
 * leastEach. A full plate of 8 takes at least two kinds, since one stops at 6.
 */
export const dumplings: Group = {
  name: 'Dumplings (2 or more of a kind)',
  required: true,
  counted: { leastEach: 2, each: 6, least: 4, most: 8 },
  choices: [
    choice('Ginger Chicken', 1.35, 70, { picture: 'drumstick' }),
    choice('Shrimp & Chive', 1.6, 60, { picture: 'shrimp' }),
    choice('Broccoli & Sesame', 1.25, 50, { picture: 'broccoli' }),
  ],
};

/**
 * Required, yet answered from the start because its single choice is usual. Without that mark a
 * guest would owe an answer to a group that is not shown. It also hangs below Spaghetti in
 * noodles, so a change here reaches that dish too.
 */
export const packing: Group = {
  name: 'Packed In',
  metadata: { display: 'hidden' },
  required: true,
  choices: [choice('Compostable Box', 0, 0, { usual, picture: 'basket' })],
};

/** Guests see this group all the same, and may do without the napkins. */
export const napkins: Group = {
  name: 'Comes With',
  metadata: { display: 'super-hidden' },
  options: 1,
  choices: [choice('Napkins for Two', 0, 0, { usual, picture: 'cutlery' })],
};

/**
 * Belongs to Spaghetti alone; Rice Noodles bring a dressing instead. None is fine, and two at
 * most: chicken with olives adds 2.5 + 0.75 = 3.25.
 */
const pastaToppings = upTo(
  2,
  'On Top',
  choice('Grated Parmesan', 0, 40, { picture: 'cheese' }),
  choice('Marinated Olives', 0.75, 50, { picture: 'olive' }),
  choice('Grilled Chicken', 2.5, 160, { picture: 'drumstick' }),
);

/** The only group of its dish: all further choices hang on the noodle. */
export const noodles: Group = {
  name: 'Noodles',
  required: true,
  choices: [
    choice('Spaghetti', 0, 380, {
      picture: 'spaghetti',
      groups: [
        exactlyOne(
          'Sauce',
          choice('Slow Tomato', 0, 110, { picture: 'tomato' }),
          choice('Garlic Butter', 0, 220, { picture: 'garlic' }),
        ),
        pastaToppings,
        packing,
      ],
    }),
    choice('Rice Noodles', 0.5, 340, {
      picture: 'noodles',
      groups: [
        {
          name: 'Dressing',
          required: true,
          choices: [
            choice('Peanut & Lime', 0, 180, { picture: 'peanuts' }),
            choice('Sweet Chili', 0, 90, { picture: 'chili' }),
            choice('House Secret', 0, 120),
            choice('No Dressing', 0, 0),
          ],
        },
      ],
    }),
  ],
};

/**
 * Nothing here is usual, so the guest has to pick before the group is answered. The names are
 * those of sauces in options.ts, but the rules differ: there the group may be skipped, dips can be
 * repeated, and Hot Honey costs 0.5 instead of nothing.
 */
export const dip: Group = {
  name: 'Dip',
  required: true,
  choices: [
    choice('House Ketchup', 0, 20, { picture: 'tomato' }),
    choice('Garlic Aioli', 0, 100, { picture: 'garlic' }),
    choice('Hot Honey', 0, 60, { picture: 'honey' }),
  ],
};
