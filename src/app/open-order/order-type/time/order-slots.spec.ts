/*
 * Checks which days and quarter hours a guest is offered, which of them is preselected and how
 * they are named. The helpers build a restaurant and a basket from short time strings and run
 * orderDays at a fixed present, so that a case states only what differs from the defaults. The
 * outline reduces each day to its first and last slot; gaps in between would not show.
 */
import { setDeviceZone } from '../../../../testing/device-zone';
import { Basket } from '../../../core/models/basket/basket';
import { Restaurant } from '../../../core/models/restaurant/restaurant';
import { DateTime } from '../../../core/time/date-time';
import { readStoreTime } from '../../../core/time/store-time';
import { type SlotRules, orderDays, preselect, readyTimeLabel, slotLabel } from './order-slots';

const utcoffset = -6;
/** "05 07:30" is that day of March 2024 at the restaurant; the 5th is a Tuesday. */
const at = (time: string) => readStoreTime(`202403${time}`, utcoffset)!;
/**
 * Each range is "start-end" with the day on both sides, so "05 18:00-06 02:00" runs past midnight.
 */
const calendar = (type: string, ...ranges: string[]) => ({
  type,
  ranges: ranges
    .map((range) => range.split('-'))
    .map(([start, end]) => ({ start: `202403${start}`, end: `202403${end}` })),
});
const business = (...ranges: string[]) => [calendar('business', ...ranges)];
/**
 * The 7th has no hours, which the tests of day names and of the wanted time rely on.
 */
const week = business('05 07:00-05 21:00', '06 07:00-06 21:00', '08 07:00-08 21:00');

/**
 * By default it is two hours before Tuesday's opening, nothing has a lead time, and up to seven
 * days can be listed.
 */
function daysOf(calendars: object[], { store = {}, basket = {}, rules = {}, now = '05 05:00' } = {}) {
  const restaurant = new Restaurant({ utcoffset, advanceorderdays: 6, calendars, ...store });
  const order = new Basket({ restaurant, deliverymode: 'pickup', products: [{}], ...basket });
  const allRules: SlotRules = {
    dosNotSupportOrdersAtOpeningOffset: 15,
    dosNotSupportOrders2CloseOffset: 15,
    deliveryMustBeAdvance: false,
    ...rules,
  };
  // The present has its seconds.
  return orderDays(order, restaurant, allRules, at(now).plus({ minutes: 0.5 }));
}

/** Each day with its first and last slot. */
const outline = (...args: Parameters<typeof daysOf>) =>
  daysOf(...args).map(
    ({ day, times }) => `${day.day}: ${slotLabel(times[0])} to ${slotLabel(times.at(-1)!)}`,
  );

const untilClosing = { store: { acceptsordersuntilclosing: true } };

// With 7:10 to 21:10, slots count from 7:00 plus 15 minutes, and the last may not pass 20:55,
// which leaves 8:45 PM. With 7:30 the count also begins at 7:15, but that slot lies before opening
// and is dropped. A ready time of 20:50 is past the last slot, so the day isn't listed at all.
it.each([
  ['05 07:00-05 21:00', {}, ['5: 7:15 AM to 8:45 PM']],
  ['05 07:30-05 21:00', {}, ['5: 7:30 AM to 8:45 PM']],
  ['05 07:10-05 21:10', {}, ['5: 7:15 AM to 8:45 PM']],
  ['05 07:00-05 21:00', { store: { acceptsordersbeforeopening: true } }, ['5: 7:00 AM to 8:45 PM']],
  ['05 07:00-05 21:00', untilClosing, ['5: 7:15 AM to 9:00 PM']],
  ['05 18:00-06 02:00', {}, ['5: 6:15 PM to 11:45 PM', '6: 12:00 AM to 1:45 AM']],
  ['05 07:00-05 21:00', { basket: { earliestreadytime: '20240305 14:07' } }, ['5: 2:15 PM to 8:45 PM']],
  ['05 07:00-05 21:00', { basket: { earliestreadytime: '20240305 20:50' } }, []],
])('the hours %s with %j give %j', (hours, options, expected) => {
  expect(outline(business(hours), options)).toEqual(expected);
});

// The lead time is added to the present: 14:15 gives 14:30, later than the 14:07 that was read,
// and 14:20 gives 14:35, so 14:45 is next. The half minute in daysOf must be cut off first, or
// 14:30 would be lost.
it.each([
  ['05 14:15', '5: 2:30 PM to 8:45 PM'],
  ['05 14:20', '5: 2:45 PM to 8:45 PM'],
])('at %s offers no time that has come too close since the basket was read: %s', (now, expected) => {
  const basket = { earliestreadytime: '20240305 14:07', leadtimeestimateminutes: 15 };
  expect(outline(week, { basket, now })[0]).toBe(expected);
});

// Midnight is the last slot of the 5th's opening but falls on the 6th. Without hours there it is
// dropped; with hours from 7:00 it begins that day's list. When the 6th opens at midnight itself,
// the slot is refused as too early for that opening, and 12:15 comes first. The slice leaves out
// the 5th.
it.each([
  [[], []],
  [['06 07:00-06 09:00'], ['6: 12:00 AM to 9:00 AM']],
  [['06 00:00-06 09:00'], ['6: 12:15 AM to 9:00 AM']],
])('closing at midnight before the hours %j continues with %j', (nextDay, expected) => {
  expect(outline(business('05 07:00-06 00:00', ...nextDay), untilClosing).slice(1)).toEqual(expected);
});

// Drive-thru has no calendar here and falls back to the business hours. Dispatch without
// supportsdispatch gives no hours, even though a dispatch calendar exists.
it.each([
  ['curbside', {}, ['5: 11:15 AM to 7:45 PM']],
  ['drivethru', {}, ['5: 7:15 AM to 8:45 PM']],
  ['dispatch', { supportsdispatch: true }, ['5: 12:15 PM to 1:45 PM']],
  ['dispatch', {}, []],
])('a %s order at a restaurant with %j follows its own hours', (deliverymode, store, expected) => {
  const calendars = [
    ...business('05 07:00-05 21:00'),
    calendar('curbsidepickup', '05 11:00-05 20:00'),
    calendar('dispatch', '05 12:00-05 14:00'),
  ];
  expect(outline(calendars, { store, basket: { deliverymode } })).toEqual(expected);
});

// At 20:00 today still counts, as its last slot is 20:45.
it('names the days on the clock of the restaurant, as far ahead as it takes orders', () => {
  const labels = (options: object) => daysOf(week, options).map(({ label }) => label);
  expect(labels({ now: '05 20:00' })).toEqual([
    'Today, March 5th',
    'Tomorrow, March 6th',
    'Friday, March 8th',
  ]);
  // Null counts as zero days ahead, which leaves one listed day.
  expect(labels({ store: { advanceorderdays: null } })).toEqual(['Today, March 5th']);
});

it('leaves out today when deliveries must be ordered in advance', () => {
  const options = { store: { candeliver: true }, basket: { deliverymode: 'delivery' } };
  expect(daysOf(week, { ...options, rules: { deliveryMustBeAdvance: true } })[0].day.day).toBe(6);
});

// 12:20 is no quarter hour, so the day is kept and the time left open. The 7th isn't on offer, so
// both fall back to the first day and its first slot.
it.each([
  ['06 12:30', 6, '12:30 PM'],
  ['06 12:20', 6, undefined],
  ['07 12:30', 5, '7:15 AM'],
])('starts from the wanted time %s with day %i and %s', (wanted, expectedDay, expectedTime) => {
  const { day, time } = preselect(daysOf(week), at(wanted));
  expect([day?.day.day, time && slotLabel(time)]).toEqual([expectedDay, expectedTime]);
});

// 19:00 on the 5th at the restaurant is already 10:00 on the 6th for this guest, yet the names
// must follow the restaurant's day.
it.each([
  ['05 20:15', 'Today 08:15 pm'],
  ['06 07:15', 'Tomorrow 07:15 am'],
  ['07 07:15', '07:15 am'],
])('tells a guest in another time zone that %s is "%s"', (slot, label) => {
  expect(readyTimeLabel(at(slot), at('05 19:00').setZone(9 * 60))).toBe(label);
});

describe('The night before the clocks go back', () => {
  setDeviceZone('America/Chicago');

  // This night has 25 hours. A day added on the device's clock would end at 00:30 on the 2nd by
  // the slot's fixed offset and miss the 1st; changing the zone before adding gives 23:30 on the
  // 1st.
  it('knows tomorrow also at half past eleven', () => {
    const now = DateTime.fromISO('2026-10-31T23:30');
    const slot = readStoreTime('20261101 07:15', -5)!;
    expect(readyTimeLabel(slot, now)).toBe('Tomorrow 07:15 am');
  });
});
