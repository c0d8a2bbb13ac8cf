import type { Basket } from '../../core/models/basket/basket';
import { basketTime } from '../../core/models/basket/basket-time';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { DateTime } from '../../core/time/date-time';

/**
 * Whether a restaurant hands over at that time in the way that the basket is wanted, the first and the last moment
 * included. Without a calendar for that way its business hours count.
 */
export function isOpenFor(basket: Basket, store: Restaurant, time: DateTime): boolean {
  const calendar = store.getHours(basket.getCalendarKey()) ?? store.getBusinessHours();
  return Boolean(calendar?.ranges?.some(({ start, end }) => start && end && start <= time && time <= end));
}

/** When the basket is wanted, as the same hour on the clock of any restaurant; without a wish, now. */
export const wantedAt = (basket: Basket, store: Restaurant): DateTime =>
  (basket.timewanted && basketTime(basket.timewanted, store)) ?? basket.getCurrentTime();

/** Whether the guest chose a time that has passed by now. */
export const isTooLate = (basket: Basket, now = basket.getCurrentTime()): boolean =>
  Boolean(basket.inLaterMode() && basket.timewanted && basket.timewanted < now);
