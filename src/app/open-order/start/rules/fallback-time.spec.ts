/*
 * Checks the fallback time against opening hours in January 2026, all on one restaurant's clock.
 * Each row gives the ranges, the present time, the earliest possible time if there is one, and the
 * expected result.
 */
import { CalendarRange } from '../../../core/models/restaurant/calendar';
import { readStoreTime } from '../../../core/time/store-time';
import { fallbackTime } from './fallback-time';

const chicago = -6;
const time = (text: string) => readStoreTime(`202601${text}`, chicago)!;
const open = (start: string, end: string) =>
  new CalendarRange({ start: `202601${start}`, end: `202601${end}`, utcoffset: chicago });
const lunchToNight = [open('02 11:00', '02 22:00'), open('03 11:00', '03 22:00')];

// With 12:10 as the earliest time, 15 minutes are added: 12:25. At 15:00 that time has passed, so
// an hour and 15 minutes from now gives 16:15. At 09:00 neither 09:20 nor 10:00 is within the
// hours, so the 11:00 opening leads to 12:15.
it.each([
  ['a little after the earliest time', lunchToNight, '02 12:00', '02 12:10', '02 12:25'],
  ['soon when that time has passed', lunchToNight, '02 15:00', '02 12:10', '02 16:15'],
  ['soon without one', lunchToNight, '02 15:00', undefined, '02 16:15'],
  ['after today’s opening', lunchToNight, '02 09:00', '02 09:20', '02 12:15'],
  ['after tomorrow’s opening', lunchToNight, '02 21:30', '02 22:10', '03 12:15'],
  [
    'after the next opening when it is closed today',
    [open('05 08:00', '05 20:00')],
    '02 12:00',
    '02 12:10',
    '05 09:15',
  ],
  ['in last night’s hours', [open('01 18:00', '02 02:00')], '02 00:30', '02 00:50', '02 01:05'],
  ['never when it stays closed', [], '02 12:00', '02 12:10', undefined],
])('is %s', (_when, ranges, now, earliest, expected) => {
  const found = fallbackTime(ranges, time(now), earliest ? time(earliest) : undefined);
  expect(found?.toISO()).toBe(expected && time(expected).toISO());
});
