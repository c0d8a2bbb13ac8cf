import type { CalendarRange } from '../../../core/models/restaurant/calendar';
import type { DateTime } from '../../../core/time/date-time';

/**
 * A time at which a restaurant can surely make an order whose own time didn't work: a little after the earliest
 * possible one, else soon, else after the next opening. Undefined when it doesn't open any more.
 */
export function fallbackTime(
  ranges: Pick<CalendarRange, 'start' | 'end'>[],
  now: DateTime,
  earliest?: DateTime,
): DateTime | undefined {
  const isOpen = (time: DateTime) =>
    ranges.some(({ start, end }) => start && end && start < time && time < end);
  const soon = [earliest, now.plus({ hours: 1 })].find((time) => time && time > now && isOpen(time));
  const openings = ranges.flatMap(({ start }) => (start && start > now ? start.plus({ hours: 1 }) : []));
  const opening = openings.sort((a, b) => a.valueOf() - b.valueOf())[0];
  return (soon ?? opening)?.plus({ minutes: 15 });
}
