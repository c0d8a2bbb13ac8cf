/*
 * Checks what is said about a placed order and what may be done with it: its day, time and
 * countdown, the arrival notice, the handoff instructions, changes and hidden lines. The tests of
 * `OrderTexts` replace the `Clock` with a fixed signal, so the present is the same on each run,
 * and the restaurant's offset puts its date a day behind the device's. The plain rules are called
 * directly on small models.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../testing/headless-app';
import { BasketProduct } from '../core/models/basket/basket-product';
import { Menu } from '../core/models/menu/menu';
import { Order } from '../core/models/order/order';
import { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { provideTexts } from '../core/texts/provide-texts';
import { Clock } from '../core/time/clock';
import { DateTime } from '../core/time/date-time';
import { canBeChanged, findHandoffInstructions, hiddenProduct } from './order-rules';
import { OrderTexts } from './order-texts';

describe('What is said about a placed order', () => {
  const restaurant = new Restaurant({ utcoffset: -6 });
  /** Friday, March 6, 23:50 at the restaurant, on a device where it is Saturday. */
  const now = signal(DateTime.fromISO('2026-03-07T14:50+09:00'));
  // The order carries its restaurant because `timeTilReady` passes none to `readyTimeOf`, which
  // then takes the offset from `order.restaurant`.
  const orderOf = (fields: object) =>
    new Order({
      restaurant,
      timemode: 'asap',
      deliverymode: 'pickup',
      readytime: '20260306 23:55',
      ...fields,
    });
  let app: HeadlessApp;
  let texts: OrderTexts;

  beforeEach(() => {
    app = new HeadlessApp([provideTexts(), { provide: Clock, useValue: { now } }]);
    texts = TestBed.inject(OrderTexts);
  });
  afterEach(() => app.close());

  // Minutes are rounded up to the next multiple of five: 14:02 gains (60 - 2) % 5 = 3, 14:05 gains
  // 0, and 14:56 gains 4 and so moves on to the next hour.
  it.each([
    ['20260306 14:02', 'Today', '02:05pm'],
    ['20260307 14:05', 'Tomorrow', '02:05pm'],
    ['20260227 14:56', 'Friday, February 27th 2026', '03:00pm'],
  ])("ready at %s reads %s, %s on the restaurant's clock", (readytime, day, time) => {
    const order = orderOf({ readytime });
    expect([false, true].map((timeOnly) => texts.getDateForOrder(order, timeOnly, restaurant))).toEqual([
      day,
      time,
    ]);
  });

  // Counted from 23:50. A ready time of 23:48 lies 2 minutes back, so the bounds are |-2| = 2 and
  // -2 + 5 = 3. For 23:45 the upper bound is 0, which is below 1, and the countdown is over.
  it.each([
    ['20260307 00:02', '12 - 17 minutes'],
    ['20260307 01:05', '75 - 80 minutes'],
    ['20260306 23:50', '0 - 5 minutes'],
    ['20260306 23:48', '2 - 3 minutes'],
    ['20260306 23:45', 'Ready Now'],
    ['20260306 23:30', 'Ready Now'],
  ])('the countdown to %s reads "%s"', (readytime, text) => {
    Object.assign(environment, { showTimeReadyRange: true, countDownReadyTime: true });
    const order = orderOf({ readytime });
    expect(texts.timeTilReady(order)).toBe(text);
    // The end of the countdown sets the order's status to 'Completed', so a second call with the
    // same order returns 'Picked Up' before it looks at the time.
    expect(texts.timeTilReady(order)).toBe(text === 'Ready Now' ? 'Picked Up' : text);
  });

  // The ready time of 00:10 is refused although the device's date is March 7 too: days are
  // compared on the restaurant's clock, where it is still March 6. Held orders skip the checks of
  // phone, day and arrival status.
  it.each([
    [{ arrivalstatus: 'Pending' }, true, true],
    [{ arrivalstatus: 'Pending' }, false, false],
    [{ arrivalstatus: 'DELIVERED' }, true, false],
    [{ arrivalstatus: 'Pending', readytime: '20260307 00:10' }, true, false],
    [{ arrivalstatus: 'Pending', status: 'Canceled' }, true, false],
    [{ arrivalstatus: null }, true, false],
    [{ timemode: 'manualfire', status: 'In Progress' }, false, true],
    [{ timemode: 'manualfire', status: 'Completed' }, true, false],
    [{ timemode: 'manualfire', status: 'Canceled' }, true, false],
  ])('for %j, in the phone app: %s, an arrival notice is offered: %s', (fields, isMobileApp, isOffered) => {
    Object.assign(environment, { isMobileApp });
    expect(texts.canDisplayArrivalNotificationButton(orderOf(fields), restaurant)).toBe(isOffered);
  });

  // The key contains "pickup" as well, so a pickup order has to pass it over. That order then gets
  // nothing, since the default messages stand in only when there are no labels at all.
  const curbsideLabel = { key: 'curbside_pickup_instructions', value: 'Park behind the house.' };
  it.each([
    ['curbside', [curbsideLabel], curbsideLabel.value],
    ['pickup', [curbsideLabel], undefined],
    ['drivethru', [], environment.defaultPickupMessage],
    ['dispatch', undefined, environment.defaultDispatchMessage],
    ['delivery', undefined, environment.defaultDispatchMessage],
  ])('the instructions for %s with the labels %j are "%s"', (deliverymode, labels, text) => {
    expect(findHandoffInstructions(new Order({ deliverymode, restaurant: { labels } }))).toBe(text);
  });
});

it.each([
  [{}, true],
  [{ timemode: 'manualfire' }, true],
  [{ iseditable: false }, false],
  [{ timemode: 'asap' }, false],
  [{ status: 'Completed' }, false],
  [{ status: 'Canceled' }, false],
])('an editable order for later, but with %j, can be changed: %s', (fields, isOffered) => {
  const order = new Order({ iseditable: true, timemode: 'advance', status: 'Scheduled', ...fields });
  expect(canBeChanged(order)).toBe(isOffered);
});

// Product 3 is in no category of the menu, so its name alone decides.
it.each([
  [1, 'Fries', false],
  [2, 'Napkins', true],
  [3, 'No longer sold', false],
  [3, 'Round-Up Donation', true],
])('The line of product %i, "%s", counts as hidden: %s', (productId, name, isHidden) => {
  const menu = new Menu({
    categories: [
      { id: 1, name: 'Sides', products: [{ id: 1, name: 'Fries' }] },
      {
        id: 2,
        name: 'Extras',
        metadata: [{ key: 'display', value: 'hidden' }],
        products: [{ id: 2, name: 'Napkins' }],
      },
    ],
  });
  const store = Object.assign(new Restaurant({}), { menu });
  expect(hiddenProduct(new BasketProduct({ productId, name }), store)).toBe(isHidden);
});
