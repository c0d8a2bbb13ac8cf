/*
 * Checks the wording of ready times with the clock held at noon at the restaurant, so that "Today"
 * and "Tomorrow" have a fixed meaning. Clock times come first, then ranges of minutes, which need
 * settings that are changed for those tests and put back after each one.
 */
import { Basket } from '../core/models/basket/basket';
import { Order } from '../core/models/order/order';
import { environment } from '../core/settings/environment';
import { readyTime } from './ready-time';

/**
 * A shallow copy, taken before a test writes to the shared environment object; afterEach copies
 * its values back.
 */
const settings = { ...environment };
const restaurant = { utcoffset: -5 };
const asap = { timemode: 'asap', deliverymode: 'pickup', restaurant, products: [{}] };
const later = { ...asap, timemode: 'advance' };

beforeEach(() => {
  // Noon at the restaurant, on a Friday.
  vi.useFakeTimers({ now: new Date('2026-01-02T17:00:00Z'), toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
  Object.assign(environment, settings);
});

// Times go up to a quarter of an hour before the day is named: 23:50 gains (60 - 50) % 15 = 10
// minutes and so falls on tomorrow. A mode that is neither ASAP nor later gives two empty texts.
it.each([
  [{ ...asap, earliestreadytime: '20260102 17:00' }, 'Pickup Time', 'Today at 5:00PM'],
  [{ ...asap, earliestreadytime: '20260102 17:07' }, 'Pickup Time', 'Today at 5:15PM'],
  [{ ...asap, earliestreadytime: '20260102 17:46' }, 'Pickup Time', 'Today at 6:00PM'],
  [{ ...asap, earliestreadytime: '20260102 23:50' }, 'Pickup Time', 'Tomorrow at 12:00AM'],
  [{ ...later, timewanted: '20260105 11:30' }, 'Pickup Time', 'Monday, January 5 at 11:30AM'],
  [
    { ...later, deliverymode: 'delivery', timewanted: '20260103 09:00' },
    'Delivery Time',
    'Tomorrow at 9:00AM',
  ],
  [{ ...asap, timemode: 'manualfire', timewanted: '20260103 09:00' }, '', ''],
])('says when %o is ready', (raw, label, time) => {
  const basket = new Basket(raw);
  // Rounding has to yield a new time and leave the basket's own as it was.
  const wanted = basket.timewanted?.toISO();
  expect(readyTime(basket, true)).toEqual([label, time]);
  expect(basket.timewanted?.toISO()).toBe(wanted);
});

it('writes label and time as parts of one sentence', () => {
  const basket = new Basket({ ...asap, earliestreadytime: '20260102 17:07' });
  expect(readyTime(basket, false)).toEqual(['Scheduled for pickup', 'today at 5:15PM']);
});

describe('as a range of minutes', () => {
  const order = { timemode: 'asap', deliverymode: 'dispatch', restaurant, timeplaced: '20260102 12:00' };

  beforeEach(() => Object.assign(environment, { showTimeReadyRange: true, orderTimeOffsetMinutes: 15 }));

  // With the offset on, an order ready 3 minutes after it was placed is raised by 15 - 3 = 12,
  // while one that takes 40 minutes stays as it is.
  it.each([
    [new Basket({ ...asap, leadtimeestimateminutes: 5, products: [] }), false, '15 - 20 minutes'],
    [new Basket({ ...asap, leadtimeestimateminutes: 5 }), false, '5 - 10 minutes'],
    [new Order({ ...order, readytime: '20260102 12:03' }), false, '3 - 8 minutes'],
    [new Order({ ...order, readytime: '20260102 12:03' }), true, '15 - 20 minutes'],
    [new Order({ ...order, readytime: '20260102 12:40' }), true, '40 - 45 minutes'],
  ])('%#', (waiting, offsetOrderTime, minutes) => {
    Object.assign(environment, { offsetOrderTime });
    expect(readyTime(waiting, true)).toEqual(['ASAP', minutes]);
  });
});
