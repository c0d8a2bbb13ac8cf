/*
 * Checks the patterns of `formatTime` on one evening time, and the English ordinals on the days
 * around which their endings change.
 */
import { DateTime } from './date-time';
import { formatTime } from './format-time';

it.each([
  ['YYYYMMDD HH:mm', '20240105 18:05'],
  ['MM/DD/YYYY', '01/05/2024'],
  ['h:mm A', '6:05 PM'],
  ['hh:mm a', '06:05 pm'],
  ['[Today at] h:mmA', 'Today at 6:05PM'],
  ['[Tomorrow], MMMM Do', 'Tomorrow, January 5th'],
  ['dddd, MMM. Do [at] hh:mm A', 'Friday, Jan. 5th at 06:05 PM'],
  ['dddd, MMMM D', 'Friday, January 5'],
])('writes %s', (pattern, written) => {
  // The time keeps the offset -08:00 from its text, so 18:05 is written whatever zone the device
  // is in.
  const time = DateTime.fromISO('2024-01-05T18:05:00-08:00');
  expect(formatTime(time, pattern)).toBe(written);
});

it('counts days in English', () => {
  const days = [1, 2, 3, 4, 11, 12, 13, 21, 22, 23, 30, 31].map((day) =>
    DateTime.fromJSDate(new Date(2024, 0, day)),
  );
  const written = '1st 2nd 3rd 4th 11th 12th 13th 21st 22nd 23rd 30th 31st';
  expect(days.map((day) => formatTime(day, 'Do')).join(' ')).toBe(written);
});
