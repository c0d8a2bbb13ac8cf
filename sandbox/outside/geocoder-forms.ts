/** One gazetteer in the words of three geocoders. */
import type { Call, Routes } from '../server/frame.ts';
import { geocode, type Layer, type Place } from './geocoder.ts';

/**
 * Undefined for anything larger than a street, which callers also use to tell streets and houses
 * from areas.
 */
const streetLine = ({ layer, number, name }: Place) =>
  layer === 'address' ? `${number} ${name}` : layer === 'street' ? name : undefined;
/**
 * Joins the parts that a place has: a house gives "3140 Broadway, Chicago, IL 60657, US", a city
 * "Chicago, IL, US" and the country just "United States". Google's ids are made from this text, so
 * `geocode` must be able to read whatever it returns.
 */
const label = (place: Place) => {
  const region = [place.state, place.layer === 'state' ? undefined : place.zip].filter(Boolean).join(' ');
  const country = place.layer === 'country' ? 'United States' : 'US';
  return [streetLine(place), place.city, region, country].filter(Boolean).join(', ');
};
const limitOf = ({ query }: Call) => Number(query.get('limit') ?? 10);
/**
 * Undefined where the parameter is missing, which `geocode` takes as no restriction on layers.
 */
const listOf = ({ query }: Call, name: string) => query.get(name)?.split(',').filter(Boolean);

export function radar(call: Call) {
  const countries = listOf(call, 'country');
  // The places are all American, so a search limited to other countries succeeds with nothing
  // found.
  if (countries && !countries.includes('US')) return { meta: { code: 200 }, addresses: [] };
  const found = geocode(call.query.get('query') ?? '', {
    limit: limitOf(call),
    layers: listOf(call, 'layers'),
  });
  // A street or house gets an `addressLabel`, any other place a `placeLabel`, never both. The
  // geometry puts longitude first, as GeoJSON does.
  const addresses = found.map((place) => ({
    layer: place.layer,
    formattedAddress: label(place),
    addressLabel: streetLine(place),
    placeLabel: streetLine(place) ? undefined : place.name,
    number: place.number,
    street: streetLine(place) && place.name,
    subpremise: place.unit,
    city: place.city,
    state: place.state,
    stateCode: place.state,
    postalCode: place.zip,
    country: 'US',
    countryCode: 'US',
    latitude: place.latitude,
    longitude: place.longitude,
    geometry: { type: 'Point', coordinates: [place.longitude, place.latitude] },
  }));
  return { meta: { code: 200 }, addresses };
}

/**
 * Read both ways: from the types asked for to layers, and from a found layer back to its type.
 */
const mapboxTypes: Record<string, Layer> = {
  address: 'address',
  postcode: 'postalCode',
  place: 'locality',
  region: 'state',
  country: 'country',
};

function mapbox(call: Call) {
  // Types without a layer here are dropped, so "poi,place" searches for cities only.
  const layers = listOf(call, 'types')?.flatMap((type) => mapboxTypes[type] ?? []);
  const features = geocode(call.params['text'], { limit: limitOf(call), layers }).map((place, i) => {
    const center = [place.longitude, place.latitude];
    // Streets have no type of their own in the table and are passed off as addresses.
    const type = Object.keys(mapboxTypes).find((name) => mapboxTypes[name] === place.layer) ?? 'address';
    // The context holds what surrounds the place, without parts it lacks and without itself. For a
    // city the postcode has no text and "place.1" starts with its own type, which leaves region
    // and country.
    return {
      id: `${type}.${i}`,
      type: 'Feature',
      place_type: [type],
      text: place.name,
      address: place.number,
      place_name: label(place),
      center,
      geometry: { type: 'Point', coordinates: center },
      context: [
        { id: 'postcode.1', text: place.zip },
        { id: 'place.1', text: place.city },
        { id: 'region.1', text: place.state, short_code: place.state && `US-${place.state}` },
        { id: 'country.1', text: 'United States', short_code: 'us' },
      ].filter(({ id, text }) => text && !id.startsWith(type)),
    };
  });
  return { type: 'FeatureCollection', features };
}

/** Google's ids of places are their addresses, so that the next call finds them again. */
const googleId = (place: Place) => Buffer.from(label(place)).toString('base64url');
/**
 * The result is a label, searched again like typed text. Its closing "US" does no harm, since the
 * gazetteer lists that word for every entry.
 */
const fromGoogleId = (id: string) => Buffer.from(id, 'base64url').toString();

function googleResult(place: Place) {
  // Gives a list of one or none, so that spreading it skips what the place lacks. The short name
  // equals the long one unless given, as for the country.
  const component = (type: string, long?: string, short = long) =>
    long ? [{ long_name: long, short_name: short, types: [type] }] : [];
  return {
    place_id: googleId(place),
    formatted_address: label(place),
    geometry: { location: { lat: place.latitude, lng: place.longitude } },
    address_components: [
      ...component('subpremise', place.unit),
      ...component('street_number', place.number),
      ...component('route', streetLine(place) && place.name),
      ...component('locality', place.city),
      ...component('administrative_area_level_1', place.state),
      ...component('country', 'United States', 'US'),
      ...component('postal_code', place.zip),
    ],
  };
}

const googleStatus = (found: unknown[]) => (found.length ? 'OK' : 'ZERO_RESULTS');

/** The geocoders that the ordering backend passes calls on to. */
export const geocoderRoutes: Routes = {
  'GET /api/mapbox/geocoding/v5/mapbox.places/:text.json': mapbox,
  'GET /api/google/maps/api/place/autocomplete/json': ({ query }) => {
    // "(regions)" leaves out streets and houses; any other value searches all layers.
    const layers: Layer[] | undefined =
      query.get('types') === '(regions)' ? ['postalCode', 'locality', 'state', 'country'] : undefined;
    const found = geocode(query.get('input') ?? '', { limit: 5, layers });
    return {
      status: googleStatus(found),
      predictions: found.map((place) => ({ description: label(place), place_id: googleId(place) })),
    };
  },
  'GET /api/google/maps/api/place/details/json': ({ query }) => {
    // The id is looked up anew, and the first match counts as the place.
    const [place] = geocode(fromGoogleId(query.get('placeid') ?? ''), { limit: 1 });
    return place ? { status: 'OK', result: googleResult(place) } : { status: 'NOT_FOUND' };
  },
  'GET /api/google/maps/api/geocode/json': ({ query }) => {
    // A typed address goes before an id when both are sent.
    const found = geocode(query.get('address') ?? fromGoogleId(query.get('place_id') ?? ''));
    return { status: googleStatus(found), results: found.map(googleResult) };
  },
};
