/*
 * Checks how availability windows become groups of days, and how one window becomes a sentence.
 * `open` builds restaurants with a week of hours, and the three made from it differ in weekend
 * hours and closed days. `at` builds a window as the menu gives it, `group` one that has been
 * through the grouping already. Both kinds go into the sentence table, since the two steps are
 * tested apart.
 */
import { AvailabilityWindow } from '../../core/models/menu/availability-window';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { weekdays } from '../../core/time/weekdays';
import { parseAvailablitityDays, parseAvailablitityTimes, returnNewRanges } from './availability-texts';

/** Open from Sunday, January 4, for one week; days without hours are closed. */
function open(hours: (day: string) => [string, string] | undefined) {
  const ranges = weekdays.flatMap((day, index) => {
    // A closed day has no hours, so `start` is undefined and `flatMap` drops the day from the
    // calendar.
    const [start, end] = hours(day) ?? [];
    // Adding to the date as a number works because the week, 20260104 to 20260110, stays within
    // one month.
    const date = 20260104 + index;
    return start ? [{ start: `${date} ${start}`, end: `${date} ${end}`, weekday: day.slice(0, 3) }] : [];
  });
  return new Restaurant({
    extref: '7',
    utcoffset: -6,
    calendars: { calendar: [{ type: 'business', ranges }] },
  });
}
const isWeekend = (day: string) => day.startsWith('S');
const daily = open((day) => (isWeekend(day) ? ['08:00', '20:00'] : ['07:00', '21:00']));
const notOnSundays = open((day) => (day === 'Sunday' ? undefined : ['07:00', '21:00']));
const onWeekdays = open((day) => (isWeekend(day) ? undefined : ['07:00', '21:00']));

/**
 * An empty `storeIds` becomes undefined, which leaves the window open to the restaurant with
 * extref 7; "8,9" shuts it out.
 */
const at = (day: string, startTime: string, endTime: string, storeIds = '') =>
  new AvailabilityWindow({ day, startTime, endTime, storeIds: storeIds || undefined });
/** As `returnNewRanges` gives it. */
const group = (startTime: string, endTime: string) =>
  Object.assign(new AvailabilityWindow(), { day: ['Everyday'], startTime, endTime });
const week = 'Monday,Tuesday,Wednesday,Thursday,Friday';

// In the first case both windows start when the restaurant opens, at 07:00 or 08:00, so all seven
// days share "Open,11:00" and become "Everyday". Monday 06:00 to 23:00 outlasts closing at 21:00:
// the end turns into "Close" and the start stays. "Everyday" counts open days, so five are enough
// for `onWeekdays`.
it.each([
  [daily, [at('weekdays', '07:00', '11:00'), at('weekends', '08:00', '11:00')], ['Everyday Open 11:00']],
  [
    daily,
    [at('weekdays', '09:00', '11:00'), at('weekends', '10:00', '12:00')],
    ['Weekdays 09:00 11:00', 'Weekends 10:00 12:00'],
  ],
  [daily, [at('Monday', '06:00', '23:00')], ['Monday 06:00 Close']],
  [
    daily,
    [at('everyday', '08:30', '11:00'), at('everyday', '17:00', 'close')],
    ['Everyday 08:30 11:00', 'Everyday 17:00 Close'],
  ],
  [daily, [at('Monday', '05:30', '06:30')], ['Monday 05:30 06:30']],
  [daily, [at('Tuesday', 'open', 'close')], ['Tuesday Open Close']],
  [notOnSundays, [at('everyday', '09:00', '11:00')], ['Everyday 09:00 11:00']],
  [onWeekdays, [at(week, '09:00', '11:00')], ['Everyday 09:00 11:00']],
  [daily, [at('everyday', '07:00', '11:00', '8,9')], undefined],
  [daily, undefined, undefined],
])('groups days with the same hours (%#)', (store, windows, expected) => {
  const groups = returnNewRanges(store, windows);
  expect(groups?.map(({ day, startTime, endTime }) => `${day} ${startTime} ${endTime}`)).toEqual(expected);
});

// A dash needs a run that begins on Monday, so Tuesday to Thursday is listed day by day. A weekend
// window shrinks to Saturday where Sunday is closed, and gives no text where both days are.
it.each([
  [daily, at('everyday', '00:00', '24:00'), 'Available Everyday Midnight to Midnight'],
  [daily, at(week, '07:00', '12:00'), 'Available Monday - Friday 7:00am to Noon'],
  [
    daily,
    at('Monday,Wednesday,Friday', '07:30', '14:00'),
    'Available Monday, Wednesday & Friday 7:30am to 2:00pm',
  ],
  [
    daily,
    at('Tuesday,Wednesday,Thursday', '08:00', '9'),
    'Available Tuesday, Wednesday & Thursday 8:00am to 9:00am',
  ],
  [notOnSundays, at('weekends', '08:00', '10:00'), 'Available Saturday 8:00am to 10:00am'],
  [onWeekdays, at('weekends', '08:00', '10:00'), undefined],
  [daily, at('everyday', '08:00', '10:00', '8'), undefined],
  [daily, group('Open', '11:00'), 'Available Everyday until 11:00am'],
  [daily, group('17:00', 'Close'), 'Available Everyday from 5:00pm'],
  [daily, group('Open', 'Close'), 'Available Everyday all day'],
])('says it in a sentence (%#)', (store, window, expected) => {
  // The text stays the same once somebody asked whether the product is on offer.
  window.includes(store.getBusinessHours()!.ranges![1].start!);
  expect(parseAvailablitityDays(store, window)).toBe(expected);
});

it('keeps the words for opening and closing', () => {
  // The hour of 00:30 is 0, and `0 % 12 || 12` makes it 12.
  expect(['Open', 'close', '23:59', '00:30'].map(parseAvailablitityTimes)).toEqual([
    'Open',
    'close',
    'Midnight',
    '12:30am',
  ]);
});
