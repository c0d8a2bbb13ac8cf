/** Makes the orders that a guest of the stand-in has placed before. */
import { anyLineOf } from '../baskets/basket-lines.ts';
import { openBasket } from '../baskets/baskets.ts';
import { isDelivery, minutesFor } from '../baskets/handoff.ts';
import { place } from '../baskets/orders.ts';
import { modifiersOf, productsOf } from '../catalogue/menu.ts';
import { nowAt } from '../catalogue/restaurants.ts';
import { home, type Meal, type Visit } from '../data/regulars.ts';
import { earn } from '../loyalty/rewards.ts';
import type { OptionGroupRecord } from '../server/records.ts';
import { addMinutes, daysAhead } from '../server/times.ts';
import type { Guest } from './people.ts';

/**
 * Goes through the option groups of one level: options named in `wanted` win, else the defaults,
 * else the first option of a mandatory group; an optional group with neither adds nothing. Each
 * picked option's own modifier groups follow with the same `wanted` list, so a name matches at
 * whatever depth it sits.
 */
function choicesOf(groups: OptionGroupRecord[], wanted: string[]): { choiceid: number; quantity: number }[] {
  return groups.flatMap(({ options, mandatory, minaggregatequantity }) => {
    const named = options.filter(({ name }) => wanted.includes(name));
    const usual = options.filter(({ isdefault }) => isdefault);
    const picked = [named, usual, mandatory ? options.slice(0, 1) : []].find((some) => some.length) ?? [];
    // A single pick carries the group's whole minimum: one option in a group with a minimum of 2
    // gets quantity 2. Several picks count once each.
    const quantity = picked.length === 1 ? (minaggregatequantity ?? 1) : 1;
    return picked.flatMap(({ id, modifiers }) => [
      { choiceid: id, quantity },
      ...choicesOf(modifiers, wanted),
    ]);
  });
}

export function linesOf(restaurantId: number, meal: Meal) {
  const products = productsOf(restaurantId);
  return meal.map(([name, quantity, ...options]) => {
    const productid = products.find((product) => product.name === name)?.id ?? 0;
    return anyLineOf(restaurantId, {
      productid,
      quantity,
      choices: choicesOf(modifiersOf(productid), options),
    });
  });
}

export function order(guest: Guest, { on, at, restaurant, mode = 'pickup', meal }: Visit) {
  const basket = openBasket(restaurant, guest);
  // Only the day comes from the shifted clock, as its first 8 characters; the time of day is the
  // visit's own `at`. With `on` at -3 this is three days ago at that time.
  const ready = `${addMinutes(nowAt(basket.restaurant), on * 24 * 60).slice(0, 8)} ${at}`;
  const scheduled = on > 0;
  Object.assign(basket, {
    lines: linesOf(restaurant, meal),
    mode,
    tip: 2,
    timemode: scheduled ? 'advance' : 'asap',
    timewanted: scheduled ? ready : undefined,
    address: isDelivery(mode) ? { ...home, id: 0 } : undefined,
  });
  // The basket has to be filled before this, since the order is made from it.
  const placed = place(basket);
  if (scheduled) return placed;
  // A visit of today or earlier was placed as an order for now, so its times are set afterwards.
  // `placed` is counted back from `ready`: ready at 12:30 with 20 minutes of preparation means
  // placed at 12:10.
  Object.assign(placed, { ready, placed: addMinutes(ready, -minutesFor(mode)) });
  earn(guest, placed.totals.subtotal, basket.restaurant.name, new Date(daysAhead(on)));
  return placed;
}
