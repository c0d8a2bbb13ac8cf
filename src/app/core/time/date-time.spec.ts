/*
 * Checks `DateTime` with the device set to chosen zones: reading ISO text, reckoning across
 * changes of summer time, and moving between clocks. Most results are compared as `toISO()` text,
 * which shows the wall clock together with its distance from UTC, so a wrong offset fails even
 * where the hour is right. The table at the end tests `readDate`, which builds on `fromISO`.
 */
import { setDeviceZone } from '../../../testing/device-zone';
import { DateTime } from './date-time';
import { readDate } from './read-date';

const time = (text: string) => DateTime.fromISO(text);

describe('DateTime', () => {
  // The clock goes forward on 10 March and back on 3 November 2024.
  setDeviceZone('America/New_York');

  // Digits beyond milliseconds are cut off, not rounded. Text without a zone takes the device's
  // offset on that date: -04:00 in July, -05:00 in January.
  it.each([
    ['2024-01-05T10:30:15.250-05:00', '2024-01-05T10:30:15.250-05:00'],
    ['2024-01-05T10:30:15.123456+0530', '2024-01-05T10:30:15.123+05:30'],
    ['2024-01-05T10:30Z', '2024-01-05T10:30:00.000Z'],
    ['2024-01-05 10:30:00 -0330', '2024-01-05T10:30:00.000-03:30'],
    ['2024-07-05T10:30', '2024-07-05T10:30:00.000-04:00'],
    ['2024-01-05', '2024-01-05T00:00:00.000-05:00'],
    ['2024-02-30T10:30Z', null],
    ['2024-01-05T25:00Z', null],
    ['2024-13-05', null],
    ['10:30', null],
    ['', null],
  ])('reads %j as %j', (text, read) => {
    expect(time(text).toISO()).toBe(read);
    expect(time(text).isValid).toBe(read !== null);
  });

  it('counts days on the clock and hours as they pass', () => {
    const eve = time('2024-03-09T12:00');
    expect(eve.plus({ days: 1 }).toISO()).toBe('2024-03-10T12:00:00.000-04:00');
    // Between the two noons the clock skips an hour and 23 hours pass, so 24 hours lead to 13:00.
    expect(eve.plus({ hours: 24 }).toISO()).toBe('2024-03-10T13:00:00.000-04:00');
    expect(eve.plus({ days: 1 }).diff(eve, 'day')).toBe(1);
    expect(eve.plus({ days: 1 }).diff(eve, 'hour')).toBe(23);
    expect(time('2024-11-04T00:00').minus({ days: 1 }).toISO()).toBe('2024-11-03T00:00:00.000-04:00');
    expect(time('2024-02-29').plus({ years: 1 }).toISO()).toBe('2025-02-28T00:00:00.000-05:00');
  });

  it('finds the start of an hour that comes twice, and of a day long ago', () => {
    // This is the second 01:30 of that night, at 06:30 UTC. Reading the wall time afresh could
    // land in the first one, at -04:00.
    const secondTime = time('2024-11-03T01:30-05:00').setZone(null);
    expect(secondTime.startOf('hour').toISO()).toBe('2024-11-03T01:00:00.000-05:00');
    expect(time('1965-06-05T12:30').startOf('day').toISO()).toBe('1965-06-05T00:00:00.000-04:00');
  });

  it('keeps its clock, and takes that of another when asked', () => {
    const inIndia = time('2024-01-06T01:45:30+05:30');
    expect(inIndia.startOf('hour').toISO()).toBe('2024-01-06T01:00:00.000+05:30');
    expect(inIndia.set({ hour: 6, minute: 5 }).toISO()).toBe('2024-01-06T06:05:30.000+05:30');
    expect(inIndia.setZone(null).toISO()).toBe('2024-01-05T15:15:30.000-05:00');
    expect(inIndia.isSameDay(time('2024-01-05T20:00Z'))).toBe(true);
    // The clock of the object asked decides. In India 20:00Z is already 01:30 on the 6th, the same
    // day as `inIndia`; four hours after `inIndia` it is 00:15:30 on the 6th in UTC, where this
    // time is still on the 5th.
    expect(time('2024-01-05T20:00Z').isSameDay(inIndia.plus({ hours: 4 }))).toBe(false);
    expect([inIndia.weekday, time('2024-01-07').weekday]).toEqual([6, 7]);
  });
});

describe('DateTime where clocks once were seconds apart from UTC', () => {
  setDeviceZone('Asia/Kolkata');

  it('finds the birthday of the very old', () => {
    const birthday = readDate('02/29/1904', 'MM/DD/YYYY');
    expect(birthday?.plus({ years: 120 }).toISO()).toBe('2024-02-29T00:00:00.000+05:30');
  });
});

// "01/05/20244" yields a valid 2024-01-05 when cut into parts, and is refused because writing that
// date back gives a different text.
it.each([
  ['01/05/2024', 'MM/DD/YYYY', '2024-01-05'],
  ['2024-01-05', 'YYYY-MM-DD', '2024-01-05'],
  ['1/5/2024', 'MM/DD/YYYY', undefined],
  ['02/30/2024', 'MM/DD/YYYY', undefined],
  ['01/05/20244', 'MM/DD/YYYY', undefined],
  [null, 'MM/DD/YYYY', undefined],
])('reads the date %s in the form %s', (text, format, date) => {
  expect(readDate(text, format)?.toISO()?.slice(0, 10)).toBe(date);
});
