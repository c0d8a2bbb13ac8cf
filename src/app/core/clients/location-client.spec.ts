/*
 * Checks which requests the location service sends and what it makes of the replies, failures
 * included. The HTTP client works against a testing backend, so nothing goes over the network: a
 * test starts a call, takes its request with `next`, compares the address and, where the call has
 * to go on, flushes a reply. The tests change the shared `environment` object, which is set up
 * before and restored after each one. The date is fixed as well, because the calendar window in
 * the addresses depends on it.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { environment } from '../settings/environment';
import { ZenmurLocationService } from './location-client';

/**
 * A shallow copy: the tests write to `environment` itself, so this keeps the values to go back to.
 */
const settings = { ...environment };
const notFound = { status: 404, statusText: 'Not found' };
const serverError = { status: 500, statusText: 'Server error' };
/**
 * The window of 7 days as seen from 2 January 2026: it begins one day before and ends seven days
 * after.
 */
const week = 'zenmur=calendars&zenmur_calendars_from=20260101&zenmur_calendars_to=20260109';

describe('ZenmurLocationService', () => {
  let locations: ZenmurLocationService;
  let backend: HttpTestingController;

  beforeEach(() => {
    Object.assign(environment, {
      apiBaseUrl: '/api',
      apiClientId: 'brand',
      radarBaseUrl: 'https://radar.test',
      radarKey: 'publishable',
      hiddenLocationExtRefs: [],
    });
    // Month 0 is January. Only `Date` is faked, so the timers that `vi.waitFor` polls with go on
    // running.
    vi.useFakeTimers({ now: new Date(2026, 0, 2, 12), toFake: ['Date'] });
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    locations = TestBed.inject(ZenmurLocationService);
    backend = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    vi.useRealTimers();
    // Assigning the copy back would not remove settings that a test added, so the object is
    // emptied first.
    for (const key of Object.keys(environment)) Reflect.deleteProperty(environment, key);
    Object.assign(environment, settings);
  });

  /** The one request that goes out next. */
  const next = async () => {
    await Promise.resolve();
    // `expectOne` throws until exactly one request is open, and `waitFor` tries again after a
    // throw. A matched request leaves the open list, so the next call of `next` gets the following
    // one.
    const request = await vi.waitFor(() => backend.expectOne(() => true));
    return {
      request: request.request,
      url: request.request.urlWithParams,
      flush: request.flush.bind(request),
    };
  };

  it('searches with the usual radius and limit, and names hidden restaurants even when there are none', async () => {
    void locations.search(32.5, -96);
    expect((await next()).url).toBe(
      `/api/restaurants/near?lat=32.5&long=-96&radius=20&limit=6&${week}&zenmur_exclude_extref=`,
    );
  });

  it.each([
    { key: 123, expected: '/api/restaurants/123' },
    { key: 123, v5: true, expected: '/api/stores/by-id-ref-or-slug/123' },
    { key: 'elm-street', expected: '/api/restaurants/byslug/elm-street' },
    { key: '../ünder', expected: '/api/restaurants/byslug/..%2F%C3%BCnder' },
    { key: 123, bySlug: true, expected: '/api/restaurants/byslug/123' },
  ])('looks up $key at $expected', async ({ key, v5, bySlug, expected }) => {
    // Rows without `v5` set undefined here, which selects the `restaurants` paths.
    environment.supportsAPIv5 = v5;
    // The third argument forces an update, which shows as `ui-update-cache: 1` in the request.
    void locations.location(key, bySlug, true);
    const { url, request } = await next();
    expect(url).toBe(`${expected}?${week}`);
    expect(request.headers.get('ui-cache-key')).toBe(`${encodeURIComponent(key)}-info`);
    expect(request.headers.get('ui-update-cache')).toBe('1');
  });

  it('looks a number up as a slug when no restaurant has the id, and then finds nothing', async () => {
    const found = locations.location(123);
    (await next()).flush(null, notFound);
    const second = await next();
    expect(second.url).toContain('/byslug/123');
    second.flush(null, notFound);
    expect(await found).toBeUndefined();
  });

  it('passes other failures on without a second look-up', async () => {
    const found = locations.location(123);
    // Handles the rejection at once; otherwise it could be reported as unhandled before the
    // expectation below is attached.
    found.catch(() => undefined);
    (await next()).flush({ error: 'down' }, serverError);
    await expect(found).rejects.toMatchObject({ status: 500 });
    // Fails if a request is still open, which shows that no slug look-up followed.
    backend.verify();
  });

  describe('with places', () => {
    const radarPlace = {
      formattedAddress: '12 Main St, Dallas, TX 75201 US',
      number: '12',
      street: 'Main St',
      city: 'Dallas',
      state: 'Texas',
      postalCode: '75201',
      geometry: { coordinates: [-96.8, 32.7] },
    };

    it.each([
      {
        geocoder: 'google',
        url: '/api/google/maps/api/place/autocomplete/json?input=5%20a%26b%2Fc%3D%23&radius=32187&types=(regions)&components=country%3Aus%7Ccountry%3Apr%7Ccountry%3Avi%7Ccountry%3Agu%7Ccountry%3Aca&location=1%2C2&sessiontoken=visit',
      },
      {
        geocoder: 'mapbox',
        url: '/api/mapbox/geocoding/v5/mapbox.places/5%20a%26b%2Fc%3D%23.json?types=postcode&proximity=2%2C1&country=us%2Cpr%2Cvi%2Cgu%2Cmp%2Cca',
      },
      {
        geocoder: 'radar',
        url: 'https://radar.test/v1/search/autocomplete?query=5%20a%26b%2Fc%3D%23&layers=locality%2Ccountry%2Cstate%2CpostalCode&country=US',
      },
    ])('asks $geocoder for places, with typed text that stays one value', async ({ geocoder, url }) => {
      environment.geocodeProvider = geocoder;
      // Latitude 1 and longitude 2: Google gets `1,2`, Mapbox `2,1`. The address type `postcode`
      // beats the region flag for Mapbox, while the other two go by the flag alone.
      locations.placesSearch('5 a&b/c=#', 'visit', 1, 2, true, ['postcode']).catch(() => undefined);
      const { request, url: asked } = await next();
      expect(asked).toBe(url);
      // Only Radar is asked directly and needs the key; requests that go over the backend must not
      // carry it.
      expect(request.headers.get('Authorization')).toBe(geocoder === 'radar' ? 'publishable' : null);
    });

    // No second request is expected when the fallback is the same geocoder or null, or when Radar
    // was asked first.
    it.each([
      { first: 'google', fallback: 'mapbox', asked: 'mapbox' },
      { first: 'mapbox', fallback: 'google', asked: 'google' },
      { first: 'mapbox', fallback: 'mapbox', asked: undefined },
      { first: 'google', fallback: null, asked: undefined },
      { first: 'radar', fallback: 'mapbox', asked: undefined },
    ])('turns from $first to $asked when the fallback is $fallback', async ({ first, fallback, asked }) => {
      Object.assign(environment, { geocodeProvider: first, geocodeFallback: fallback });
      const places = locations.placesSearch('Elm');
      places.catch(() => undefined);
      (await next()).flush({ error: 'down' }, serverError);
      if (asked) {
        const second = await next();
        expect(second.url).toContain(asked);
        // Holds the list fields of both geocoders, so that one reply fits whichever is asked.
        second.flush({ features: [], predictions: [] });
        expect(await places).toEqual([]);
      } else {
        await expect(places).rejects.toMatchObject({ status: 500 });
        backend.verify();
      }
    });

    it('gives a suggestion its position when the geocoder knows it', async () => {
      environment.geocodeProvider = 'radar';
      const places = locations.placesSearch('12 Main');
      (await next()).flush({ addresses: [radarPlace] });
      const [place] = await places;
      // Radar lists the longitude first, so `[-96.8, 32.7]` has to come out swapped.
      expect(place).toMatchObject({ latitude: 32.7, longitude: -96.8 });
      expect(place.geocodeResponse?.parsedAddress?.street).toBe('12 Main St');
    });

    // All three replies mean latitude 3 and longitude 4; Mapbox and Radar list the longitude
    // first.
    it.each([
      { geocoder: 'google', reply: { results: [{ geometry: { location: { lat: 3, lng: 4 } } }] } },
      { geocoder: 'mapbox', reply: { features: [{ geometry: { coordinates: [4, 3] } }] } },
      { geocoder: 'radar', reply: { addresses: [{ geometry: { coordinates: [4, 3] } }] } },
    ])('searches around the best match of $geocoder', async ({ geocoder, reply }) => {
      environment.geocodeProvider = geocoder;
      void locations.addressSearch('Elm St');
      (await next()).flush(reply);
      expect((await next()).url).toContain('/near?lat=3&long=4&');
    });

    it.each([
      { geocoder: 'google', reply: { results: [] } },
      { geocoder: 'mapbox', reply: { features: [] } },
    ])('searches nowhere when $geocoder knows no such address', async ({ geocoder, reply }) => {
      environment.geocodeProvider = geocoder;
      const found = locations.addressSearch('Nowhere');
      (await next()).flush(reply);
      expect(await found).toBeUndefined();
      // `addressSearch` stops at the missing place, so no restaurant search may be open.
      backend.verify();
    });

    it('fails when Radar knows no such address, or Google no such place', async () => {
      environment.geocodeProvider = 'radar';
      const found = locations.addressSearch('Nowhere');
      found.catch(() => undefined);
      (await next()).flush({ addresses: [] });
      await expect(found).rejects.toThrow('Not found');

      const place = firstValueFrom(locations.placesDetail('gone', 'visit'));
      place.catch(() => undefined);
      // The reply has no `result`, which `placeOf` turns into the failure.
      (await next()).flush({ status: 'NOT_FOUND' });
      await expect(place).rejects.toThrow('Not found');
    });

    it('names the visible part of the map to Google', async () => {
      environment.geocodeProvider = 'google';
      const corner = (lat: number, lng: number) => () => ({ lat, lng });
      const bounds = { getSouthWest: corner(1, 2), getNorthEast: corner(3, 4) };
      const places = firstValueFrom(locations.geocodeSearch('Elm', bounds));
      const { url, flush } = await next();
      expect(url).toContain('region=us&components=country%3Aus%7Ccountry%3Aca&bounds=1%2C2%7C3%2C4');
      flush({});
      // An empty reply makes `geocodeSearch` reject with status 0, whereas `placesSearch` resolves
      // to an empty list in the fallback test above.
      await expect(places).rejects.toMatchObject({ status: 0 });
    });
  });

  it('asks for the events of id 0 when no restaurant is named', async () => {
    // The id defaults to `'0'`, and `brand` in the path is the `apiClientId` set before each test.
    void locations.getLocationEvents();
    expect((await next()).url).toBe('/api/brand/events/0');
  });
});
