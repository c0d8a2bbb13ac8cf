import { formatTime } from '../time/format-time';
import { DateTime } from '../time/date-time';

/** The date so many days from now, as the backend writes it. */
export const dateText = (days: number, now = DateTime.now()) => formatTime(now.plus({ days }), 'YYYYMMDD');

/** Asks for a restaurant's opening hours from yesterday, whose hours may still run, to so many days ahead. */
export const calendarWindow = (days: number) => ({
  zenmur: 'calendars',
  zenmur_calendars_from: dateText(-1),
  zenmur_calendars_to: dateText(days),
});
