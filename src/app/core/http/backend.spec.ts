import { HttpBackend, HttpXhrBackend, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ZenmurLocationService } from '../clients/location-client';
import { OloOrderingService } from '../clients/ordering-client';
import { environment } from '../settings/environment';
import { provideHttp } from './provide-http';

const settings = { ...environment };

describe('The road to the backend', () => {
  let sent: string[];

  beforeEach(() => {
    Object.assign(environment, { apiBaseUrl: process.env['SANDBOX'] + '/api', isMobileApp: false });
    sent = [];
    const watched = {
      handle(request: HttpRequest<unknown>) {
        sent.push(`${request.method} ${new URL(request.url).pathname}`);
        return TestBed.inject(HttpXhrBackend).handle(request);
      },
    };
    TestBed.configureTestingModule({
      providers: [provideHttp(), { provide: HttpBackend, useValue: watched }],
    });
  });

  afterEach(() => {
    Object.assign(environment, settings);
  });

  it('reads a restaurant once for all who ask, and shows each change of a basket at once', async () => {
    const locations = TestBed.inject(ZenmurLocationService);
    const ordering = TestBed.inject(OloOrderingService);
    const [{ id }] = (await locations.locations())!.filter((restaurant) => restaurant.canOrder());
    sent = [];

    const basket = await ordering.createBasket(id!);
    const [restaurant, same] = await Promise.all([locations.location(id!), locations.location(id!)]);
    expect(basket.restaurant).toBe(restaurant);
    expect(same).toBe(restaurant);
    expect(sent.filter((request) => request.startsWith('GET'))).toEqual([
      `GET /api/restaurants/${id}`,
      `GET /api/restaurants/${id}/menu`,
    ]);

    const products = restaurant!.menu!.categories.flatMap((category) => category.products);
    const groups = await Promise.all(products.map((product) => ordering.modifier(restaurant!, product)));
    const plain = products[groups.findIndex((list) => list.every(({ mandatory }) => !mandatory))];

    expect((await ordering.getBasket(basket)).products).toEqual([]);
    await ordering.addToBasket(basket, [{ productid: plain.id, quantity: 2, options: '' }]);
    const [line] = (await ordering.getBasket(basket)).products!;
    expect(line.categoryProduct).toBe(plain);
  });
});
