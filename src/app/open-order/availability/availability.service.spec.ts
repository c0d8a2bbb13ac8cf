/*
 * Asks the availability service about two products at a fixed moment, noon at the restaurant.
 * Closing times of 22:00 and 11:00 therefore decide whether it is open. The service reads the
 * basket from the store at each call, so a test can ask before `order()` and again after it. The
 * client that fetches a restaurant is a mock, which also shows how often a menu is read.
 */
import { TestBed } from '@angular/core/testing';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { Basket } from '../../core/models/basket/basket';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore, provideRootState } from '../../state/root-state';
import { AvailabilityService } from './availability.service';
import { BasketWatch } from './basket-watch';

const hours = (end: string) => ({
  calendar: [{ type: 'business', ranges: [{ start: '20260102 07:00', end: `20260102 ${end}` }] }],
});
/**
 * The menu's own id is ten times the `chainproductid`, so the two can't be mixed up unnoticed.
 */
const menu = (...ids: number[]) => ({
  categories: [
    { id: 1, name: 'All', products: ids.map((id) => ({ id: id * 10, chainproductid: id, name: `P${id}` })) },
  ],
});
const raw = { id: 1, utcoffset: -6, calendars: hours('22:00'), menu: menu(1, 2) };

describe('AvailabilityService', () => {
  const location = vi.fn();
  let availability: AvailabilityService;
  let store: RootStore;

  beforeEach(() => {
    // 18:00 UTC is 12:00 at an offset of -6. Faking `Date` alone leaves real timers running for
    // the awaited calls.
    vi.useFakeTimers({ now: new Date('2026-01-02T18:00:00Z'), toFake: ['Date'] });
    location.mockReset();
    // The service's constructor injects `BasketWatch`; the empty object keeps a real watch from
    // acting on the basket.
    TestBed.configureTestingModule({
      providers: [
        provideRootState(),
        provideTexts(),
        { provide: AppStateActions, useValue: {} },
        { provide: BasketWatch, useValue: {} },
        { provide: ZenmurLocationService, useValue: { location } },
      ],
    });
    store = TestBed.inject(RootStore);
    availability = TestBed.inject(AvailabilityService);
  });
  afterEach(() => vi.useRealTimers());

  const here = new Restaurant(raw);
  const [waffle, tea] = here.menu!.categories[0].products!;
  const order = (time: object = { timemode: 'asap' }) => {
    const products = [waffle, tea].map((categoryProduct) => ({
      name: categoryProduct.name,
      categoryProduct,
    }));
    store.dispatch('SET_BASKET', new Basket({ vendorid: 1, restaurant: here, products, ...time }));
  };

  // Without an order the answer is true even for the restaurant that closed at 11:00.
  it('offers a product while the restaurant is open', async () => {
    const closed = new Restaurant({ ...raw, calendars: hours('11:00') });
    expect(await availability.itemAvailableNow(closed, waffle)).toBe(true);
    order();
    expect(await availability.itemAvailableNow(closed, waffle)).toBe(false);
    expect(await availability.itemAvailableNow(here, waffle)).toBe(true);
  });

  // At 23:00 the restaurant has been closed for an hour, but `isAsap` asks about noon and
  // `ignoresHours` skips the check. With no product to look up, the answer is the value of
  // `ignoresHours`.
  it('is asked about the present for a later order, or about the menu alone', async () => {
    order({ timemode: 'advance', timewanted: '20260102 23:00' });
    const ask = (product?: CategoryProduct, isAsap?: boolean, ignoresHours?: boolean) =>
      availability.itemAvailableNow(here, product, undefined, isAsap, ignoresHours);
    expect(await ask(waffle)).toBe(false);
    expect(await ask(waffle, true)).toBe(true);
    expect(await ask(waffle, false, true)).toBe(true);
    expect(await ask(undefined, true)).toBe(false);
    expect(await ask(undefined, false, true)).toBe(true);
  });

  it('finds what another restaurant lacks, whose menu it reads first', async () => {
    const found = new Restaurant({ ...raw, id: 2, menu: null, calendars: hours('11:00') });
    location.mockResolvedValue(new Restaurant({ ...raw, id: 2, menu: menu(2) }));
    // With no basket the check ends before a menu is needed, so the two calls make one request in
    // all.
    expect(await availability.checkForUnavailableProducts(found)).toEqual([]);
    order();
    expect(await availability.checkForUnavailableProducts(found)).toMatchObject([{ name: 'P1' }]);
    expect(location).toHaveBeenCalledExactlyOnceWith(2);
    // The opening check uses `found`, which closes at 11:00, not the fetched copy, which is open
    // until 22:00.
    expect(availability.locationIsClosed).toBe(true);
  });
});
