/** The guests who are there from the start, made anew for every address that asks for one. */
import { favourites, home, receipts, spending, visits, work } from '../data/regulars.ts';
import { move } from '../wallet/gift-cards.ts';
import { addFavourite } from './guest-lists.ts';
import { guestsAtCheckout } from './guests-at-checkout.ts';
import { guestsAtCounter } from './guests-at-counter.ts';
import { guestsWithOrders } from './guests-with-orders.ts';
import { guestsWithRewards } from './guests-with-rewards.ts';
import { guestsWithWallets } from './guests-with-wallets.ts';
import { linesOf, order } from './visits.ts';
import { addGuest, type Guest, nextId } from './people.ts';
import { restaurantById } from '../catalogue/restaurants.ts';
import { earn, give } from '../loyalty/rewards.ts';
import { daysAhead } from '../server/times.ts';
import { saveCard, storedValueCardOf } from '../wallet/wallet.ts';

/**
 * Builds ready-made guests on demand. `regularWith` reads a first name from an e-mail address,
 * picks the factory of that name and calls it with the address as given. Each factory adds a new
 * guest through `addGuest` and then fills in its history, cards and balances, so two calls with
 * the same address make two separate guests.
 */
const password = 'Welcome1!';
const daysAgo = (days: number) => new Date(daysAhead(-days));
/**
 * Two digits, counted from the current year so that the sample cards don't lapse: in 2030, two
 * years ahead gives "32".
 */
const inYears = (years: number) => String(new Date().getFullYear() + years).slice(-2);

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
  // The sample histories hold ages in days, so receipts and card movements keep their distance
  // from today whenever the guest is made.
  for (const [days, dollars, store] of receipts) earn(guest, dollars, store, daysAgo(days));
  for (const visit of visits) order(guest, visit);
  for (const { name, restaurant, meal } of favourites) {
    addFavourite(guest, name, restaurant, linesOf(restaurant, meal));
  }
  const card = storedValueCardOf(guest);
  for (const [days, dollars, store] of spending) {
    // The sign of the amount picks the kind of movement: above zero loads the card, anything else
    // redeems from it.
    move(card, dollars, dollars > 0 ? 'Increment' : 'Redeem', store, daysAgo(days));
  }
  saveCard(guest, { card_type: 'VIC', cc_4: '4417', expiry_month: '08', expiry_year: inYears(2) }, true);
  saveCard(guest, { card_type: 'MCC', cc_4: '8210', expiry_month: '11', expiry_year: inYears(1) }, false);
  give(guest, 401, 14);
  give(guest, 402, 28);
  give(guest, 403, 50, 'offline_only');
  // Comes last, so these fixed balances replace whatever the steps above left in the same fields.
  return Object.assign(guest, {
    favouriteRestaurants: [2101],
    addresses: [home, work].map((address) => ({ ...address, id: nextId() })),
    points: 1500,
    bankedDollars: 4,
  });
}

const ben = (email: string) => addGuest({ first_name: 'Ben', last_name: 'Okafor', email }, password);

/**
 * Differs from a plain new account only by the flag that a new password is due before the first
 * sign-in.
 */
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
  // Shares the street of the work address but not its city. Together with the same address listed
  // twice, it makes entries that only their ids tell apart for certain.
  const namesake = { ...work, city: 'Evanston', zipcode: '60201' };
  return Object.assign(guest, {
    giftCardAccounts: [{ id: nextId(), number: '6035710000009032', balance: 25 }],
    addresses: [work, work, namesake].map((address) => ({ ...address, id: nextId() })),
    contactOptions: { ...guest.contactOptions, emailreceipts: 'false', optin: 'true' },
  });
}

/** By their first names. */
const regulars: Record<string, (email: string) => Guest> = {
  ann,
  ben,
  cleo,
  dana,
  ...guestsAtCheckout,
  ...guestsAtCounter,
  ...guestsWithOrders,
  ...guestsWithWallets,
  ...guestsWithRewards,
};

/** The regular guest with this address, or a private copy for an address such as ann+anything@vellani.example. */
export function regularWith(email: unknown): Guest | undefined {
  // Matching ignores case, so "Ann+Test" before the @ finds `ann`, while the factory still
  // receives the address as it was typed.
  const [, name = ''] = /^([a-z]+)(?:\+.+)?@vellani\.example$/.exec(String(email).toLowerCase()) ?? [];
  // Looks at own keys only, so a name such as "constructor", which every object inherits, yields
  // no guest.
  return Object.hasOwn(regulars, name) ? regulars[name](String(email)) : undefined;
}
