/** What guests can choose about a dish, in groups that the products share. */

export interface Choice {
  /**
   * Doubles as the key by which meals in regulars.ts pick options, so a renamed choice has to be
   * renamed there as well. It is not unique across groups: Wildflower Honey is both a sweetener
   * and a spread for toast.
   */
  name: string;
  /**
   * In dollars, added to what the dish costs; 0 means included. Under a size it is the whole
   * price.
   */
  cost: number;
  /**
   * Can be negative: No Onion in burgerExtras takes 5 away.
   */
  calories: number;
  /**
   * A bare name without folder or extension, such as 'cheese'. Several choices go without one, so
   * a reader must cope with its absence.
   */
  picture?: string;
  /** Chosen until the guest says otherwise. */
  usual?: true;
  /**
   * Further questions that belong to this choice alone. Choice and Group refer to each other, so
   * code that walks them has to recurse. Groups such as bread and milk are shared objects:
   * changing one in place would change it under every dish that holds it.
   */
  groups?: Group[];
}

export interface Group {
  /**
   * Not an identifier: 'Fillings', 'Spread' and 'Dressing' each name two different groups.
   */
  name: string;
  /**
   * Free text. Only upTo derives it from the number it sets; elsewhere the hint and the bounds
   * have to be changed together by hand.
   */
  hint?: string;
  /**
   * Any string compiles, so a misspelt layout is not caught by the type check.
   */
  layout?: string;
  /**
   * Values are text even for switches, as in 'true' on toast.
   */
  metadata?: Record<string, string>;
  /**
   * True or absent, never false. It is separate from fewest: spread in combos.ts has a fewest of 1
   * without this mark.
   */
  required?: true;
  /** The fewest options that must be chosen. */
  fewest?: number;
  /** The most options that can be chosen. */
  options?: number;
  /** Options can be taken more than once: how often each at least and at most, and the least and the most of all together. */
  counted?: { leastEach?: number; each: number; least?: number; most: number };
  choices: Choice[];
}

type More = Pick<Choice, 'picture' | 'usual' | 'groups'>;
/**
 * The extras are spread last, but More leaves out name, cost and calories, so they can't replace
 * the three positional values. A field that isn't passed stays absent from the result.
 */
export const choice = (name: string, cost: number, calories: number, more: More = {}): Choice => ({
  name,
  cost,
  calories,
  ...more,
});
/**
 * Lets a choice be marked with the shorthand { usual }. As a const it has the type true, which the
 * field demands; a let would widen to boolean and be refused.
 */
export const usual = true;

/**
 * Sets no numbers: required and the hint carry the rule. Where no choice is marked usual, as in
 * protein or bread, the guest has to answer.
 */
const one = (name: string, ...choices: Choice[]): Group => ({
  name,
  hint: 'Choose 1',
  layout: 'accordion',
  required: true,
  choices,
});

/**
 * The number goes into both the hint and the limit, so they can't drift apart: upTo(3, …) reads
 * 'Choose up to 3'. With neither required nor fewest set, choosing nothing is valid.
 */
export const upTo = (options: number, name: string, ...choices: Choice[]): Group => ({
  name,
  hint: `Choose up to ${options}`,
  layout: 'accordion',
  options,
  choices,
});

/** Sizes shown as pills. The product itself costs nothing then: its price is the size's. */
const sizes = (...choices: Choice[]): Group => ({
  name: 'Size',
  layout: 'pill-layout',
  required: true,
  choices,
});

/**
 * Required but already answered by its only choice, which is usual. The straw question hangs below
 * it and is optional.
 */
const foamCup: Group = {
  name: 'Cup',
  metadata: { display: 'kelvo-disclaimer' },
  required: true,
  choices: [
    choice('Foam Cup', 0, 0, {
      usual,
      groups: [{ name: 'No Straw', options: 1, choices: [choice('No Straw', 0, 0)] }],
    }),
  ],
};

/** Small, medium and large, 70 cents and 80 calories apart unless the calories say otherwise. */
export function cups(cost: number, calories: [number, number, number], inFoam = false): Group {
  // One foamCup object serves all three sizes. Without foam the key groups is still set, to
  // undefined, so test its value and not its presence. As Medium is usual, cups(4, …) offers 4,
  // 4.7 and 5.4 and starts at 4.7.
  const groups = inFoam ? [foamCup] : undefined;
  return sizes(
    choice('Small', cost, calories[0], { groups }),
    choice('Medium', cost + 0.7, calories[1], { usual, groups }),
    choice('Large', cost + 1.4, calories[2], { groups }),
  );
}

export const pearls = upTo(
  3,
  'Toppings',
  choice('Blueberry Pearls', 0.75, 90, { picture: 'blueberries' }),
  choice('Coconut Jelly', 0.75, 60, { picture: 'coconut' }),
  choice('Caramel Pudding', 0.95, 110, { picture: 'pudding' }),
  choice('Sweet Red Beans', 0.65, 70, { picture: 'beans' }),
);

export const ice = one(
  'Ice',
  choice('Regular Ice', 0, 0, { usual, picture: 'ice' }),
  choice('Less Ice', 0, 0, { picture: 'ice' }),
  choice('No Ice', 0, 0, { picture: 'ice' }),
);

export const milk = one(
  'Milk',
  choice('Whole Milk', 0, 0, { usual, picture: 'milk' }),
  choice('Oat Milk', 0.6, 20, { picture: 'oats' }),
  choice('Coconut Milk', 0.6, 10, { picture: 'coconut' }),
);

export const sweetener = upTo(
  2,
  'Sweetener',
  choice('Brown Sugar', 0, 40, { picture: 'pudding' }),
  choice('Wildflower Honey', 0.5, 60, { picture: 'honey' }),
);

/** One drink in two ways, as tabs; each has choices of its own. */
export const ways = (kind: 'refreshers' | 'espresso-cold-brew', first: Choice, second: Choice): Group => ({
  name: 'Your Way',
  metadata: { 'group-top': kind },
  required: true,
  choices: [first, second],
});
/**
 * Costs nothing itself, as the price sits on the product or in the nested groups. The groups
 * argument comes after the spread and so wins over any groups in more.
 */
export const way = (name: string, groups: Group[], more: More = {}) =>
  choice(name, 0, 0, { ...more, groups });

/**
 * Half and Half is the mean of the other two, (210 + 20) / 2 = 115 calories, and has to follow
 * when either changes.
 */
export const grains = one(
  'Base',
  choice('Brown Rice', 0, 210, { usual, picture: 'rice' }),
  choice('Crisp Greens', 0, 20, { picture: 'lettuce' }),
  choice('Half and Half', 0, 115, { picture: 'salad' }),
);

export const protein = one(
  'Protein',
  choice('Grilled Chicken', 0, 160, { picture: 'drumstick' }),
  choice('Crispy Falafel', 0, 190, { picture: 'falafel' }),
  choice('Citrus Shrimp', 2.5, 120, { picture: 'shrimp' }),
  choice('Seared Steak', 3.25, 210, { picture: 'steak' }),
);

export const dressing = one(
  'Dressing',
  choice('Dressing on the Bowl', 0, 120, { usual, picture: 'lemon' }),
  choice('Dressing on the Side', 0, 120, { picture: 'lemon' }),
  choice('No Dressing', 0, 0),
);

/** Chosen in a sheet of their own, three in all, an option twice at most. */
export const extraToppings: Group = {
  name: 'Extra Toppings',
  layout: 'render-children-modal',
  metadata: { 'modifier-image': '/media/menu/salad.webp' },
  counted: { each: 2, most: 3 },
  choices: [
    choice('Avocado (Half)', 1.5, 120, { picture: 'avocado' }),
    choice('Soft Egg', 1.5, 70, { picture: 'egg' }),
    choice('Roasted Corn', 0, 60, { picture: 'corn' }),
    choice('Aged Cheddar (Contains milk)', 0.75, 110, { picture: 'cheese' }),
    choice('Smoked Bacon (2 strips)', 1.75, 90, { picture: 'bacon' }),
    choice('Pickled Cucumber', 0, 10, { picture: 'cucumber' }),
    choice('Warm Side (Soup, noodles or fries)', 0, 0, {
      picture: 'soup',
      groups: [
        {
          name: 'Warm Side',
          layout: 'render-option-as-child',
          required: true,
          choices: [
            choice('Cup of Soup', 2.5, 140, { picture: 'soup' }),
            choice('Sesame Noodles', 2.75, 230, { picture: 'noodles' }),
            choice('Small Fries', 1.95, 220, { picture: 'fries' }),
          ],
        },
      ],
    }),
  ],
};

export const bread = one(
  'Bread',
  choice('Country Loaf', 0, 180, { picture: 'bread' }),
  choice('Baguette', 0, 210, { picture: 'baguette' }),
  choice('Warm Flatbread', 0.5, 190, { picture: 'flatbread' }),
);

/** One whole side, or two halves. */
export const sides: Group = {
  name: 'Your Side',
  hint: 'Choose a side, or half and half',
  metadata: { sides: 'half-whole' },
  required: true,
  options: 2,
  counted: { each: 2, least: 2, most: 2 },
  choices: [
    choice('Sea Salt Fries', 0, 340, { picture: 'fries' }),
    choice('Garden Salad', 0, 90, { picture: 'salad' }),
    choice('Sweet Potato Wedges', 0.5, 280, { picture: 'sweet-potato' }),
    choice('Pickled Cucumber', 0, 20, { picture: 'cucumber' }),
  ],
};

export const doneness = one('Cooked', choice('A Little Pink', 0, 0, { usual }), choice('All the Way', 0, 0));

/**
 * No Onion is a choice like the others and so uses up one of the four places.
 */
export const burgerExtras = upTo(
  4,
  'Make It Yours',
  choice('Aged Cheddar', 0.95, 110, { picture: 'cheese' }),
  choice('Smoked Bacon', 1.75, 90, { picture: 'bacon' }),
  choice('Fried Egg', 1.5, 90, { picture: 'egg' }),
  choice('Roasted Chili', 0.75, 15, { picture: 'chili' }),
  choice('Avocado', 1.5, 120, { picture: 'avocado' }),
  choice('No Onion', 0, -5, { picture: 'onion' }),
);

export const eggs = one(
  'Eggs',
  choice('Sunny Side Up', 0, 0, { picture: 'egg' }),
  choice('Over Easy', 0, 0, { picture: 'egg' }),
  choice('Scrambled', 0, 20, { picture: 'egg' }),
);

/**
 * Butter is chosen from the start and counts toward the three, which leaves room for two more
 * until the guest removes it.
 */
export const pancakeExtras = upTo(
  3,
  'On Top',
  choice('Salted Butter', 0, 70, { usual, picture: 'butter' }),
  choice('Blueberries', 0.95, 25, { picture: 'blueberries' }),
  choice('Sliced Banana', 0.75, 50, { picture: 'banana' }),
  choice('Chocolate Shavings', 0.75, 80, { picture: 'chocolate' }),
);

/**
 * Two portions of one filling are enough, but four need at least two kinds, because each stops at
 * 2.
 */
export const fillings: Group = {
  name: 'Fillings',
  hint: 'Choose 2 to 4',
  required: true,
  counted: { each: 2, least: 2, most: 4 },
  choices: [
    choice('Aged Cheddar', 0, 110, { picture: 'cheese' }),
    choice('Charred Broccoli', 0, 15, { picture: 'broccoli' }),
    choice('Sweet Pepper', 0, 10, { picture: 'pepper' }),
    choice('Tomato', 0, 10, { picture: 'tomato' }),
    choice('Smoked Bacon', 1, 90, { picture: 'bacon' }),
    choice('Avocado', 1.25, 120, { picture: 'avocado' }),
  ],
};

/**
 * Only Country Toast opens the spread, so a croissant or no toast asks for nothing more. The
 * sibling mark stands twice, as a metadata key here and as the layout of the nested group.
 */
export const toast: Group = {
  name: 'Toast',
  metadata: { 'render-nested-options-as-sibling': 'true' },
  required: true,
  choices: [
    choice('Country Toast', 0, 160, {
      usual,
      picture: 'bread',
      groups: [
        {
          name: 'Spread',
          layout: 'render-nested-options-as-sibling',
          options: 1,
          choices: [
            choice('Salted Butter', 0, 70, { picture: 'butter' }),
            choice('Wildflower Honey', 0.5, 60, { picture: 'honey' }),
          ],
        },
      ],
    }),
    choice('Croissant', 1.25, 270, { picture: 'croissant' }),
    choice('No Toast', 0, 0),
  ],
};

export const heat = one(
  'Heat',
  choice('Mild', 0, 0, { usual, picture: 'pepper' }),
  choice('Medium', 0, 0, { picture: 'chili' }),
  choice('Hot', 0, 0, { picture: 'chili' }),
);

/**
 * May be skipped, since neither least nor required is set. One dip stops at 4, so reaching 6 takes
 * a second kind, such as 4 + 2.
 */
export const sauces: Group = {
  name: 'Dips',
  hint: 'Choose up to 6',
  counted: { each: 4, most: 6 },
  choices: [
    choice('House Ketchup', 0, 20, { picture: 'tomato' }),
    choice('Garlic Aioli', 0, 100, { picture: 'garlic' }),
    choice('Hot Honey', 0.5, 60, { picture: 'honey' }),
  ],
};

/**
 * Each pair is cost, then calories, spread into the matching parameters of choice. Swapped numbers
 * would still compile. portion([4, 300], [6, 450]) gives Regular at 4, chosen at first, and Large
 * at 6.
 */
export const portion = (small: [number, number], large: [number, number]) =>
  sizes(choice('Regular', ...small, { usual }), choice('Large', ...large));

export const coneOrCup = one(
  'Served in',
  choice('Waffle Cone', 0, 80, { usual, picture: 'soft-serve' }),
  choice('Cup', 0, 0, { picture: 'ice-cream' }),
);
