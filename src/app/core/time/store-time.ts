import { DateTime } from './date-time';
import { formatTime, twoDigits } from './format-time';

/** Hours east of UTC, as a restaurant's record gives them. */
export type UtcOffset = number | string | null | undefined;

/** What stands before the hours of an offset: "-0" for -5, "+" for 10. */
export const offsetPrefix = (hours: number): string =>
  (hours > 0 ? '+' : '-') + (Math.abs(hours) < 10 ? '0' : '');

/** "-0500" for -5; half hours show in the minutes. */
function offsetText(offset: UtcOffset): string {
  const hours = Number(offset ?? 0);
  const minutes = Math.round(Math.abs(hours) * 60);
  return offsetPrefix(hours) + Math.floor(minutes / 60) + twoDigits(minutes % 60);
}

/**
 * Writes the backend's "YYYYMMDD HH:mm", which is wall-clock time at the restaurant, with the restaurant's offset.
 * A date-time keeps its wall clock and changes its offset; a text that brings its own offset stays as it is.
 */
export function parseOloDate(time: string | DateTime | null | undefined, offset: UtcOffset): string | null {
  const text = time instanceof DateTime ? formatTime(time, 'YYYYMMDD HH:mm') : String(time ?? '');
  const wall = /(\d{1,4})(\d{1,2})(\d{1,2}) (\d{1,2}):(\d{1,2})/.exec(text);
  if (wall) {
    const [year, month, day, hour, minute] = wall.slice(1).map(twoDigits);
    return `${year}-${month}-${day}T${hour}:${minute}:00${offsetText(offset)}`;
  }
  return /\d{4}-\d\d-\d\dT\d\d:\d\d.*(Z|[+-]\d\d:?\d\d)$/.test(text) ? text : null;
}

/** The backend's time as a date-time on the restaurant's clock; null when it is none. */
export function readStoreTime(
  time: string | DateTime | null | undefined,
  offset: UtcOffset,
): DateTime | null {
  const read = atOffset(DateTime.fromISO(parseOloDate(time, offset) ?? ''), offset ?? 0);
  return read.isValid ? read : null;
}

/** The same instant on the clock of a place so many hours from UTC; unchanged when nobody knows how many. */
export function atOffset(time: DateTime, offset: UtcOffset): DateTime {
  return offset === null || offset === undefined ? time : time.setZone(Number(offset) * 60);
}

/** The same instant on a restaurant's clock. */
export const atStore = (time: DateTime, store: { utcoffset?: UtcOffset } | null | undefined): DateTime =>
  atOffset(time, store?.utcoffset);

/** Pins `getNow` to another hour of the day, to see what the app does then. */
export const timeTravel = {
  DEBUG: false,
  DEBUG_TIME_TRAVEL_TO: DateTime.now().set({ hour: 6, minute: 0 }),
};

/** The present, on the device's clock. */
export function getNow(): DateTime {
  if (!timeTravel.DEBUG) return DateTime.now();
  console.log(`GlobalService: In debug mode. Now time: ${timeTravel.DEBUG_TIME_TRAVEL_TO}`);
  return timeTravel.DEBUG_TIME_TRAVEL_TO;
}
