import type { Basket } from '../../core/models/basket/basket';
import { basketTime } from '../../core/models/basket/basket-time';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { DateTime } from '../../core/time/date-time';

/**
 * Whether a restaurant is open at that time for the basket's handoff mode, the first and the last moment
 * included. Without a calendar for that mode its business hours count.
 */
export function isOpenFor(basket: Basket, store: Restaurant, time: DateTime): boolean {
  const calendar = store.getHours(basket.getCalendarKey()) ?? store.getBusinessHours();
  return Boolean(calendar?.ranges?.some(({ start, end }) => start && end && start <= time && time <= end));
}

/** When the basket is wanted, as the same hour on the clock of any restaurant; without a wanted time, now. */
export const wantedAt = (basket: Basket, store: Restaurant): DateTime =>
  (basket.timewanted && basketTime(basket.timewanted, store)) ?? basket.getCurrentTime();

/** Whether the guest chose a time that has passed by now. */
export const isTooLate = (basket: Basket, now = basket.getCurrentTime()): boolean =>
  Boolean(basket.inLaterMode() && basket.timewanted && basket.timewanted < now);
