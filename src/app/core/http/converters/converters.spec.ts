/*
 * Checks what the converters make of backend answers, mostly by calling the clients, so that
 * requests pass through the real HTTP chain and only its last step, HttpBackend, is replaced. That
 * fake answers from a table of replies by path, which a test fills before it calls, and notes the
 * paths it was asked for. Converters that need a restaurant, a menu or a delivery status send
 * requests of their own, and these end at the same table.
 */
import { HttpBackend, HttpErrorResponse, type HttpRequest, HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { ZenmurLocationService } from '../../clients/location-client';
import { OloOrderingService } from '../../clients/ordering-client';
import { Basket } from '../../models/basket/basket';
import { CmsContent } from '../../models/content';
import { Menu } from '../../models/menu/menu';
import { FavoriteOrder } from '../../models/order/favorite-order';
import { Order } from '../../models/order/order';
import { Restaurant } from '../../models/restaurant/restaurant';
import { environment } from '../../settings/environment';
import { provideHttp } from '../provide-http';
import { Transformer } from '../cache/transformer';

const settings = { ...environment };
const menu = {
  categories: [{ id: 1, name: 'Bowls', products: [{ id: 11, chainproductid: 110, name: 'Green' }] }],
};
/**
 * The line has its product id as a string, the menu as a number; the lookup has to match them all
 * the same.
 */
const line = { id: 1, productId: '11', quantity: 1 };

describe('The response converters', () => {
  /** Replies by path; a number is the status of a failure without a body. */
  let replies: Record<string, any>;
  let sent: string[];

  beforeEach(() => {
    Object.assign(environment, { apiBaseUrl: 'https://api.example.com', isMobileApp: false });
    // Replaced, not changed in place: the saved settings are a shallow copy and would share the
    // array.
    environment.hiddenLocationExtRefs = ['9'];
    sent = [];
    replies = {
      '/restaurants/7': { id: 7, name: 'Elm Street', utcoffset: -5 },
      '/restaurants/7/menu': menu,
      '/restaurants/8': 503,
    };
    const handle = ({ url }: HttpRequest<unknown>) => {
      const { pathname } = new URL(url);
      sent.push(pathname);
      // Looked up when the request arrives, so a test may add replies until then. A path without
      // one fails with status 404.
      const reply = replies[pathname] ?? 404;
      return typeof reply === 'number'
        ? throwError(() => new HttpErrorResponse({ status: reply, url }))
        : of(new HttpResponse({ body: structuredClone(reply) }));
    };
    TestBed.configureTestingModule({
      providers: [provideHttp(), { provide: HttpBackend, useValue: { handle } }],
    });
  });

  afterEach(() => {
    Object.assign(environment, settings);
  });

  const ordering = () => TestBed.inject(OloOrderingService);
  const guest = { authtoken: 'guest' } as any;
  // Goes past the clients and the cache: the body reaches the named converter as it stands,
  // without being unwrapped first.
  const convert = (converter: string, body: unknown): any =>
    TestBed.inject(Transformer).transform(
      new HttpResponse({ body }).clone({
        headers: new HttpResponse().headers.set('ui-transformer', converter),
      }),
      {} as HttpRequest<unknown>,
    );

  it('completes a basket with its restaurant and the products of the menu', async () => {
    replies['/baskets/b'] = {
      id: 'b',
      vendorid: 7,
      products: [line],
      zenmur: { cross_sell: [{ chainproductid: 110 }, { chainproductid: 999 }] },
    };
    const basket = await ordering().getBasket('b');
    expect(basket).toBeInstanceOf(Basket);
    expect(basket.restaurant).toBeInstanceOf(Restaurant);
    expect(basket.restaurant!.menu).toBeInstanceOf(Menu);
    expect(basket.products![0].categoryProduct).toMatchObject({ name: 'Green' });
    // 110 is found in the menu; 999 isn't, and recommendations without a product are filtered out.
    expect(basket.crosssell.map(({ name }) => name)).toEqual(['Green']);
  });

  it('leaves the answer itself as it came', async () => {
    const body = {
      id: 'b',
      vendorid: 7,
      products: [line],
      zenmur: { cross_sell: [{ chainproductid: 110 }] },
    };
    const before = structuredClone(body);
    // Called directly because the fake backend hands out clones, behind which a change to the body
    // would go unseen.
    await convert('basket', body);
    expect(body).toEqual(before);
  });

  it('carries the errors of an addition, and the items that a transfer lost', async () => {
    const basket = { id: 'b', vendorid: 7, products: [] };
    replies['/baskets/b/products/batch'] = { basket, errors: [{ message: 'Sold out' }] };
    replies['/baskets/b/transfer'] = { basket, itemsnottransferred: ['Soup', 'Tea'] };
    expect(await ordering().addToBasket('b', [])).toMatchObject({
      id: 'b',
      errors: [{ message: 'Sold out' }],
    });
    const moved = await ordering().transfer({ id: 'b' } as Basket, { id: 7 } as Restaurant);
    // The lost items are an array spread into the basket, so its indexes become the keys 0 and 1.
    expect(moved).toMatchObject({ id: 'b', 0: 'Soup', 1: 'Tea' });
  });

  describe('for lists of orders', () => {
    const at = (id: string, vendorid: number, more = {}) => ({ id, vendorid, ...more });
    const recent = (...orders: object[]) => {
      replies['/users/guest/recentorders'] = { orders };
      return ordering().recent(guest);
    };

    it('leave out orders whose restaurant is unknown or fails', async () => {
      // Restaurant 8 answers 503, and restaurant 404 has no reply. Each costs only its own order,
      // and the others keep their sequence.
      const orders = await recent(at('a', 8), at('b', 7), at('c', 404), at('d', 7));
      expect(orders.map(({ id }) => id)).toEqual(['b', 'd']);
      expect(orders[0]).toBeInstanceOf(Order);
      expect(orders[0].restaurant).toMatchObject({ name: 'Elm Street' });
      // The orders b and d are converted side by side, so their reads of the same restaurant have
      // to share one request.
      expect(sent.filter((path) => path === '/restaurants/7')).toHaveLength(1);
    });

    it.each([8, 404])(
      'fail when an outage leaves no order (the other is at restaurant %i)',
      async (other) => {
        // Order a comes first, so its 503 is the failure passed on, whatever becomes of the other.
        // An empty list would look like a guest who has never ordered.
        await expect(recent(at('a', 8), at('b', other))).rejects.toMatchObject({ status: 503 });
      },
    );

    it('say where deliveries are, for orders that are still on their way', async () => {
      replies['/orders/a/deliverystatus'] = { deliveries: [{ id: 1, drivername: 'Kim' }] };
      const delivery = { deliveryaddress: { city: 'Dallas' } };
      const orders = await recent(
        at('a', 7, { ...delivery, status: 'In Transit' }),
        at('b', 7, { ...delivery, status: 'In Transit' }),
        at('c', 7, { ...delivery, status: 'Completed' }),
      );
      // For b there is no delivery status, and the 404 is swallowed; c is completed, so its status
      // isn't asked for.
      expect(orders.map(({ deliveries }) => deliveries?.[0].drivername)).toEqual([
        'Kim',
        undefined,
        undefined,
      ]);
      // The result can't tell c from b, as both lack deliveries; only the paths show that no
      // request was made for c.
      expect(sent).not.toContain('/orders/c/deliverystatus');
    });

    it('keep favourites without their restaurant', async () => {
      replies['/users/guest/faves'] = { faves: [at('a', 8), at('b', 7)] };
      // Order a stays in this list, where recent orders would leave it out, because the failed
      // read is caught for each favourite by itself.
      const faves = await ordering().favoriteOrders(guest);
      expect(faves[0]).toBeInstanceOf(FavoriteOrder);
      expect(faves.map(({ restaurant }) => restaurant?.name)).toEqual([undefined, 'Elm Street']);
    });

    it('keep a single order without its restaurant too', async () => {
      replies['/orders/a'] = at('a', 8);
      expect(await ordering().order('a')).toMatchObject({ id: 'a', vendorid: 8 });
    });
  });

  it('shows only the restaurants that guests may see', async () => {
    // 2 is hidden by its own flag and 3 by the settings, which hold '9' as a string while the
    // entry has a number. 4 has an extref too, but not a hidden one.
    const entries = [
      { id: 1 },
      { id: 2, hideFromSearch: true },
      { id: 3, extref: 9 },
      { id: 4, extref: '4' },
    ];
    replies['/restaurants/'] = { restaurants: entries };
    const found = await TestBed.inject(ZenmurLocationService).locations();
    expect(found!.map(({ id }) => id)).toEqual([1, 4]);
  });

  // An empty restaurants list still wins over favelocations; only a missing one gives way to it.
  it.each<[converter: string, body: unknown, model: unknown]>([
    ['restaurants', { restaurants: [], favelocations: [{ id: 1 }] }, []],
    ['restaurants', { favelocations: [{ id: 1 }] }, [{ id: 1 }]],
    ['restaurants', [], undefined],
    ['restaurantByRef', { restaurants: [{ id: 1 }, { id: 2 }] }, { id: 1 }],
    ['restaurantByRef', { id: 1 }, { id: 1 }],
    ['restaurantByRef', { restaurants: [] }, undefined],
    ['restaurant', [], undefined],
    ['locationExtra', { data: [{ name: 'Dallas', restaurants: [{ id: 7 }] }] }, { restaurants: [{ id: 7 }] }],
    ['locationExtra', { data: [] }, null],
    ['locationExtra', { data: [{ restaurants: [] }] }, null],
    ['cmsData', { ref: 'faq', title1: 'Help' }, new CmsContent({ ref: 'faq', title1: 'Help' })],
    ['cmsData', { content: [{ ref: 'faq' }] }, new CmsContent({ ref: 'faq' })],
  ])('reads %s from %j', async (converter, body, model) => {
    const converted = await convert(converter, body);
    // The null rows need the first check, for typeof null is 'object' too. Objects are compared by
    // the fields in the table, so a model may have more.
    if (model && typeof model === 'object') expect(converted).toMatchObject(model);
    else expect(converted).toBe(model);
  });
});
