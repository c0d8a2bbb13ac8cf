/** Guests whose orders and favourites show every state that the order screens know. */
import type { Line } from '../baskets/basket-lines.ts';
import { totalsOf } from '../baskets/basket-totals.ts';
import type { Order } from '../baskets/orders.ts';
import { nowAt } from '../catalogue/restaurants.ts';
import { home, type Meal, type Visit } from '../data/regulars.ts';
import { addMinutes } from '../server/times.ts';
import { addFavourite } from './guest-lists.ts';
import { addGuest, type Guest, nextId } from './people.ts';
import { linesOf, order } from './visits.ts';

const lakeview = 2101;
const neverClosed = 2103;
const holdsOrders = 2302;
const closedForGood = 2199;

const coffee: Meal = [['Flat White', 1]];
const burgers: Meal = [
  ['Vellani Smash® Burger', 2],
  ['Sea Salt Fries', 1],
];

const member = (first_name: string, last_name: string, email: string) =>
  addGuest({ first_name, last_name, email, phone: '7735550120', email_verified: true }, 'Welcome1!');

/** A line of a product that has left the menu. */
function discontinued(name: string): Line {
  const [{ product, ...line }] = linesOf(neverClosed, [['One Very Good Cookie', 1]]);
  const availability = { ...product.availability, isdisabled: true };
  const id = nextId();
  return { ...line, choices: [], product: { ...product, id, chainproductid: id, name, availability } };
}

/** Changes what an order held, and its sums with it. */
function amend(placed: Order, change: Partial<Order['basket']>): void {
  placed.totals = totalsOf(Object.assign(placed.basket, change));
}

/**
 * An order that was placed just now and is ready within the hour: today, since only then can the guest say "I'm here",
 * unless so little of the day is left that the order would be complete at once.
 */
function orderNow(guest: Guest, visit: Omit<Visit, 'on' | 'at'>): Order {
  const placed = order(guest, { ...visit, on: 0, at: '00:00' });
  const now = nowAt(placed.basket.restaurant);
  const usual = addMinutes(now, 45);
  const lastMinute = `${now.slice(0, 8)} 23:59`;
  const ready = usual > lastMinute && addMinutes(now, 5) <= lastMinute ? lastMinute : usual;
  return Object.assign(placed, { placed: now, ready });
}

/** Has an order in every state. */
function gus(email: string): Guest {
  const guest = member('Gus', 'Halloran', email);

  const seasonal = order(guest, { on: -30, at: '15:20', restaurant: neverClosed, meal: coffee });
  const gone = ['Pumpkin Latte', 'Maple Pecan Bar'].map(discontinued);
  amend(seasonal, { lines: [...seasonal.basket.lines, ...gone] });

  const feast = order(guest, {
    on: -6,
    at: '18:42',
    restaurant: neverClosed,
    mode: 'delivery',
    meal: [['Garden Pita Melt', 1], ['Cutlery Set', 3], ...burgers, ['One Very Good Cookie', 3]],
  });
  const cutlery = feast.basket.lines[1];
  cutlery.product = { ...cutlery.product, name: 'Utensils' };
  amend(feast, { coupon: 'WELCOME10' });

  order(guest, { on: -2, at: '08:30', restaurant: lakeview, meal: [['Avocado Toast', 1]] }).canceled = true;

  const held = orderNow(guest, { restaurant: holdsOrders, meal: [['Miso Noodle Bowl', 1]] });
  held.held = true;
  held.basket.timemode = 'manualfire';

  orderNow(guest, { restaurant: neverClosed, mode: 'curbside', meal: burgers });
  orderNow(guest, { restaurant: neverClosed, meal: coffee });
  return Object.assign(guest, { points: 820 });
}

/** A Champion with six orders, the first of them long ago, and two favourites of one name. */
function hana(email: string): Guest {
  const guest = member('Hana', 'Sato', email);
  for (const on of [-120, -60, -31, -9])
    order(guest, { on, at: '09:12', restaurant: neverClosed, meal: coffee });

  const tooFar = order(guest, { on: -4, at: '19:10', restaurant: 2105, mode: 'dispatch', meal: burgers });
  const hydePark = { building: null, streetaddress: '1453 E 53rd St', zipcode: '60615' };
  amend(tooFar, { address: { ...home, ...hydePark, id: 0 } });

  order(guest, { on: 2, at: '12:32', restaurant: neverClosed, mode: 'curbside', meal: burgers });

  const autumn = [...linesOf(neverClosed, [['Butter Croissant', 1]]), discontinued('Pumpkin Latte')];
  addFavourite(guest, 'Autumn morning', neverClosed, autumn);
  addFavourite(guest, 'The usual', neverClosed, linesOf(neverClosed, coffee));
  addFavourite(guest, 'The usual', neverClosed, linesOf(neverClosed, [['Turkey Club', 1]]));
  return Object.assign(guest, { points: 2600, lifetimePoints: 120_000, bankedDollars: 12 });
}

/** Has an order and a favourite at a restaurant that is gone. */
function ivan(email: string): Guest {
  const guest = member('Ivan', 'Petrov', email);
  const { basket } = order(guest, { on: -20, at: '13:05', restaurant: lakeview, meal: burgers });
  basket.restaurant = { ...basket.restaurant, id: closedForGood, extref: '199', name: 'Vellani Old Town' };
  addFavourite(guest, 'Old Town burgers', closedForGood, basket.lines);
  order(guest, { on: -1, at: '10:15', restaurant: lakeview, meal: coffee });
  return guest;
}

/** Has never ordered. */
const jo = (email: string) => member('Jo', 'Abara', email);

export const guestsWithOrders = { gus, hana, ivan, jo };
