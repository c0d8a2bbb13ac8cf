/*
 * Pins down what each call of the ordering service puts on the wire, using Angular's fake HTTP
 * backend so that nothing leaves the process. Table rows pair a call with the method, address,
 * cache headers and body it must produce, and with the route it must take; one shared test body
 * runs them. Separate tests then cover the environment flags, the refusals and how replies become
 * models. The fixtures at the top are shared by the tests, while the basket, the clock and the
 * environment are set up before each one and the last two restored afterwards.
 */
import { HttpRequest, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiHelper } from '../http/api-helper';
import { Basket } from '../models/basket/basket';
import { OloReward } from '../models/loyalty/olo-reward';
import { FavoriteOrder } from '../models/order/favorite-order';
import { Order } from '../models/order/order';
import { PaymentData, SavedBillingAccount } from '../models/payment/payment';
import { Restaurant } from '../models/restaurant/restaurant';
import { TimeWanted } from '../models/basket/time-wanted';
import { environment } from '../settings/environment';
import { OloOrderingService } from './ordering-client';

/**
 * A copy taken while the module loads, before `beforeEach` writes into the shared object;
 * `afterEach` restores from it.
 */
const settings = { ...environment };
/**
 * The slash shows which encoding applies: the token is `T%2F1` inside a path but stays `T/1` in a
 * query, because Angular's parameter encoder leaves slashes alone.
 */
const user = { authtoken: 'T/1' };
/**
 * The offset matters only to the schedule test, which expects times ending in `-10:00`; the other
 * tests use the id.
 */
const store = new Restaurant({ id: 7, utcoffset: -10 });
/**
 * The space in the id has to come out as `%20` in paths and in cache keys alike.
 */
const order = new Order({ id: 'o 1', deliverymode: 'pickup' });
/**
 * With this flag the caller's handoff mode is sent: `curbside` gives `handoffmode: 'curbside'`.
 * The plain order above, given the same argument, sends an empty body.
 */
const choosyOrder = new Order({ ...order, restaurant: { allowhandoffchoiceatmanualfire: true } });
/**
 * It must be a real `FavoriteOrder`, since `createBasketFromOrder` picks its endpoint with
 * `instanceof`.
 */
const favorite = new FavoriteOrder({ id: 12 });
/**
 * Three different values, so that a mix-up shows: 5 belongs in the path that removes a reward, 9
 * and `ref` in the body that applies one.
 */
const reward = new OloReward({ rewardid: 5, membershipid: 9, reference: 'ref' });
const address = { streetaddress: '1 Elm St' };
const products = [{ productid: 3 }];
/**
 * Stands in for any object that a call passes on unchanged, so it serves as custom field, payment,
 * saved product and email body; its id 4 ends up in the delete paths.
 */
const field = { id: 4, value: 'Red car' };
/**
 * Still undefined while the table below is built. Rows may therefore read it only inside their
 * `call` function, which runs after `beforeEach` has filled it.
 */
let basket: Basket;

/**
 * The basket cache rule as `cacheOf` prints it. Headers are compared as one string, so their order
 * counts as well as their values.
 */
const written = 'cache-ttl=600 transformer=basket cache-key=basket update-cache=1';
/**
 * The rule's `rewrite` travels as `response-transformer`, ahead of the other headers.
 */
const linesWritten = `response-transformer=addToBasket ${written}`;
/**
 * Three keys separated by commas: the order, the recent orders and the delivery status. They have
 * to match, encoding included, the keys that the `order`, `recent` and `deliveryStatus` rows
 * expect for storing.
 */
const orderChanged = 'cache-clear=order-o%201,recent,o%201-deliverystatus';

/**
 * One row of the table: what to call and everything the resulting request is compared with.
 */
interface Case {
  /**
   * Gets the service as an argument because the instance doesn't exist until `beforeEach` has run.
   */
  call: (ordering: OloOrderingService) => Promise<unknown>;
  /**
   * `sender` means that the request passes through `ApiHelper.zenmurRequest`, `client` that it
   * doesn't.
   */
  via: 'sender' | 'client';
  /**
   * Method, a space, then the address without the base but with its query. It also names the test,
   * so a failing row can be found by its request.
   */
  request: string;
  /**
   * Left out, it counts as the empty string: the request must then carry no headers at all.
   */
  cache?: string;
  /**
   * Left out, it counts as null, which is what Angular's request holds when nothing is sent.
   */
  body?: unknown;
}
/**
 * Arguments are positional, so a row with a body but no cache headers has to pass an empty string
 * in between.
 */
const sender = (request: string, call: Case['call'], cache?: string, body?: unknown): Case => ({
  via: 'sender',
  request,
  call,
  cache,
  body,
});
/**
 * Same shape as `sender`, but the row fails if the call touches `zenmurRequest`.
 */
const client = (request: string, call: Case['call'], cache?: string, body?: unknown): Case => ({
  via: 'client',
  request,
  call,
  cache,
  body,
});

describe('OloOrderingService', () => {
  let ordering: OloOrderingService;
  let backend: HttpTestingController;

  beforeEach(() => {
    // Written into the existing object, because the service reads the same imported instance.
    Object.assign(environment, { apiBaseUrl: 'https://olo.example.com/api', apiClientId: 'brand' });
    // Only `Date` is faked, so promises and timers keep running. The month counts from 0, making
    // this noon on 2 January 2026; the calendar rows derive their dates from it, such as 20260101
    // to 20260109 for the favourite locations.
    vi.useFakeTimers({ now: new Date(2026, 0, 2, 12), toFake: ['Date'] });
    // The testing provider has to follow `provideHttpClient()`, as it replaces the backend which
    // that one sets up.
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    ordering = TestBed.inject(OloOrderingService);
    backend = TestBed.inject(HttpTestingController);
    basket = new Basket({ id: 'b1', timemode: 'asap', deliverymode: 'pickup' });
  });

  afterEach(() => {
    vi.useRealTimers();
    // Keys are deleted first because assigning alone would keep a flag that a test added and the
    // saved settings lack, and it would leak into later tests.
    for (const key of Object.keys(environment)) Reflect.deleteProperty(environment, key);
    Object.assign(environment, settings);
  });

  // Fails unless exactly one request matches, so it also catches a call that sends two. The result
  // can be inspected or answered with `flush`.
  const only = () => backend.expectOne(() => true);
  // Strips just the base set in `beforeEach`; an extra `/olo` from the newer backend stays
  // visible.
  const shown = ({ method, urlWithParams }: HttpRequest<unknown>) =>
    `${method} ${urlWithParams.replace('https://olo.example.com/api', '')}`;
  // Prints every header in the order it was set, without its `ui-` prefix, so an unexpected header
  // breaks the comparison just as a missing one does.
  const cacheOf = ({ headers }: HttpRequest<unknown>) =>
    headers
      .keys()
      .map((name) => `${name.replace('ui-', '')}=${headers.get(name)}`)
      .join(' ');

  // Rows follow the resources: restaurants, baskets, payment, orders, account. Several calls
  // appear twice to show that a model and a bare id both work, or what an optional argument
  // changes. For example, `menu(store)` uses id 7 in path and cache key, while `menu('a/b', true)`
  // encodes the slash in both places and adds `includedisabled=true`. A new service call needs a
  // row here with its route, since `sender` and `client` aren't interchangeable.
  it.each<Case>([
    sender(
      'GET /restaurants/7/menu?zenmur=add-restaurant-to-menu',
      (to) => to.menu(store),
      'cache-ttl=300 transformer=menu cache-key=7_menu',
    ),
    sender(
      'GET /restaurants/a%2Fb/menu?zenmur=add-restaurant-to-menu&includedisabled=true',
      (to) => to.menu('a/b', true),
      'cache-ttl=300 transformer=menu cache-key=a%2Fb_menu',
    ),
    sender('GET /products/3/modifiers', (to) => to.modifier(store, { id: 3 }), 'cache-ttl=300'),
    client('GET /restaurants/7/disclaimers', (to) => to.disclaimers(store), 'cache-ttl=600'),
    sender(
      'GET /restaurants/7/calendars?from=20260101&to=20260112',
      (to) => to.schedule(store),
      'cache-ttl=600',
    ),

    sender('POST /baskets/create', (to) => to.createBasket(store, user), written, {
      vendorid: 7,
      authtoken: 'T/1',
    }),
    sender('POST /baskets/create', (to) => to.createBasket(7), written, { vendorid: 7, authtoken: null }),
    sender('POST /baskets/createfromorder', (to) => to.createBasketFromOrder(order), written, {
      id: 'o 1',
      ignoreunavailableproducts: undefined,
    }),
    sender(
      'POST /baskets/createfromfave?authtoken=T/1',
      (to) => to.createBasketFromOrder(favorite, user, true, true),
      '',
      { faveid: 12, ignoreunavailableproducts: true },
    ),
    sender(
      'GET /baskets/b1',
      (to) => to.getBasket(basket),
      'cache-ttl=600 transformer=basket cache-key=basket',
    ),
    sender('GET /baskets/b1', (to) => to.getBasket(basket, true), written),
    sender('POST /baskets/b1/products/batch', (to) => to.addToBasket(basket, products), linesWritten, {
      products,
    }),
    sender('PUT /baskets/b1/products/batch', (to) => to.updateInBasket(basket, products), linesWritten, {
      products,
    }),
    client('DELETE /baskets/b1/products/8', (to) => to.deleteFromBasket(basket, { id: 8 }), written),
    client(
      'PUT /baskets/b1/timewanted',
      (to) => to.timeWanted(basket, new TimeWanted({ ismanualfire: true, hour: 3 })),
      written,
      { ismanualfire: true },
    ),
    client(
      'PUT /baskets/b1/timewanted',
      (to) => to.timeWanted(basket, new TimeWanted({ hour: 3 })),
      written,
      new TimeWanted({ hour: 3 }),
    ),
    sender('DELETE /baskets/b1/timewanted', (to) => to.asap(basket), written),
    sender('PUT /baskets/b1/deliveryaddress', (to) => to.deliveryAddress(basket, address), written, address),
    sender('PUT /baskets/b1/dispatchaddress', (to) => to.dispatchAddress(basket, address), written, address),
    sender('PUT /baskets/b1/deliverymode', (to) => to.deliveryMode(basket, 'curbside'), written, {
      deliverymode: 'curbside',
    }),
    client('POST /baskets/b1/validate', (to) => to.validate(basket), written, {}),
    client('PUT /baskets/b1/customfields', (to) => to.updateCustomField(field, 'b1'), written, field),
    client('DELETE /baskets/b1/customfields/4', (to) => to.deleteCustomField(field, 'b1'), written),
    client('PUT /baskets/b1/tip', (to) => to.applyTip(basket, 2.5), written, { amount: 2.5 }),
    client('PUT /baskets/b1/coupon', (to) => to.applyCoupon(basket, 'A'), written, { couponcode: 'A' }),
    client('DELETE /baskets/b1/coupon', (to) => to.removeCoupon(basket), written),
    client('PUT /baskets/b1/loyaltyrewards/byref', (to) => to.applyReward(basket, reward), written, {
      membershipid: 9,
      references: ['ref'],
    }),
    client('DELETE /baskets/b1/loyaltyrewards/5', (to) => to.removeReward(basket, reward), written),
    client(
      'POST /baskets/b1/transfer',
      (to) => to.transfer(basket, store),
      `response-transformer=transferBasket ${written}`,
      { vendorid: 7 },
    ),
    sender(
      'GET /baskets/b1/loyaltyrewards/qualifying?membershipid=9&authtoken=T/1',
      (to) => to.basketQualifyingRewards(user, basket, 9),
      'cache-ttl=600',
    ),
    sender(
      'GET /baskets/b1/loyaltyschemes?authtoken=T/1',
      (to) => to.loyaltySchemes(user, basket),
      'cache-ttl=600',
    ),

    client(
      'GET /baskets/b1/billingschemes',
      (to) => to.getBillingSchemes(basket),
      'cache-ttl=300 cache-key=billing-schemes-b1',
    ),
    client(
      'POST /baskets/b1/billingschemes/2/retrievebalance?authtoken=T/1&challenge_response=yes',
      (to) => to.giftCardBalance(basket, '60', '1', { id: 2 }, user, 'yes'),
      '',
      { cardnumber: '60', pin: '1' },
    ),
    client(
      'POST /baskets/b1/billingschemes/2/retrievebalance',
      (to) => to.giftCardBalance('b1', '60', '1', 2, 'only a token'),
      '',
      { cardnumber: '60', pin: '1' },
    ),
    client('POST /billingschemes/2/binvalidation', (to) => to.binValidation('60', 2), '', {
      cardnumber: '60',
    }),
    client('POST /baskets/b1/checkout', (to) => to.getOloCheckoutPaymentToken(basket), '', {
      authtoken: null,
    }),
    client('GET /pci/tokens/t%2F1', (to) => to.getTokenizedTransaction('t/1')),
    client(
      'POST /pci/submit/b1',
      (to) => to.multiplePayments(basket, new PaymentData({ firstname: 'Ada' })),
      'cache-clear=1',
      new PaymentData({ firstname: 'Ada' }),
    ),
    client('POST /baskets/b1/submit', (to) => to.submitBasket(basket, field), 'cache-clear=1', field),
    client('POST /baskets/b1/submit', (to) => to.makeBasketPayment(basket, field), 'cache-clear=1', field),
    client('GET /transactionId', (to) => to.getWorldpayIds()),
    client(
      'POST /apple-pay/create-session?clientid=brand',
      (to) => to.getApplePaySession({ validationUrl: 'https://pay' }),
      '',
      { validationUrl: 'https://pay' },
    ),

    sender(
      'GET /users/T%2F1/recentorders?authToken=T/1',
      (to) => to.recent(user, true),
      'cache-ttl=300 transformer=recent cache-key=recent update-cache=1',
    ),
    client(
      'GET /orders/o%201?authToken=T/1',
      (to) => to.order(order, 'T/1'),
      'cache-ttl=300 transformer=order cache-key=order-o%201',
    ),
    sender(
      'GET /orders/o%201/deliverystatus',
      (to) => to.deliveryStatus(order),
      'cache-ttl=60 cache-key=o%201-deliverystatus',
    ),
    client(
      'POST /orders/o%201/edit',
      (to) => to.modifyOrder(order),
      'cache-ttl=600 transformer=basket cache-key=basket cache-clear=1',
    ),
    client('POST /orders/o%201/cancel', (to) => to.cancelOrder('o 1'), 'cache-clear=1', {}),
    client('POST /orders/o%201/arrival', (to) => to.submitUserArrived(order), orderChanged, {
      arrival: 'arrived',
    }),
    client(
      'POST /orders/byid/o%201/manualfire',
      (to) => to.submitManulFire(choosyOrder, 'curbside'),
      orderChanged,
      { handoffmode: 'curbside', customfieldvalues: [] },
    ),
    client(
      'POST /orders/byid/o%201/manualfire',
      (to) => to.submitManulFire(order, undefined, [field]),
      orderChanged,
      { handoffmode: 'pickup', customfieldvalues: [field] },
    ),
    client(
      'POST /orders/byid/o%201/manualfire',
      (to) => to.submitManulFire(order, 'curbside'),
      orderChanged,
      {},
    ),
    client(
      'POST /orders/byid/o%201/manualfire',
      (to) => to.submitManulFire('o 1', 'x', []),
      orderChanged,
      {},
    ),
    client('POST /orders/o%201/createuser', (to) => to.createUserFromOrder(order, 'secret'), '', {
      password: 'secret',
      optin: false,
    }),

    sender(
      'GET /users/T%2F1/billingaccounts',
      (to) => to.billingAccounts(user, true),
      'cache-ttl=300 cache-key=billing-accounts update-cache=1',
    ),
    client(
      'DELETE /users/T%2F1/billingaccounts/77',
      (to) => to.deleteBillingAccount(user, new SavedBillingAccount({ id: 1, accountid: 77 })),
      'cache-ttl=300 cache-key=billing-accounts update-cache=1 cache-clear=ppm',
    ),
    sender(
      'GET /users/T%2F1/userdeliveryaddresses',
      (to) => to.deliveryAddresses(user),
      'cache-ttl=300 cache-key=saved-delivery-addresses',
    ),
    client(
      'DELETE /users/T%2F1/userdeliveryaddresses/4',
      (to) => to.deleteDeliveryAddress(user, { id: 4 }),
      'cache-ttl=300 cache-key=saved-delivery-addresses update-cache=1',
    ),
    sender(
      'GET /users/T%2F1/favelocations?zenmur=calendars&zenmur_calendars_from=20260101&zenmur_calendars_to=20260109',
      (to) => to.favoriteLocations(user),
      'cache-ttl=600 transformer=restaurants cache-key=fav-locs',
    ),
    client(
      'POST /users/T%2F1/favelocations/7',
      (to) => to.addFavoriteLocation(user, store),
      'cache-ttl=600 cache-key=fav-locs update-cache=1',
    ),
    client(
      'DELETE /users/T%2F1/favelocations/7',
      (to) => to.deleteFavoriteLocation(user, store),
      'cache-ttl=600 cache-key=fav-locs update-cache=1',
    ),
    client(
      'GET /users/T%2F1/faves?authToken=T/1',
      (to) => to.favoriteOrders(user),
      'cache-ttl=600 transformer=favorite cache-key=favorite',
    ),
    sender(
      'POST /users/T%2F1/faves',
      (to) => to.addFavoriteOrder(user, basket, 'Lunch'),
      'cache-ttl=600 cache-key=favorite update-cache=1',
      { basketid: 'b1', description: 'Lunch' },
    ),
    client(
      'DELETE /users/T%2F1/faves/12',
      (to) => to.deleteFavoriteOrder(user, favorite),
      'cache-ttl=600 cache-key=favorite update-cache=1',
    ),
    sender(
      'GET /users/T%2F1/savedproducts',
      (to) => to.getSavedProducts(user, true),
      'cache-ttl=600 cache-key=savedproducts update-cache=1',
    ),
    sender(
      'POST /users/T%2F1/savedproducts',
      (to) => to.addSavedProduct(user, field),
      'cache-clear=savedproducts',
      field,
    ),
    sender(
      'DELETE /users/T%2F1/savedproducts/4',
      (to) => to.deleteSavedProduct(user, field),
      'cache-clear=savedproducts',
    ),
    sender(
      'GET /users/T%2F1/qualifyingrewards?vendorid=7',
      (to) => to.qualifyingRewards(user, store),
      'cache-ttl=600',
    ),
    client('GET /migration?email=a%2Bb@example.com', (to) => to.migration('a+b@example.com')),
    client('POST /reviews/notify?clientid=brand', (to) => to.sendEmail(field), '', field),
  ])('sends $request', ({ call, via, request, cache = '', body = null }) => {
    // Set up before the call so that it is counted. A spy still runs the real method, which lets
    // the request reach the fake backend.
    const send = vi.spyOn(TestBed.inject(ApiHelper), 'zenmurRequest');
    // No answer is ever given, so awaiting the promise would hang. Swallowing a rejection leaves
    // the checks below to report the failure instead of an unhandled rejection.
    call(ordering).catch(() => undefined);
    // Looks for the request straight after the call, without awaiting. A service method that
    // awaits something before sending would therefore fail its row.
    const { request: sent } = only();
    expect(shown(sent)).toBe(request);
    expect(cacheOf(sent)).toBe(cache);
    // `toEqual` skips undefined properties and ignores classes, so `ignoreunavailableproducts:
    // undefined` matches a body without that key.
    expect(sent.body).toEqual(body);
    // The address alone can't tell the two routes apart; this count does.
    expect(send).toHaveBeenCalledTimes(via === 'sender' ? 1 : 0);
  });

  it('keeps tokens out of queries with the newer backend, and the card vault where it is', () => {
    // Two separate settings whose names differ only in case: `baseUrl` reads this one to add
    // `/olo`, the saved products path reads the next. They are set after the service was created
    // and still count, because both are read at call time.
    environment.supportsAPIv5 = true;
    environment.supportsApiV5 = true;
    // This passes the whole user where the table passes the token as a string; here no token may
    // show up in the address.
    void ordering.order(order, user);
    void ordering.loyaltySchemes(user, basket);
    void ordering.getSavedProducts(user);
    void ordering.getTokenizedTransaction('t');
    // `match` returns the open requests in the order they were sent. The last has no `/olo`, since
    // the card vault's base address drops it.
    expect(backend.match(() => true).map(({ request }) => shown(request))).toEqual([
      'GET /olo/orders/o%201',
      'GET /olo/baskets/b1/loyaltyschemes',
      'GET /olo/users/savedproducts',
      'GET /pci/tokens/t',
    ]);
  });

  it('names time and handoff in a validation when the setting asks for it', () => {
    // Read on each call of `validate`; the table's row for the same call expects no query while
    // the setting is off. The two values in the query are the basket's own `asap` and `pickup`.
    environment.precheckValidateBasketValidity = true;
    void ordering.validate(basket);
    expect(shown(only().request)).toBe(
      'POST /baskets/b1/validate?zenmur=timemode-support&zenmur_timemode=asap&zenmur_deliverymode=pickup',
    );
  });

  it('refuses calls that can only fail, without a request', async () => {
    // Rejects with a plain object instead of an `Error`, hence the comparison by value.
    await expect(ordering.createBasketFromOrder(favorite)).rejects.toEqual({
      error: 'Authentication is required to recreate from instanceof FavoriteOrder',
    });
    // A real `Error` this time, so its message is matched.
    await expect(ordering.transfer(null, store)).rejects.toThrow(
      "Warning: Attempted basket transfer but basket or new location isn't set",
    );
    // Without a user the recent orders are an empty list, not a failure.
    await expect(ordering.recent(null)).resolves.toEqual([]);
    // Comes after the three awaits, so a late request from any of them would be noticed too.
    backend.expectNone(() => true);
  });

  it("reads a schedule on the restaurant's clock", async () => {
    // The promise is kept and awaited only after the reply is flushed; awaiting it here would
    // never finish.
    const schedule = ordering.schedule(store);
    only().flush({
      calendar: [{ type: 'business', ranges: [{ start: '20260102 09:00', end: '20260102 17:00' }] }],
    });
    const [{ ranges }] = await schedule;
    // The reply's times carry no zone. 09:00 has to stay 09:00 and gain the restaurant's offset,
    // whatever zone the test machine is in.
    expect(ranges?.[0].start?.toISO()).toBe('2026-01-02T09:00:00.000-10:00');
  });

  it('gives the favourite restaurants themselves, and the saved products in their reply', async () => {
    const restaurants = ordering.favoriteLocations(user);
    // The entry has an id and name of its own around the restaurant. The result must be 7 and
    // `Harbour`, not 1 and `Mine`.
    only().flush({ favelocations: [{ id: 1, name: 'Mine', restaurant: { id: 7, storename: 'Harbour' } }] });
    expect((await restaurants)[0]).toMatchObject({ id: 7, storename: 'Harbour' });
    // Callers get model instances, not the plain objects of the reply.
    expect((await restaurants)[0]).toBeInstanceOf(Restaurant);

    const saved = ordering.getSavedProducts(user);
    only().flush({ count: 1, savedproducts: [{ id: 3, product: { name: 'Bagel' } }] });
    // The reply names no quantity, so the 1 comes from the model; `count` is passed through
    // untouched.
    expect(await saved).toMatchObject({
      count: 1,
      savedproducts: [{ id: 3, product: { name: 'Bagel', quantity: 1 } }],
    });
  });

  it('takes an answer without its list for none', async () => {
    const schemes = ordering.getBillingSchemes(basket);
    // The request itself succeeds; only the expected list is absent, and that is enough to reject
    // with `status` 0.
    only().flush({});
    await expect(schemes).rejects.toMatchObject({ status: 0 });
  });
});
