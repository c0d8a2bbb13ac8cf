/*
 * Checks the functions that put times on a restaurant's clock, given as hours from UTC. The device
 * is set to New York, so that its own clock and summer time would show if they slipped into a
 * result. The last test pins the present through the shared `timeTravel` object.
 */
import { setDeviceZone } from '../../../testing/device-zone';
import { DateTime } from './date-time';
import { atStore, getNow, parseOloDate, readStoreTime, timeTravel } from './store-time';

describe('store time', () => {
  // In this zone the clock skips 02:30 on 10 March 2024.
  setDeviceZone('America/New_York');

  const morning = DateTime.fromISO('2024-01-05T10:30:00-05:00');

  // A fraction of an hour becomes minutes, so -3.5 is written -0330. The date-time in the last row
  // keeps its 10:30 and swaps -05:00 for -06:00, which makes it another moment.
  it.each([
    ['20240105 10:30', -5, '2024-01-05T10:30:00-0500'],
    ['20240105 10:30', 10, '2024-01-05T10:30:00+1000'],
    ['20240105 10:30', 0, '2024-01-05T10:30:00-0000'],
    ['20240105 10:30', 3, '2024-01-05T10:30:00+0300'],
    ['20240105 10:30', -11, '2024-01-05T10:30:00-1100'],
    ['20240105 10:30', -3.5, '2024-01-05T10:30:00-0330'],
    ['2024-01-05T15:30:00.000Z', -5, '2024-01-05T15:30:00.000Z'],
    ['tomorrow', -5, null],
    [null, -5, null],
    [morning, -6, '2024-01-05T10:30:00-0600'],
  ])('writes %s at %s hours as %s', (time, offset, written) => {
    expect(parseOloDate(time, offset)).toBe(written);
  });

  // Text that names its own offset is a moment and gets converted: 15:30 UTC reads 10:30 at -5.
  // Text without one, and a `DateTime` object, lend their wall clock instead, so 10:30 stays 10:30
  // even at +9.
  it.each([
    ['a time that the device skips', '20240310 02:30', -5, '2024-03-10T02:30:00.000-05:00'],
    ['a date-time, by its wall clock', morning, 9, '2024-01-05T10:30:00.000+09:00'],
    [
      'a moment in UTC, which stays that moment',
      '2024-01-05T15:30:00.000Z',
      -5,
      '2024-01-05T10:30:00.000-05:00',
    ],
    ['a kept date-time', morning.toJSON(), -5, '2024-01-05T10:30:00.000-05:00'],
    ['a day that does not exist', '20240230 10:30', -5, undefined],
    ['nothing', undefined, -5, undefined],
  ])('reads %s on the restaurant’s clock', (_name, time, offset, read) => {
    expect(readStoreTime(time, offset)?.toISO()).toBe(read);
  });

  it('shows a moment on the clock of a restaurant, and as it is without one', () => {
    // 10:30 at -05:00 is 15:30 UTC, and one hour east of that is 16:30.
    expect(atStore(morning, { utcoffset: 1 }).toISO()).toBe('2024-01-05T16:30:00.000+01:00');
    expect(atStore(morning, null).toISO()).toBe('2024-01-05T10:30:00.000-05:00');
  });
});

it('lets a developer pin the present', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  timeTravel.DEBUG = true;
  const now = getNow();
  // Switched off before the expectations, so that a failing one can't leave the present pinned.
  timeTravel.DEBUG = false;
  expect([now.hour, now.minute]).toEqual([6, 0]);
  expect(log.mock.lastCall?.[0]).toContain('GlobalService: In debug mode. Now time: ');
});
