/*
 * Checks that Google, Mapbox and Radar records come out as the same kinds of parts, with an
 * address line and a position. The three fixtures describe 12 Elm St and go through ParsedAddress,
 * GeocodeResult and LocationSearchResult.
 */
import { GeocodeResult, LocationSearchResult, ParsedAddress } from './places';

const component = (type: string, long_name: string, short_name = long_name) => ({
  types: [type, 'political'],
  long_name,
  short_name,
});
/**
 * There is no locality, so the city has to come from the neighborhood.
 */
const google = [
  component('street_number', '12'),
  component('route', 'Elm St'),
  component('neighborhood', 'Deep Ellum'),
  component('administrative_area_level_1', 'Texas', 'TX'),
  component('postal_code', '75201'),
];
const mapbox = {
  type: 'Feature',
  address: '12',
  text: 'Elm St',
  place_name: '12 Elm St, Dallas, Texas 75201, United States',
  geometry: { coordinates: [-96.8, 32.7] },
  context: [
    { id: 'postcode.1', text: '75201' },
    { id: 'place.2', text: 'Dallas' },
    { id: 'region.3', text: 'Texas', short_code: 'US-TX' },
    { id: 'country.4', text: 'United States', short_code: 'us' },
  ],
};
const radar = {
  provider: 'radar',
  formattedAddress: '12 Elm St, Dallas, TX 75201 US',
  number: '12',
  street: 'Elm St',
  city: 'Dallas',
  state: 'TX',
  postalCode: '75201',
  geometry: { coordinates: [-96.8, 32.7] },
};

describe('places', () => {
  it.each([
    { from: 'Google', raw: { address_components: google }, city: 'Deep Ellum' },
    { from: 'Mapbox', raw: mapbox, city: 'Dallas' },
    { from: 'Radar', raw: radar, city: 'Dallas' },
  ])('reads the address of a $from record', ({ raw, city }) => {
    const address = new ParsedAddress(raw);
    expect(address).toMatchObject({ number: '12', street: '12 Elm St', city, state: 'TX', postal: '75201' });
    expect(address.isComplete()).toBe(true);
  });

  it('takes no part of a Google address that lacks one', () => {
    const formatted_address = 'Elm St, Dallas';
    // The first four components leave out the postal code, so no part is taken and the address
    // stays the geocoder's own line.
    const place = new GeocodeResult({ formatted_address, address_components: google.slice(0, 4) });
    expect(place.address).toBe(formatted_address);
    expect(place.parsedAddress?.street).toBeUndefined();
    expect(place.parsedAddress?.isComplete()).toBe(false);
  });

  // Missing parts leave no comma behind: number and postal join to "12, 75201, ", and trimming
  // plus the cut of the last comma gives "12, 75201".
  it.each([
    [{ street: '12 Elm St', city: 'Dallas', state: 'TX', country: 'US' }, '12 Elm St, Dallas, TX, US'],
    [{ number: '12', postal: '75201' }, '12, 75201'],
    [{ city: 'Dallas' }, ' Dallas'],
    [{}, ''],
  ])('writes %o on one line', (parts, text) => {
    expect(new ParsedAddress(parts).format()).toBe(text);
  });

  it('can be built twice from one record without doubling the house number', () => {
    for (const raw of [mapbox, radar]) {
      // Only the effect on raw matters here: if this build wrote its address into the record, the
      // next one would read that line as Mapbox's house number.
      new GeocodeResult(raw);
      const place = new GeocodeResult(raw);
      // The end is left open because the Mapbox line goes on with ", US", while the Radar line has
      // no country.
      expect(place.address).toMatch(/^12 Elm St, Dallas, TX, 75201/);
      expect(place).toMatchObject({ latitude: 32.7, longitude: -96.8 });
    }
  });

  it('offers suggestions with the position and address of their place, if it is known', () => {
    const known = new LocationSearchResult(radar);
    expect(known.geocodeResponse).toBeInstanceOf(GeocodeResult);
    // The line is rebuilt from the parts, which is why it has a comma before 75201 and no US,
    // unlike formattedAddress.
    expect(known).toMatchObject({
      address: '12 Elm St, Dallas, TX, 75201',
      latitude: 32.7,
      longitude: -96.8,
    });

    const unknown = new LocationSearchResult({ description: '12 Elm St', place_id: 'p' });
    expect(unknown).toMatchObject({ address: '12 Elm St', place_id: 'p' });
    expect(unknown.geocodeResponse).toBeUndefined();
  });
});
