import type { DateTime } from '../../time/date-time';
import { atOffset, type UtcOffset } from '../../time/store-time';
import { formatTime } from '../../time/format-time';
import { weekdayOf, weekdays } from '../../time/weekdays';
import type { CalendarRange } from './calendar';

/** One line of a week's opening hours. */
export interface DayHours {
  day: string;
  hours: string;
}

export interface HoursToday {
  start?: DateTime;
  end?: DateTime;
  hasHoursToday: boolean;
  openNow: boolean;
}

type OpeningRange = Pick<Partial<CalendarRange>, 'start' | 'end'>;

/** "10:30 AM to midnight", "24 hours" or "Closed", on the restaurant's clock. */
export function hoursText(range: OpeningRange | null | undefined, offset: UtcOffset): string {
  if (!range?.start || !range.end) return 'Closed';
  const start = atOffset(range.start, offset);
  const end = atOffset(range.end, offset);
  if (isMidnight(start) && isMidnight(end)) return '24 hours';
  return `${clockText(start)} to ${isMidnight(end) ? 'midnight' : clockText(end)}`;
}

/** The restaurant's name for the day on which a range begins. */
export function dayOf(range: OpeningRange, offset: UtcOffset): string {
  return range.start ? weekdayOf(atOffset(range.start, offset)) : '';
}

/**
 * The week, Sunday first. Calendars reach back to yesterday and more than a week ahead,
 * so a weekday may come twice: the first one counts.
 */
export function weekRanges(
  ranges: CalendarRange[] | null | undefined,
): { day: string; range?: CalendarRange }[] {
  return weekdays.map((day) => ({
    day,
    range: ranges?.find((range) => range.weekday === day.slice(0, 3)),
  }));
}

/**
 * Today's range at the restaurant: the one that begins today, or last night's while it still runs.
 * `now` is on the restaurant's clock; at the very minute of opening or closing the doors are shut.
 */
export function hoursToday(ranges: CalendarRange[] | null | undefined, now: DateTime): HoursToday {
  for (const { start, end } of ranges ?? []) {
    if (!start || !end) continue;
    const openNow = start < now && now < end;
    if (now.isSameDay(start) || (openNow && now.isSameDay(end))) {
      return { start, end, hasHoursToday: true, openNow };
    }
  }
  return { hasHoursToday: false, openNow: false };
}

const clockText = (time: DateTime) => formatTime(time, 'h:mm A');
const isMidnight = (time: DateTime) => time.hour === 0 && time.minute === 0;
