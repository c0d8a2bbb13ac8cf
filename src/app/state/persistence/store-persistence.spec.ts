/*
 * These tests run the real store with its persistence meta-reducer and check what a later app
 * start finds in localStorage. Each call of `start` stands for one start of the app: it builds a
 * new store, whose first action reads the stored text. Dispatches then pass through the reducers,
 * and the meta-reducer writes the kept fields when one of them changed. The storage is thus all
 * that two starts share. A spy on `setItem` counts the writes or makes one fail.
 */
import { TestBed } from '@angular/core/testing';
import { parse } from 'flatted';
import { Basket } from '../../core/models/basket/basket';
import { LastSessionOrder } from '../../core/models/order/last-session-order';
import { Menu } from '../../core/models/menu/menu';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { OAuthToken } from '../../core/models/account/token';
import { AuthenticatedUser } from '../../core/models/account/user';
import { DateTime } from '../../core/time/date-time';
import { RootStore, provideRootState } from '../root-state';

/**
 * Must equal the constant of the same name in store-persistence.ts, which isn't exported. With
 * another key, the direct reads and the broken texts below would miss the entry that the store
 * uses.
 */
const key = 'reduxStore';

describe('The kept part of the state', () => {
  // The spy sits on the prototype, where `localStorage` finds its methods, and still calls the
  // real `setItem`, so texts are stored as well as counted.
  const writes = vi.spyOn(Storage.prototype, 'setItem');

  // Empties the recorded calls so that each test counts from zero; the spy itself stays in place
  // until `afterAll`.
  afterEach(() => vi.clearAllMocks());
  afterAll(() => vi.restoreAllMocks());

  function start() {
    // Without the reset, TestBed would hand out the same store again and no second INIT would read
    // the storage.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: [provideRootState()] });
    return TestBed.inject(RootStore);
  }

  const restaurant = new Restaurant({ id: 7, utcoffset: -6, menu: new Menu({ id: 1, categories: [] }) });
  const basket = new Basket({
    id: 'b1',
    restaurant,
    products: [{ id: 1, name: 'Soup' }],
    timewanted: '20260109 18:30',
    timemode: 'advance',
    zenmur: { cross_sell: [] },
  });

  it('comes back as models after a restart', () => {
    const store = start();
    store.dispatch('SET_BASKET', basket);
    store.dispatch('SET_LOCATION', restaurant);
    store.dispatch('AUTHENTICATE', new AuthenticatedUser({ authtoken: 't', firstname: 'Ann' }));
    // `current` is not among the kept fields, so this payload must be lost at the restart.
    store.dispatch('SET_CURRENT', 'gone');
    store.dispatch('SET_BASKET_LAST_MODIFIED_TIMESTAMP', 123);
    store.dispatch('CONTEXT', 'gone');
    // The write has already left the products out, yet the running basket has them: `omitPath`
    // copies the records on its way and deletes nothing in place.
    expect(store.getValue().appState.basket!.products).toHaveLength(1);

    const { appState, localAppState, eventState } = start().getValue();
    expect(appState.basket).toBeInstanceOf(Basket);
    expect(appState.basket!.timewanted).toEqual(basket.timewanted);
    expect(appState.basket!.timewanted).toBeInstanceOf(DateTime);
    expect(appState.basket).toMatchObject({ id: 'b1', restaurantExtRef: null });
    expect(appState.basket!.inLaterMode()).toBe(true);
    // The keys are absent, not empty. StoreConfigLoader relies on that: a basket without
    // `products` counts as not read yet.
    for (const left of ['products', 'restaurant', 'zenmur']) expect(appState.basket).not.toHaveProperty(left);
    expect(appState.selectedLocation).toBeInstanceOf(Restaurant);
    expect(appState.selectedLocation).toMatchObject({ id: 7, menu: null });
    expect(appState.authentication).toMatchObject({ firstname: 'Ann' });
    expect(appState).not.toHaveProperty('current');
    // Only the timestamp comes from storage. The other fields are the slice's initial values,
    // which the merge leaves standing.
    expect(localAppState).toEqual({
      navbarAnimate: true,
      openLocationDrawer: false,
      parCreditCards: null,
      glimmetsInfo: null,
      basketLastModifiedTimestamp: 123,
    });
    expect(eventState).toEqual({});
  });

  // The limit is 48 hours after the order was due. At 47 hours it is still one hour ahead, so the
  // order stays whole; at 49 it passed an hour ago and the response is dropped, while the basket's
  // id stays.
  it.each([
    [47, { orderResponse: { deliveryaddress: { building: 'Apt 4' } } }],
    [49, { orderResponse: null }],
  ])('shows an order %i hours after it was due as %o', (hours, shown) => {
    const readytime = DateTime.now().minus({ hours }).toISO();
    const orderResponse = { readytime, deliveryaddress: { building: 'Apt 4' } };
    start().dispatch('SET_LAST_SESSION_ORDER', new LastSessionOrder({ basket, orderResponse }));
    // The age is looked at only on INIT, so it takes this second start to drop the response.
    expect(start().getValue().appState.lastSessionOrder).toMatchObject({ basket: { id: 'b1' }, ...shown });
  });

  it('holds no secrets, which the running app still has', () => {
    const store = start();
    const paymentData = { billingaccounts: [{ cardnumber: 'SECRET', pin: 'SECRET' }] };
    store.dispatch('SET_LAST_SESSION_ORDER', new LastSessionOrder({ basket, paymentData }));
    const authToken = { access_token: 'open', refresh_token: 'SECRET' };
    store.dispatch('AUTHENTICATE_OAUTH', new OAuthToken(authToken));
    // A token without a guest is not written: `pickKeptFields` drops it until `authentication` is
    // set, which the next dispatch does.
    expect(localStorage.getItem(key)).not.toContain('open');
    store.dispatch('AUTHENTICATE', new AuthenticatedUser({ refresh_token: 'SECRET', authToken }));
    expect(localStorage.getItem(key)).toContain('open');
    expect(localStorage.getItem(key)).not.toContain('SECRET');
    const { lastSessionOrder, authentication } = store.getValue().appState;
    expect(lastSessionOrder!.paymentData!.billingaccounts).toHaveLength(1);
    expect(authentication!.refresh_token).toBe('SECRET');
  });

  it('is written once at the first start, and then when it changed', () => {
    const store = start();
    expect(parse(localStorage.getItem(key)!)).toEqual({
      appState: {},
      eventState: {},
      localAppState: {},
      locationState: {},
    });
    // Nothing was stored, so INIT itself writes the empty slices.
    expect(writes).toHaveBeenCalledTimes(1);
    store.dispatch('SEARCH_LOCATIONS', [restaurant]);
    store.dispatch('SET_TIP_INDEX', 1);
    store.dispatch('SET_TIP_INDEX', 1);
    // Of the three dispatches only the first tip index writes: found locations belong to a slice
    // that keeps no field, and the second 1 equals what was saved. That makes 1 + 1 = 2.
    expect(writes).toHaveBeenCalledTimes(2);
    start().dispatch('SET_CURRENT', 1);
    // A start that finds a text takes it as already saved and doesn't write it back, and `current`
    // isn't kept, so the count stays at 2.
    expect(writes).toHaveBeenCalledTimes(2);
  });

  it('is written by the next action when storage was full', () => {
    const store = start();
    writes.mockImplementationOnce(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    store.dispatch('SET_TIP_INDEX', 2);
    expect(store.getValue().appState.tipIndex).toBe(2);
    // Changes no kept field, but writes all the same: the failed write cleared `lastSaved`, so
    // there is nothing to compare with.
    store.dispatch('SET_CURRENT', 1);
    expect(start().getValue().appState.tipIndex).toBe(2);
  });

  it('does without when storage is switched off', () => {
    // The getter throws here, not a method, because a browser with storage switched off refuses
    // access to the property itself.
    const off = vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
      throw new DOMException('denied', 'SecurityError');
    });
    const store = start();
    store.dispatch('SET_TIP_INDEX', 4);
    expect(store.getValue().appState.tipIndex).toBe(4);
    off.mockRestore();
  });

  // Parsing throws for '{' and 'null', so the entry is removed and the start goes on with the
  // initial state. The others parse, but to the wrong shape, and `restore` puts an empty record in
  // place: in the fourth, "1" points to the second element, which makes the slice a string.
  it.each(['{', '[]', '["0"]', '[{"appState":"1"},"text"]', 'null'])(
    'does not stop the start when it is %s',
    (text) => {
      vi.spyOn(console, 'error').mockImplementation(() => {});
      localStorage.setItem(key, text);
      const store = start();
      expect(store.getValue().appState).toMatchObject({ kountSessionId: null, declinedToOpenApp: false });
      store.dispatch('SET_TIP_INDEX', 3);
      expect(start().getValue().appState.tipIndex).toBe(3);
    },
  );
});
