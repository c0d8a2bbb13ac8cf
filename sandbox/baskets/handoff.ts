/** How and when a basket's food gets to the guest, and what a restaurant allows of it. */
import type { AddressRecord, CalendarType, RestaurantRecord } from '../server/records.ts';
import { refuse } from '../server/refusals.ts';
import { deliversTo, nowAt, openAt } from '../catalogue/restaurants.ts';
import { addMinutes } from '../server/times.ts';

export type Mode = 'pickup' | 'curbside' | 'drivethru' | 'delivery' | 'dispatch';
export type TimeMode = 'asap' | 'advance' | 'manualfire';

/**
 * For each mode: the restaurant's field that says whether it is offered, the calendar with its
 * hours, and the minutes from order to ready.
 */
const modes: Record<Mode, { offered: string; calendar: CalendarType; minutes: number }> = {
  pickup: { offered: 'canpickup', calendar: 'carryout', minutes: 15 },
  curbside: { offered: 'supportscurbside', calendar: 'curbsidepickup', minutes: 15 },
  drivethru: { offered: 'supportsdrivethru', calendar: 'drivethru', minutes: 10 },
  delivery: { offered: 'candeliver', calendar: 'delivery', minutes: 35 },
  dispatch: { offered: 'supportsdispatch', calendar: 'dispatch', minutes: 40 },
};

export const isDelivery = (mode: string) => mode === 'delivery' || mode === 'dispatch';
/**
 * The `?.` makes a mode outside the table count as not offered, so `checkMode` refuses it.
 * `minutesFor` and `isOpen` would throw, so check the mode first.
 */
export const isOffered = (restaurant: RestaurantRecord, mode: Mode) => !!restaurant[modes[mode]?.offered];
export const minutesFor = (mode: Mode) => modes[mode].minutes;

export const isOpen = (restaurant: RestaurantRecord, mode: Mode, time = nowAt(restaurant)) =>
  openAt(restaurant, modes[mode].calendar, time);

export function checkMode(restaurant: RestaurantRecord, mode: Mode) {
  if (!isOffered(restaurant, mode))
    refuse(`${restaurant.name} doesn't offer this way of getting your order.`);
}

export function checkAddress(restaurant: RestaurantRecord, address: AddressRecord) {
  // The street is a must, while either the zip code or the city is enough.
  if (!address.streetaddress || !(address.zipcode || address.city))
    refuse('Please enter a complete delivery address.');
  if (!deliversTo(restaurant, address)) refuse(`${restaurant.name} doesn't deliver to this address.`);
}

/** When an order placed now is ready: after the next opening, when the restaurant is closed. */
export function earliestReady(restaurant: RestaurantRecord, mode: Mode): string {
  const now = nowAt(restaurant);
  const calendar = restaurant.calendars.calendar.find(({ type }) => type === modes[mode].calendar);
  // Takes the first range that hasn't ended, which is the next one only if the ranges are in order
  // of time. One that ends this very minute is over.
  const next = calendar?.ranges.find(({ end }) => end > now);
  // For pickup at 08:00 with an opening at 10:30, this gives 10:45; at 12:00, while open, 12:15.
  // Without a range left it counts from now.
  return addMinutes(next && next.start > now ? next.start : now, modes[mode].minutes);
}

/** Refuses a wanted time ("YYYYMMDD HH:mm") that has passed, or at which the restaurant doesn't hand over. */
export function checkTime(restaurant: RestaurantRecord, mode: Mode, time: string) {
  const now = nowAt(restaurant);
  if (!restaurant.supportedtimemodes.includes('advance'))
    refuse(`${restaurant.name} takes no orders for later.`);
  // The current minute itself still passes.
  if (time < now) refuse('The time you chose has passed. Please choose a later one.');
  // The added day lets the whole last day count, however late it is now: for 2 days the limit is 3
  // * 24 * 60 = 4320 minutes from now.
  if (time > addMinutes(now, (restaurant.advanceorderdays + 1) * 24 * 60))
    refuse(`Orders can be placed up to ${restaurant.advanceorderdays} days ahead.`);
  // Tests the hours at the wanted time rather than now, on the calendar of the chosen mode.
  if (!isOpen(restaurant, mode, time)) refuse(`${restaurant.name} is closed at the time you chose.`);
}
