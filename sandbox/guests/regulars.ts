/** The guests who are there from the start, made anew for every address that asks for one. */
import { anyLineOf } from '../baskets/basket-lines.ts';
import { openBasket } from '../baskets/baskets.ts';
import {
  favourites,
  home,
  type Meal,
  receipts,
  spending,
  type Visit,
  visits,
  work,
} from '../data/regulars.ts';
import { move } from '../wallet/gift-cards.ts';
import { addFavourite } from './guest-lists.ts';
import { isDelivery, minutesFor } from '../baskets/handoff.ts';
import { modifiersOf, productsOf } from '../catalogue/menu.ts';
import { place } from '../baskets/orders.ts';
import { addGuest, type Guest, nextId } from './people.ts';
import type { OptionGroupRecord } from '../server/records.ts';
import { nowAt, restaurantById } from '../catalogue/restaurants.ts';
import { earn, give } from '../loyalty/rewards.ts';
import { addMinutes, daysAhead } from '../server/times.ts';
import { saveCard, storedValueCardOf } from '../wallet/wallet.ts';

const password = 'Welcome1!';
const daysAgo = (days: number) => new Date(daysAhead(-days));
const inYears = (years: number) => String(new Date().getFullYear() + years).slice(-2);

function choicesOf(groups: OptionGroupRecord[], wanted: string[]): { choiceid: number; quantity: number }[] {
  return groups.flatMap(({ options, mandatory, minaggregatequantity }) => {
    const named = options.filter(({ name }) => wanted.includes(name));
    const usual = options.filter(({ isdefault }) => isdefault);
    const picked = [named, usual, mandatory ? options.slice(0, 1) : []].find((some) => some.length) ?? [];
    const quantity = picked.length === 1 ? (minaggregatequantity ?? 1) : 1;
    return picked.flatMap(({ id, modifiers }) => [
      { choiceid: id, quantity },
      ...choicesOf(modifiers, wanted),
    ]);
  });
}

function linesOf(restaurantId: number, meal: Meal) {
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

function order(guest: Guest, { on, at, restaurant, mode = 'pickup', meal }: Visit) {
  const basket = openBasket(restaurant, guest);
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
  const placed = place(basket);
  if (scheduled) return;
  Object.assign(placed, { ready, placed: addMinutes(ready, -minutesFor(mode)) });
  earn(guest, placed.totals.subtotal, basket.restaurant.name, daysAgo(-on));
}

function ann(email: string): Guest {
  const favourite = restaurantById(2101)?.extref;
  const guest = addGuest(
    {
      first_name: 'Ann',
      last_name: 'Moreno',
      email,
      phone: '7735550110',
      birthday: '1991-05-14',
      zip_code: '60657',
      email_verified: true,
      marketing_email_subscription: true,
      favourite_location_ids: favourite,
      favourite_store_numbers: favourite,
    },
    password,
  );
  for (const [days, dollars, store] of receipts) earn(guest, dollars, store, daysAgo(days));
  for (const visit of visits) order(guest, visit);
  for (const { name, restaurant, meal } of favourites) {
    addFavourite(guest, name, restaurant, linesOf(restaurant, meal));
  }
  const card = storedValueCardOf(guest);
  for (const [days, dollars, store] of spending) {
    move(card, dollars, dollars > 0 ? 'Increment' : 'Redeem', store, daysAgo(days));
  }
  saveCard(guest, { card_type: 'VIC', cc_4: '4417', expiry_month: '08', expiry_year: inYears(2) }, true);
  saveCard(guest, { card_type: 'MCC', cc_4: '8210', expiry_month: '11', expiry_year: inYears(1) }, false);
  give(guest, 401, 14);
  give(guest, 402, 28);
  give(guest, 403, 50, 'offline_only');
  return Object.assign(guest, {
    favouriteRestaurants: [2101],
    addresses: [home, work].map((address) => ({ ...address, id: nextId() })),
    points: 1500,
    bankedDollars: 4,
  });
}

const ben = (email: string) => addGuest({ first_name: 'Ben', last_name: 'Okafor', email }, password);

const cleo = (email: string) =>
  Object.assign(addGuest({ first_name: 'Cleo', last_name: 'Lindqvist', email }, password), {
    awaitsMigration: true,
  });

function dana(email: string): Guest {
  const guest = addGuest(
    { first_name: 'Dana', last_name: 'Whitfield', email, email_verified: true },
    password,
  );
  const card = { card_type: 'AXC', cc_4: '1005', expiry_month: '03', expiry_year: inYears(3) };
  saveCard(guest, card, true).isLocked = true;
  const namesake = { ...work, city: 'Evanston', zipcode: '60201' };
  return Object.assign(guest, {
    giftCardAccounts: [{ id: nextId(), number: '6035710000009032', balance: 25 }],
    addresses: [work, work, namesake].map((address) => ({ ...address, id: nextId() })),
    contactOptions: { ...guest.contactOptions, emailreceipts: 'false', optin: 'true' },
  });
}

/** The regular guest with this address, or a private copy for an address such as ann+anything@vellani.example. */
export function regularWith(email: unknown): Guest | undefined {
  const [, name] = /^(ann|ben|cleo|dana)(?:\+.+)?@vellani\.example$/i.exec(String(email)) ?? [];
  const make = name && { ann, ben, cleo, dana }[name.toLowerCase()];
  return make ? make(String(email)) : undefined;
}
