/*
 * Checks that tracking events wrap their parts in models without touching what they were given,
 * and that the payload cleaner drops members without a value. The cleaner reads
 * `environment.isMobileApp`, so the tests that switch it restore it afterwards.
 */
import { environment } from '../../settings/environment';
import { Basket } from '../basket/basket';
import { BasketProduct } from '../basket/basket-product';
import { CategoryProduct } from '../menu/category-product';
import { cleanAnalyticsPayload } from './clean-analytics-payload';
import { AddedToBasketEvent, CartViewedEvent, CheckoutEvent, StartOrderEvent } from './events';
import { LastSessionOrder } from '../order/last-session-order';
import { Restaurant } from '../restaurant/restaurant';

describe('tracking events', () => {
  it('hold models of the products they tell about', () => {
    const pair = { categoryProduct: { name: 'Bowl' }, basketProduct: { quantity: 2 } };
    const added = new AddedToBasketEvent({ ...pair, addMethod: 'pdp' });
    // The cart event has to convert each pair within its list, not just members at the top level.
    const viewed = new CartViewedEvent({ products: [pair] }).products?.[0];
    for (const { categoryProduct, basketProduct } of [added, viewed!]) {
      expect(categoryProduct).toBeInstanceOf(CategoryProduct);
      expect(basketProduct).toBeInstanceOf(BasketProduct);
    }
    // The models belong to the event; the caller's pair keeps its plain object.
    expect(pair.categoryProduct).not.toBeInstanceOf(CategoryProduct);
    expect(new CartViewedEvent({ products: [] }).products).toEqual([]);
  });

  it('leave the live basket as it is', () => {
    // No lines here, so the ready time was already adjusted once; building the event's copy must
    // not shift it again.
    const basket = new Basket({ earliestreadytime: '20240105 10:30', restaurant: { utcoffset: -5 } });
    const earliest = basket.earliestreadytime?.toISO();
    const event = new StartOrderEvent({ order: basket, origin: 'new' });
    expect(event.order?.earliestreadytime?.toISO()).toBe(earliest);
    expect(basket.earliestreadytime?.toISO()).toBe(earliest);
  });

  it('hold restaurant and order of a checkout when there are any', () => {
    const event = new CheckoutEvent({ location: { id: 1 }, lastSessionOrder: { basket: {} } });
    expect(event.location).toBeInstanceOf(Restaurant);
    expect(event.lastSessionOrder).toBeInstanceOf(LastSessionOrder);
    // The member must be absent, not an empty restaurant.
    expect(new CheckoutEvent({ paymentType: 'creditcard' })).not.toHaveProperty('location');
  });
});

describe('cleanAnalyticsPayload', () => {
  // Read while the tests are being collected, before one of them changes the setting.
  const { isMobileApp } = environment;
  afterEach(() => (environment.isMobileApp = isMobileApp));

  // `d` stays as {} because it still had a member when it was checked for emptiness. 0 and '' are
  // values and remain.
  it.each([
    [
      'members without a value',
      { a: null, b: {}, c: [], d: { e: null }, f: 0, g: '' },
      { d: {}, f: 0, g: '' },
    ],
    ['nothing from a missing payload', undefined, {}],
  ])('takes out %s', (_case, payload, expected) => {
    expect(cleanAnalyticsPayload(payload)).toEqual(expected);
  });

  it('empties entries of a list in place', () => {
    const { items } = cleanAnalyticsPayload({ items: [{ id: 1, note: null }, null] });
    expect(items).toHaveLength(2);
    expect(items[0]).toEqual({ id: 1 });
    // `delete` on a list leaves a hole, so the length stays 2 and later entries would keep their
    // index.
    expect(1 in items).toBe(false);
  });

  // The web keeps a null `user_id` at every depth. The phone app drops it, which leaves `a` empty
  // but present.
  it.each([
    ['the web', false, { user_id: null, a: { user_id: null } }],
    ['the phone app', true, { a: {} }],
  ])('treats a missing user id as %s reports it', (_build, isMobile, expected) => {
    environment.isMobileApp = isMobile;
    expect(cleanAnalyticsPayload({ user_id: null, a: { user_id: null } })).toStrictEqual(expected);
  });
});
