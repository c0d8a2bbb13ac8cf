import type { DateTime } from './date-time';

/** English weekday names, Sunday first. */
export const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** The weekday on the clock of `time`. */
export const weekdayOf = (time: DateTime): string => weekdays[time.weekday % 7];
