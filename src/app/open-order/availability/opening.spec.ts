/*
 * Checks which clock times count as open for each handoff mode, and how a wanted time carries over
 * to a restaurant in another time zone. One restaurant with three calendars on a single day serves
 * both tests.
 */
import { Basket } from '../../core/models/basket/basket';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { readStoreTime } from '../../core/time/store-time';
import { isOpenFor, wantedAt } from './opening';

const calendar = (type: string, from: string, to: string) => ({
  type,
  ranges: [{ start: `20260102 ${from}`, end: `20260102 ${to}`, weekday: 'Fri' }],
});
const store = new Restaurant({
  utcoffset: -8,
  calendars: {
    calendar: [
      calendar('business', '07:00', '22:00'),
      calendar('curbsidepickup', '11:00', '20:00'),
      calendar('dispatch', '10:00', '21:00'),
    ],
  },
});

// Delivery at 07:30 counts as open although dispatch starts at 10:00: this store has no calendar
// for delivery, so business hours decide.
it.each([
  ['pickup', '07:00', true],
  ['pickup', '22:00', true],
  ['pickup', '22:01', false],
  ['curbside', '10:59', false],
  ['dispatch', '10:00', true],
  ['delivery', '07:30', true],
])('hands a %s order over at %s: %s', (deliverymode, time, isOpen) => {
  expect(isOpenFor(new Basket({ deliverymode }), store, readStoreTime(`20260102 ${time}`, -8)!)).toBe(isOpen);
});

it('takes a wanted time for the same hour at another restaurant', () => {
  // 12:30 at UTC-6 stays 12:30 at UTC-8, which is a moment two hours later.
  const inChicago = new Basket({ restaurant: { utcoffset: -6 }, timewanted: '20260102 12:30' });
  expect(wantedAt(inChicago, store).toISO()).toBe('2026-01-02T12:30:00.000-08:00');
});
