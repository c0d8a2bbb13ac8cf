/*
 * Checks the day that `formatExpiry` gives on a device in Chicago, and undefined for an unreadable
 * or missing expiry.
 */
import { setDeviceZone } from '../../../testing/device-zone';
import { formatExpiry } from './format-expiry';

describe('formatExpiry', () => {
  setDeviceZone('America/Chicago');

  // Chicago is six hours behind UTC on this date, so 02:00Z falls on 29 February at 20:00. After a
  // blank the time is dropped, and the day stays 1 March.
  it.each([
    ['2024-03-01', '03/01/2024'],
    ['2024-03-01 02:00:00 UTC', '03/01/2024'],
    ['2024-03-01T02:00:00Z', '02/29/2024'],
    ['soon', undefined],
    [null, undefined],
  ])('reads %j as %s', (expiry, day) => {
    expect(formatExpiry(expiry)).toBe(day);
  });
});
