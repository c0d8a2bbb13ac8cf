/*
 * Runs fixed opening hours and times of day through the same two steps as the component,
 * `hoursToday` and then `hoursRing`, and compares the resulting shares and look.
 */
import { Restaurant } from '../core/models/restaurant/restaurant';
import { hoursToday } from '../core/models/restaurant/hours';
import { readStoreTime } from '../core/time/store-time';
import { hoursRing } from './hours-ring';

// 13:00 is one hour into the second round, so `from` is 1/12. Closing at 22:00 leaves 9/12, while
// closing at 14:00 leaves one hour, under the limit of 1.5, hence "soon".
it.each([
  ['in the afternoon', '06:00', '22:00', '13:00', { from: 1 / 12, left: 9 / 12, look: 'open' }],
  ['shortly before closing', '06:30', '14:00', '13:00', { from: 1 / 12, left: 1 / 12, look: 'soon' }],
  ['with more left than a round', '06:00', '22:00', '07:30', { from: 7.5 / 12, left: 1, look: 'open' }],
  ['open all day, near midnight', '00:00', '24:00', '23:30', { from: 0, left: 1, look: 'open' }],
  ['closed', '06:00', '22:00', '05:00', { from: 0, left: 0, look: 'closed' }],
])('draws the rest of the day: %s', (_case, opens, closes, time, ring) => {
  // 24:00 becomes midnight of the next day, so the range lasts 24 hours.
  const day = (clock: string) => (clock === '24:00' ? '20260317 00:00' : `20260316 ${clock}`);
  const ranges = [{ start: day(opens), end: day(closes), weekday: 'Mon' }];
  const store = new Restaurant({ utcoffset: -5, calendars: { calendar: [{ type: 'business', ranges }] } });
  const now = readStoreTime(`20260316 ${time}`, -5)!;
  const { from, left, look } = hoursRing(hoursToday(store.getBusinessHours()?.ranges, now), now);
  expect({ from, left, look }).toEqual({
    ...ring,
    from: expect.closeTo(ring.from),
    left: expect.closeTo(ring.left),
  });
});
