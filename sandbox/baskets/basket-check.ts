/** Whether a basket can be ordered as it is. */
import { lineOf, wishFor } from './basket-lines.ts';
import { totalsOf } from './basket-totals.ts';
import { type Basket, orderingAt, questionsOf } from './baskets.ts';
import { checkAddress, checkTime, isDelivery, isOpen } from './handoff.ts';
import { servedAt } from '../catalogue/menu.ts';
import { refuse } from '../server/refusals.ts';
import { isOverloaded, nowAt } from '../catalogue/restaurants.ts';

/** Refuses a basket that can't be ordered as it is. */
export function check(basket: Basket) {
  const { restaurant, lines, mode, address, timemode, timewanted } = basket;
  // Looks the restaurant up again although `openBasket` did so, because it may have stopped taking
  // orders while the basket was open.
  orderingAt(restaurant.id);
  for (const line of lines) {
    // Each line is built anew from the menu, so quantity, options and availability are judged for
    // the basket's present mode. The new line is thrown away and the basket keeps its own.
    const { product } = lineOf(restaurant.id, mode, wishFor(line));
    if (!servedAt(product, timewanted ?? nowAt(restaurant)))
      refuse(`${product.name} isn't served at that time.`);
  }
  // A wanted time is judged by `checkTime` alone, so a restaurant that is closed or overloaded now
  // still takes an order for later. The other branches are for baskets without a time.
  if (timewanted) checkTime(restaurant, mode, timewanted);
  else if (timemode === 'advance') refuse('Please choose a time for your order.');
  else if (!isOpen(restaurant, mode))
    refuse(`${restaurant.name} is closed right now. Please choose a later time.`);
  else if (isOverloaded(restaurant))
    refuse(`${restaurant.name} is very busy right now. Please choose a later time.`, 210);
  if (!isDelivery(mode)) return;
  if (!address) refuse('Please enter a delivery address.');
  checkAddress(restaurant, address);
  const { subtotal } = totalsOf(basket);
  // The minimum is held against the subtotal before discounts. An empty basket passes, and
  // `checkComplete` is what refuses it.
  if (lines.length && subtotal < restaurant.minimumdeliveryorder)
    refuse(`Delivery from ${restaurant.name} starts at $${restaurant.minimumdeliveryorder.toFixed(2)}.`);
}

/** As `check`, with what only matters once the guest orders. */
export function checkComplete(basket: Basket) {
  if (!basket.lines.length) refuse('Your bag is empty.');
  check(basket);
  // Null and an empty answer both count as open. Only the first open question is named, and only
  // curbside orders are stopped by it.
  const open = questionsOf(basket).find(({ isrequired, value }) => isrequired && !value);
  if (basket.mode === 'curbside' && open) refuse(`Please tell us: ${open.label}.`);
}
