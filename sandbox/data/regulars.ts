/*
 * Supplies one guest's past: visits, favourites, two addresses, receipts and the movements on a
 * stored-value card. Everything is dated relative to today, so the history never grows old, but
 * the signs differ: visits count past days as negative, while receipts and spending count days ago
 * as positive. Meals point to products and options by name and to restaurants by id, and the
 * compiler checks neither. The card's loads and payments add up to 75 - 56.60 = 18.40.
 */
import type { Mode } from '../baskets/handoff.ts';

/** Products by name, each with its quantity and the options chosen; what else is required is taken as usual. */
export type Meal = [product: string, quantity: number, ...options: string[]][];

export interface Visit {
  /** Days from today; an order for a day to come is scheduled. */
  on: number;
  /**
   * A 24-hour 'HH:MM' without a zone.
   */
  at: string;
  /**
   * Has to be an id from cities in restaurants.ts.
   */
  restaurant: number;
  mode?: Mode;
  meal: Meal;
}

/**
 * Shared by two visits and a favourite, so an edit changes all three.
 */
const tea: Meal[number] = ['Brown Sugar Milk Tea', 2, 'Medium', 'Caramel Pudding'];
/**
 * Names a protein because that group has no usual choice to fall back on; the base can stay
 * unsaid, as Brown Rice is usual.
 */
const bowl: Meal[number] = [
  'Green Goddess Bowl',
  1,
  'Grilled Chicken',
  'Avocado (Half)',
  'Dressing on the Side',
];

/** Ann's orders, oldest first. */
export const visits: Visit[] = [
  { on: -62, at: '08:10', restaurant: 2103, mode: 'drivethru', meal: [['Flat White', 1]] },
  { on: -48, at: '12:40', restaurant: 2101, meal: [bowl] },
  {
    on: -40,
    at: '11:55',
    restaurant: 2102,
    meal: [
      ['Soup of the Day', 1],
      ['Garlic Flatbread', 1],
    ],
  },
  {
    on: -33,
    at: '18:20',
    restaurant: 2101,
    mode: 'delivery',
    meal: [
      ['Vellani Smash® Burger', 2],
      ['Sea Salt Fries', 1],
    ],
  },
  {
    on: -21,
    at: '09:05',
    restaurant: 2101,
    mode: 'curbside',
    meal: [
      ['Avocado Toast', 1],
      ['House Coffee', 2],
    ],
  },
  { on: -12, at: '13:15', restaurant: 2105, mode: 'dispatch', meal: [['Coconut Curry Bowl', 2]] },
  { on: -3, at: '12:30', restaurant: 2101, meal: [tea, bowl] },
  { on: 1, at: '12:15', restaurant: 2101, meal: [tea, ['One Very Good Cookie', 2]] },
];

export const favourites: { name: string; restaurant: number; meal: Meal }[] = [
  { name: 'Friday lunch', restaurant: 2101, meal: [tea, bowl] },
  {
    name: 'Slow Sunday',
    restaurant: 2103,
    meal: [
      ['Golden Short Stack', 1],
      ['Flat White', 2],
    ],
  },
];

export const home = {
  building: 'Apt 4',
  streetaddress: '612 W Wellington Ave',
  city: 'Chicago',
  state: 'IL',
  zipcode: '60657',
  phonenumber: '7735550110',
  specialinstructions: 'The bell says Moreno.',
};

/**
 * Has the same keys as home, with null where there is nothing to say.
 */
export const work = {
  building: null,
  streetaddress: '222 W Merchandise Mart Plaza',
  city: 'Chicago',
  state: 'IL',
  zipcode: '60654',
  phonenumber: '7735550110',
  specialinstructions: null,
};

/** Points for meals that were paid in a restaurant, oldest first. */
export const receipts: [daysAgo: number, dollars: number, store: string][] = [
  [112, 14.2, 'Vellani Lakeview'],
  [97, 8.75, 'Vellani Lincoln Park'],
  [81, 22.4, 'Vellani Lakeview'],
  [70, 11.05, 'Vellani Clybourn'],
];

/** What Ann's stored-value card saw, oldest first. */
export const spending: [daysAgo: number, dollars: number, store: string][] = [
  [70, 25, 'Vellani App'],
  [62, -6.85, 'Vellani Clybourn'],
  [55, -4.25, 'Vellani Lakeview'],
  [48, -8.15, 'Vellani Lakeview'],
  [41, 25, 'Vellani App'],
  [40, -4.25, 'Vellani Lincoln Park'],
  [33, -5.2, 'Vellani Lakeview'],
  [21, -8.9, 'Vellani Lakeview'],
  [14, 25, 'Gift Card'],
  [12, -11.15, 'Vellani Wicker Park'],
  [3, -7.85, 'Vellani Lakeview'],
];
