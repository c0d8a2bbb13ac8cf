/*
 * Runs the ordering and location clients through the real HTTP providers against the server that
 * the `SANDBOX` variable names. It checks the models they build, how these share objects, and that
 * changes show in later reads. A spy on `XMLHttpRequest.open` notes every request in `sent`, which
 * lets a test prove that an answer came without a new one. Tests that need a guest sign in under a
 * name of their own, so the changes of one don't disturb another.
 */
import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { ZenmurLocationService } from '../clients/location-client';
import { OloOrderingService } from '../clients/ordering-client';
import { provideHttp } from './provide-http';
import { Basket } from '../models/basket/basket';
import { Menu } from '../models/menu/menu';
import { FavoriteOrder } from '../models/order/favorite-order';
import { Order } from '../models/order/order';
import { Restaurant } from '../models/restaurant/restaurant';
import { ProductService } from '../ordering/product.service';
import { environment } from '../settings/environment';
import { DateTime } from '../time/date-time';

/**
 * Ids of restaurants that the server has to know. The tests below also rely on the second one's
 * Tuesday hours and street address.
 */
const neverCloses = 2103;
const weekdaysFromSix = 2101;

describe('The road to the backend', () => {
  const settings = { ...environment };
  let ordering: OloOrderingService;
  let locations: ZenmurLocationService;
  let sent: string[];

  beforeEach(() => {
    environment.apiBaseUrl = `${process.env.SANDBOX}/api`;
    sent = [];
    // Taken before the spy is set, so that the mock can still open the request for real.
    const { open } = XMLHttpRequest.prototype;
    // A plain function, not an arrow, because `this` has to be the request being opened.
    vi.spyOn(XMLHttpRequest.prototype, 'open').mockImplementation(function (
      this: XMLHttpRequest,
      method: string,
      url: string | URL,
    ) {
      // Only the path is noted, so expectations on `sent` don't depend on the query.
      sent.push(`${method} ${new URL(url).pathname}`);
      return open.call(this, method, url, true);
    });
    TestBed.configureTestingModule({ providers: [provideHttp()] });
    ordering = TestBed.inject(OloOrderingService);
    locations = TestBed.inject(ZenmurLocationService);
  });

  afterEach(() => {
    Object.assign(environment, settings);
    vi.unstubAllEnvs();
    vi.restoreAllMocks();
  });

  /** A regular guest of the stand-in, with data that no other test sees. */
  async function signIn(name: string) {
    // The name becomes part of the login, so 'lists' and 'changes' are separate accounts.
    const login = { login: `ann+${name}@vellani.example`, password: 'Welcome1!' };
    const url = `${environment.apiBaseUrl}/users/authenticate`;
    const { user } = await firstValueFrom(TestBed.inject(HttpClient).post<any>(url, login));
    return user as { authtoken: string };
  }

  it('gives a basket that knows its restaurant, and the product of every line', async () => {
    // Two loads at the same time must end in the same object, not in two equal ones; the basket is
    // compared with it by identity further down.
    const [restaurant, same] = await Promise.all([
      locations.location(neverCloses),
      locations.location(neverCloses),
    ]);
    expect(restaurant).toBeInstanceOf(Restaurant);
    expect(restaurant!.menu).toBeInstanceOf(Menu);
    expect(same).toBe(restaurant);
    const cookie = ProductService.findProductByProperty('name', 'One Very Good Cookie', restaurant!.menu);

    const empty = await ordering.createBasket(restaurant!);
    const line = { productid: cookie!.id, quantity: 2, choices: [] };
    const basket = await ordering.addToBasket(empty, [line]);
    expect(basket).toBeInstanceOf(Basket);
    expect(basket.restaurant).toBe(restaurant);
    expect(basket.products![0].quantity).toBe(2);
    expect(basket.products![0].categoryProduct).toBe(cookie);
    // The restaurant was asked for twice and the basket needed it too, yet one read of the
    // restaurant and one of its menu have to be enough.
    expect(sent.filter((request) => request.startsWith('GET'))).toEqual([
      `GET /api/restaurants/${neverCloses}`,
      `GET /api/restaurants/${neverCloses}/menu`,
    ]);
    // The line has no choices that could add to the price, so two cookies cost exactly twice one.
    expect(basket.subtotal).toBe(2 * cookie!.cost!);

    // Reads the basket once before the tip, so the last read would show an outdated answer if the
    // tip did not replace it.
    await ordering.getBasket(basket);
    await ordering.applyTip(basket, 3);
    expect((await ordering.getBasket(basket)).tip).toBe(3);
  });

  it('gives the orders and lists of a guest with their restaurants', async () => {
    const guest = await signIn('lists');
    const [recent, favorites, restaurants, cards, addresses] = await Promise.all([
      ordering.recent(guest),
      ordering.favoriteOrders(guest),
      ordering.favoriteLocations(guest),
      ordering.billingAccounts(guest),
      ordering.deliveryAddresses(guest),
    ]);
    expect(recent.length).toBeGreaterThan(3);
    for (const order of recent) {
      expect(order).toBeInstanceOf(Order);
      expect(order.restaurant).toBeInstanceOf(Restaurant);
      expect(order.timeplaced).toBeInstanceOf(DateTime);
    }
    for (const favorite of favorites) {
      expect(favorite).toBeInstanceOf(FavoriteOrder);
      expect(favorite.restaurant).toBeInstanceOf(Restaurant);
    }
    // These counts are those of a fresh guest in the server's data: two favorite orders, one
    // restaurant, two cards and two addresses. A change to that data has to be followed here.
    expect([favorites.length, restaurants.length, cards.length, addresses.length]).toEqual([2, 1, 2, 2]);

    const order = await ordering.order(recent[0], guest);
    expect(order).toMatchObject({ id: recent[0].id, total: recent[0].total });
  });

  it('sends one request for two identical reads', async () => {
    const [first, second] = await Promise.all([ordering.menu(neverCloses), ordering.menu(neverCloses)]);
    expect(second).toBe(first);
    // This call starts after the first two were answered and still may not cause a second GET.
    expect(await ordering.menu(neverCloses)).toBe(first);
    expect(sent).toEqual([`GET /api/restaurants/${neverCloses}/menu`]);
  });

  it('shows a change to whoever reads right after it', async () => {
    const guest = await signIn('changes');
    const [card] = await ordering.billingAccounts(guest);
    await ordering.deleteBillingAccount(guest, card);
    expect((await ordering.billingAccounts(guest)).map(({ accountid }) => accountid)).not.toContain(
      card.accountid,
    );

    // The list is read before the change on purpose: without an earlier answer that could be
    // served again, the check afterwards would prove nothing.
    await ordering.favoriteLocations(guest);
    await ordering.addFavoriteLocation(guest, neverCloses);
    expect((await ordering.favoriteLocations(guest)).map(({ id }) => id)).toContain(neverCloses);

    // Relies on the guest having at least one editable order. The list and the single order are
    // both read before the cancellation, and afterwards both must show the same new status.
    const scheduled = (await ordering.recent(guest)).find(({ iseditable }) => iseditable)!;
    await ordering.order(scheduled, guest);
    await ordering.cancelOrder(scheduled);
    const { status } = await ordering.order(scheduled, guest);
    expect(status).not.toBe(scheduled.status);
    expect((await ordering.recent(guest)).find(({ id }) => id === scheduled.id)?.status).toBe(status);
  });

  it("gives the hours on the restaurant's clock, wherever the device is", async () => {
    vi.stubEnv('TZ', 'Asia/Tokyo');
    // Makes sure that the stubbed zone took effect: Tokyo is nine hours ahead of UTC, and 9 × 60
    // minutes gives -540, as the offset is counted from local time to UTC.
    expect(new Date().getTimezoneOffset()).toBe(-540);
    const restaurant = await locations.location(weekdaysFromSix);
    expect(restaurant!.carryoutHoursLabel).toContainEqual({ day: 'Tuesday', hours: '6:00 AM to 10:00 PM' });
  });

  it.each(['radar', 'mapbox', 'google'])(
    'finds the restaurants around a typed address by %s',
    async (geocoder) => {
      // The services exist by now, so this works only because the provider is looked up at each
      // search and not when the client is built.
      Object.assign(environment, { geocodeProvider: geocoder, radarBaseUrl: process.env.SANDBOX_OUTSIDE });
      const [place] = await locations.placesSearch('3140 N Broadway, Chicago');
      expect(place.address).toContain('3140 N Broadway');
      // An undefined result becomes an empty list, so the test fails on the comparison below and
      // not on the destructuring.
      const [nearest] = (await locations.addressSearch('3140 N Broadway, Chicago')) ?? [];
      expect(nearest).toMatchObject({ id: weekdaysFromSix, streetaddress: '3140 N Broadway' });
    },
  );

  it('finds nothing for an unknown restaurant', async () => {
    // Neither a name nor a number that the server doesn't know may reject; both resolve to
    // undefined.
    expect(await locations.location('no-such-street')).toBeUndefined();
    expect(await locations.location(999)).toBeUndefined();
  });
});
