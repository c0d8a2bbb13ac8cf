/*
 * Builds orders from raw records and checks what the constructor derives from them: times, built
 * parts and the scheduled flag behind the time modes. The first two tests share one raw record
 * with a restaurant at UTC+10; the later ones pass just the fields they need.
 */
import type { DateTime } from '../../time/date-time';
import { BasketProduct } from '../basket/basket-product';
import { DeliveryStatus } from '../basket/basket-parts';
import { Order } from './order';

/**
 * The cast is needed because a time may also be plain text, which has no `toISO` and would fail
 * here. Dropping the zero milliseconds keeps the expected values short.
 */
const clock = (time: Order['readytime']) => (time as DateTime).toISO()?.replace('.000', '');

describe('Order', () => {
  const sydney = { id: 1, utcoffset: 10 };
  const raw = {
    restaurant: sydney,
    timeplaced: '20240105 10:30',
    readytime: '20240105 11:00',
    products: [{ name: 'Bowl' }],
    deliveries: [{ status: 'Delivered' }],
  };

  it("reads its times on the restaurant's clock, and the same again from a model or a kept copy", () => {
    const order = new Order(raw);
    // The JSON copy carries ISO text instead of the backend's format, so reading it again must not
    // shift the hour.
    for (const same of [order, new Order(order), new Order(JSON.parse(JSON.stringify(order)))]) {
      expect(clock(same.timeplaced)).toBe('2024-01-05T10:30:00+10:00');
      expect(clock(same.readytime)).toBe('2024-01-05T11:00:00+10:00');
      expect(same.products?.[0]).toBeInstanceOf(BasketProduct);
      expect(same.deliveries?.[0]).toBeInstanceOf(DeliveryStatus);
    }
    // The constructor works on a copy, so the shared record keeps its text for the next test.
    expect(raw.timeplaced).toBe('20240105 10:30');
    expect(new Order({ timeplaced: raw.timeplaced }).timeplaced).toBe(raw.timeplaced);
  });

  // Manual fire depends on the custom field: an empty value counts as none, while 02:15 UTC
  // becomes 12:15 at the restaurant and replaces the ready time of 11:00.
  it.each([
    ['asap', undefined, 'asap'],
    ['advance', undefined, 'later'],
    ['manualfire', undefined, 'asap'],
    ['manualfire', '', 'asap'],
    ['manualfire', '2024-01-05T02:15:00Z', 'later'],
  ])('in time mode "%s" with the wanted time "%s" counts as %s', (timemode, value, mode) => {
    const order = new Order({ ...raw, timemode, customfields: [{ label: 'timewanted', value }] });
    expect([order.inASAPMode(), order.inLaterMode()]).toEqual([mode === 'asap', mode === 'later']);
    if (value) expect(clock(order.readytime)).toBe('2024-01-05T12:15:00+10:00');
  });

  it.each([
    ['pickup', true, false],
    ['curbside', true, false],
    ['drivethru', false, false],
    ['dispatch', false, true],
    ['delivery', false, true],
  ])('handed over by "%s": pickup %s, delivery %s', (deliverymode, isPickup, isDelivery) => {
    const order = new Order({ deliverymode });
    expect([order.isPickup(), order.isDelivery()]).toEqual([isPickup, isDelivery]);
  });

  it('adds tax and fees, whichever there are', () => {
    expect(new Order({ fees: [{ amount: 1.5 }, { amount: 2 }], salestax: 3 }).getTaxesAndFeesTotal()).toBe(
      6.5,
    );
    expect(new Order({ fees: [] }).getTaxesAndFeesTotal()).toBe(0);
  });
});
