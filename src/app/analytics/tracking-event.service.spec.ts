/*
 * Runs the tracking from the raised event to what the back ends receive. Events are raised through
 * the state actions, start() initializes the tracking service with two extra providers, and the
 * results are read from two places: the stubbed data layer, and the recorded calls to the native
 * plugins. Many tests raise events before start(), because the log has to keep them with the
 * basket, guest and page of their moment.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { installFakePlugins } from '../../testing/fake-plugins';
import { HeadlessApp } from '../../testing/headless-app';
import { AuthenticatedUser } from '../core/models/account/user';
import { Basket } from '../core/models/basket/basket';
import * as models from '../core/models/events/events';
import { environment } from '../core/settings/environment';
import { DeviceService } from '../device/device.service';
import { nativeCalls } from '../native/bridge/plugin-adapter';
import { EventStateActions } from '../state/events/event-state-actions';
import { RootStore } from '../state/root-state';
import { EventLog, mostEntries } from './event-log';
import { AnalyticsService } from './providers/custom-analytics.service';
import { BrazeService } from './providers/custom-braze.service';
import type { EventRecord, TrackingProvider } from './tracked-events';
import { TrackingEventService } from './tracking-event.service';

describe('tracking', () => {
  let app: HeadlessApp;
  let events: EventStateActions;
  let dataLayer: EventRecord[];
  // One object for all tests: changing its url moves the guest to another page without any
  // navigation.
  const router = { url: '/' };

  // The extra providers come ahead of the two custom ones, so a broken one is called before those
  // it must not disturb.
  const start = (...more: TrackingProvider[]) =>
    TestBed.inject(TrackingEventService).init([
      ...more,
      TestBed.inject(AnalyticsService),
      TestBed.inject(BrazeService),
    ]);
  // Reads the recorded calls afresh each time, in the order in which they were made.
  const callsOf = <T>(name: string) =>
    nativeCalls.filter(({ call }) => call === name).map(({ options }) => options as T);
  const pluginEvents = () => callsOf<{ name: string; params: EventRecord }>('logEvent');
  const pluginNames = () => pluginEvents().map(({ name }) => name);
  // Key and value in one text, such as: login {"userId":"ann"}.
  const messages = () =>
    callsOf<{ key: string; value: string }>('sendJSON').map(({ key, value }) => `${key} ${value}`);
  const hold = (raw: object) => TestBed.inject(RootStore).dispatch('SET_BASKET', new Basket(raw));
  // A null id signs the guest out. The profile's fields serve as the consents given at sign-up.
  const signIn = (id: string | null, profile = {}) =>
    TestBed.inject(RootStore).dispatch(
      'AUTHENTICATE',
      id
        ? Object.assign(new AuthenticatedUser(), { userguid: id, idpProfile: { user_id: id, ...profile } })
        : null,
    );
  const viewMenu = () => events.menuViewed(new models.MenuViewedEvent());
  const logIn = (success = true) =>
    events.accountLogin(new models.AccountLoginEvent({ type: 'email', success }));

  beforeEach(() => {
    app = new HeadlessApp([
      { provide: Platform, useValue: { ready: async () => {}, is: () => false } },
      { provide: DeviceService, useValue: {} },
      { provide: Router, useValue: Object.assign(router, { url: '/' }) },
    ]);
    // Set for each test, as one of them switches to the web.
    environment.isMobileApp = true;
    // Emptied in place, because the module that records the calls holds the same array.
    nativeCalls.length = 0;
    // The variable and the global are one array, so the tests see what the provider pushes.
    vi.stubGlobal('dataLayer', (dataLayer = []));
    vi.spyOn(console, 'log').mockReturnValue();
    vi.spyOn(console, 'error').mockReturnValue();
    // Angular creates a service when it is first injected. The log is asked for here so that it
    // exists before a test raises an event.
    TestBed.inject(EventLog);
    events = TestBed.inject(EventStateActions);
  });

  afterEach(() => {
    app.close();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  it('delivers what was raised before it started, once, in order, with the basket and guest of its moment', async () => {
    hold({ id: 'first' });
    viewMenu();
    signIn('ann');
    logIn();
    hold({ id: 'second' });
    viewMenu();
    // Put straight into the log, as a screen's report that has no payload object.
    TestBed.inject(EventLog).keep('navigationTabClick', 'Rewards');
    signIn('dana');
    logIn();
    await start();
    // The second start must neither repeat the kept events nor add a provider twice.
    await start();
    viewMenu();

    // The ids stand between the events where the guest changed, not all at the front. The array
    // must match in length too, so a repeated event would fail here.
    expect(dataLayer).toMatchObject([
      { user_id: undefined },
      { event: 'view_menu', basket_id: 'first' },
      { user_id: 'ann' },
      { event: 'login', user_id: 'ann' },
      { event: 'view_menu', basket_id: 'second' },
      { user_id: 'dana' },
      { event: 'login', user_id: 'dana' },
      { event: 'view_menu' },
    ]);
    // The tab click reaches the plugin alone; the data layer's records above have none.
    expect(pluginNames()).toEqual([
      'view_menu',
      'login',
      'view_menu',
      'navigation_click',
      'login',
      'view_menu',
    ]);
  });

  it('keeps only the newest events while it never starts', () => {
    // Twice the limit, so the log must have discarded entries before the login arrives. The login
    // is the newest and has to be the last one kept.
    for (let count = 0; count < 2 * mostEntries; count++) viewMenu();
    logIn();

    const { entries } = TestBed.inject(EventLog);
    expect(entries).toHaveLength(mostEntries);
    expect(entries.at(-1)?.name).toBe('accountLogin');
  });

  it('loses only the one record of a provider that throws', async () => {
    const menuViewed = () => {
      throw new Error('broken');
    };
    // It reports itself as active; otherwise it would be dropped before its handler could throw.
    await start({ initProvider: async () => true, hasInitialized: () => true, menuViewed });
    viewMenu();
    logIn();
    // A failed login yields no record, so one "login" is expected from two calls.
    logIn(false);
    expect(pluginNames()).toEqual(['view_menu', 'login']);
  });

  it('goes on without a plugin that cannot be enabled', async () => {
    const logEvent = vi.fn();
    // In the phone app there is no second attempt, so this rejection leaves the provider inactive.
    installFakePlugins({ FirebaseAnalytics: { enable: () => Promise.reject('no'), logEvent } });
    await start();
    viewMenu();
    expect(logEvent).not.toHaveBeenCalled();
    expect(dataLayer.at(-1)).toMatchObject({ event: 'view_menu' });
  });

  it('on the web initializes a plugin that cannot be enabled, and tries again', async () => {
    environment.isMobileApp = false;
    // Rejects the first call and resolves from the second on, which is the retry after
    // initializing.
    const enable = vi.fn().mockRejectedValueOnce('not initialized');
    const initializeFirebase = vi.fn();
    installFakePlugins({ FirebaseAnalytics: { enable, initializeFirebase } });
    await start();
    expect(initializeFirebase).toHaveBeenCalledExactlyOnceWith(environment.firebaseInitOptions, undefined);
    expect(TestBed.inject(AnalyticsService).hasInitialized()).toBe(true);
    // The engagement provider stays inactive on the web.
    expect(TestBed.inject(BrazeService).hasInitialized()).toBe(false);
  });

  it('takes a sign-in on the sign-up page for a sign-up with its consents', async () => {
    router.url = '/account/signup';
    signIn('ann', { emailMarketingOptIn: true });
    logIn();
    // The page changes before delivery. The login still counts as a sign-up, so the page of its
    // moment decides and not the current one.
    router.url = '/home';
    await start();
    expect(pluginNames()).toEqual(['sign_up', 'optin_loyalty', 'optin_email']);
  });

  it('reports consents before the account event, and the lines of a repeated order after its start', async () => {
    environment.supportsNullificationOfAnalyticsEcom = true;
    await start();
    events.accountCreated(
      new models.AccountCreatedEvent({ success: true, profile: { loyaltyId: 1, pushOptIn: true } }),
    );
    events.startOrder(
      new models.StartOrderEvent({ origin: 'reorder', order: { products: [{ name: 'Soup' }] } }),
    );
    // The first record is the guest's id from the provider's constructor. The null comes just
    // before the record with "ecommerce"; the order start has no such part and gets none.
    expect(dataLayer.slice(1)).toMatchObject([
      { event: 'optin_loyalty', optin_location: 'signup' },
      { event: 'optin_push' },
      { event: 'sign_up' },
      { event: 'order_start', basket_origin: 'reorder' },
      { ecommerce: null },
      { event: 'add_to_cart', add_method: 'reorder', ecommerce: { items: [{ item_name: 'Soup' }] } },
    ]);
  });

  it('introduces each new guest to the engagement plugin, but not a refreshed one', async () => {
    await start();
    // The repeated "ann" and the sign-out in the middle send nothing, which leaves two logins.
    for (const id of ['ann', 'ann', null, 'dana']) signIn(id);
    expect(messages()).toEqual(['login {"userId":"ann"}', 'login {"userId":"dana"}']);
  });

  it('tells the engagement plugin of the first product and of the emptied basket', async () => {
    await start();
    // Traced through the four baskets: two pieces start the order, three change nothing, none
    // empties it, and one starts it again.
    for (const products of [[{ quantity: 2 }], [{ quantity: 3 }], [], [{ quantity: 1 }]]) {
      hold({ id: 'b', products });
      // The basket is stored first because the plugin's message depends on it. The empty list
      // stands for a change without a listed line; it still reaches the providers.
      (products.length ? events.addedToBasket : events.removedFromBasket)([]);
    }
    expect(messages().map((text) => text.split(' ')[0])).toEqual(['startOrder', 'basketEmpty', 'startOrder']);
    // The other plugin hears nothing of a change without a line that is listed, such as cutlery.
    expect(pluginNames()).toEqual([]);
  });

  it('adds no container that the page has started, and each one that it has not', async () => {
    environment.tagManagerIds = ['GTM-A', 'GTM-B'];
    // The mock keeps the scripts out of the page, so no container is loaded.
    const added = vi.spyOn(document.head, 'append').mockReturnValue();
    await start();
    expect(added.mock.calls.map(([script]) => /GTM-./.exec((script as Element).textContent)?.[0])).toEqual([
      'GTM-A',
      'GTM-B',
    ]);

    // A provider starts once in its life, so the second half needs the app begun anew.
    app.restart();
    added.mockClear();
    const running = Object.assign(document.createElement('script'), {
      src: 'https://www.googletagmanager.com/gtm.js',
    });
    // Placed in the body, so the mocked method of the head doesn't record it.
    document.body.append(running);
    await TestBed.inject(TrackingEventService).init();
    // Removed ahead of the assertion, so that a failure leaves no container behind for other
    // tests.
    running.remove();
    expect(added).not.toHaveBeenCalled();
  });
});
