import { type Point, states, type Street, streets, towns, zips } from '../data/places.ts';

export type Layer = 'address' | 'street' | 'postalCode' | 'locality' | 'state' | 'country';

export interface Place {
  layer: Layer;
  /** The place's own name: a street, a zip code, a city, a state. */
  name: string;
  number?: string;
  /** Apartment, floor or suite, as typed. */
  unit?: string;
  city?: string;
  state?: string;
  zip?: string;
  latitude: number;
  longitude: number;
}

interface Position {
  latitude: number;
  longitude: number;
}

/** The distance as the crow flies. */
export function milesBetween(a: Position, b: Position): number {
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const height = Math.sin(radians(b.latitude - a.latitude) / 2) ** 2;
  const width = Math.sin(radians(b.longitude - a.longitude) / 2) ** 2;
  const along = Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * width;
  return 2 * 3959 * Math.asin(Math.sqrt(height + along));
}

const written: Record<string, string> = {
  n: 'north',
  s: 'south',
  e: 'east',
  w: 'west',
  st: 'street saint',
  ave: 'avenue',
  blvd: 'boulevard',
  rd: 'road',
  pkwy: 'parkway',
};

const wordsOf = (text: string): string[] =>
  text
    .toLowerCase()
    .replace(/['’.]/g, '')
    .match(/[a-z0-9]+/g) ?? [];
/** With what abbreviations stand for. */
const spelledOut = (text: string) =>
  wordsOf(text).flatMap((word) => [word, ...(written[word]?.split(' ') ?? [])]);

interface Entry {
  place: Place;
  street?: Street;
  /** The words of the name, one of which has to be typed first, and those of everything around it. */
  own: string[];
  all: string[];
}

const stateOf = (city: string) => towns.find(([name]) => name === city)?.[1] ?? '';
const at = ([longitude, latitude]: Point): Position => ({ latitude, longitude });

function entry(place: Place, more = '', street?: Street): Entry {
  const state = place.state && states[place.state]?.[0];
  return {
    place,
    street,
    own: spelledOut(`${place.name} ${more}`),
    all: spelledOut(
      [place.name, more, place.city, place.state, state, place.zip, 'US USA United States'].join(' '),
    ),
  };
}

const gazetteer: Entry[] = [
  ...towns.map(([city, state, longitude, latitude, more]) =>
    entry({ layer: 'locality', name: city, city, state, latitude, longitude }, more),
  ),
  ...Object.entries(states).map(([state, [name, ...point]]) =>
    entry({ layer: 'state', name, state, ...at(point) }, state),
  ),
  ...zips.map(([zip, city, ...point]) =>
    entry({ layer: 'postalCode', name: zip, zip, city, state: stateOf(city), ...at(point) }),
  ),
  ...streets.map((street) => {
    const [, ...point] = street.corners[0];
    const { name, city } = street;
    return entry({ layer: 'street', name, city, state: stateOf(city), ...at(point) }, '', street);
  }),
  entry({ layer: 'country', name: 'United States', latitude: 39.7837, longitude: -100.4459 }, 'US USA'),
];

/** The house on a street, or nothing where the street has no such number. */
function house(street: Street, place: Place, number: string): Place | undefined {
  const wanted = Number(number);
  const end = street.corners.findIndex(
    ([next], i) => i > 0 && street.corners[i - 1][0] <= wanted && wanted <= next,
  );
  if (end < 0) return undefined;
  const [[from, ...start], [to, ...stop]] = [street.corners[end - 1], street.corners[end]];
  const [longitude, latitude] = start.map(
    (value, i) => value + ((wanted - from) / (to - from)) * (stop[i] - value),
  );
  const position = { latitude, longitude };
  const [zip] = zips
    .filter(([, city]) => city === street.city)
    .map(([code, , ...point]) => ({ code, miles: milesBetween(position, at(point)) }))
    .sort((a, b) => a.miles - b.miles);
  return { ...place, layer: 'address', number, zip: zip.code, ...position };
}

export interface Search {
  limit?: number;
  layers?: string[];
}

/** The places that a text means so far, as people type it: "606", "chicago il", "3140 n broad", "… Ave #4, Chicago". */
export function geocode(text: string, { limit = 10, layers }: Search = {}): Place[] {
  const [unitText = '', unit] =
    /(?:#|\b(?:apartment|apt|suite|ste|unit|floor|fl)\b\.?)\s*([^,]+)/i.exec(text) ?? [];
  // Five digits are a zip code. It leads to its area, but a house's own is only known once the house is found.
  const [, number, rest] = /^\s*(?:(\d{1,4})\s+)?(.*)$/.exec(text.replace(unitText, '')) ?? [];
  const isZip = (word: string) => /^\d{5}$/.test(word);
  const words = wordsOf(rest);
  const typed = [...(number ? [] : words.filter(isZip)), ...words.filter((word) => !isZip(word))];
  if (!typed.length) return [];
  return gazetteer
    .filter(
      ({ own, all }) =>
        own.some((word) => word.startsWith(typed[0])) &&
        typed.every((word) => all.some((known) => known.startsWith(word))),
    )
    .flatMap(({ place, street }) => {
      if (!number) return place;
      return (street && house(street, place, number)) ?? [];
    })
    .filter(
      ({ layer }) =>
        !layers?.length || layers.includes(layer) || (layer === 'street' && layers.includes('address')),
    )
    .slice(0, limit)
    .map((place) => (unit && place.layer === 'address' ? { ...place, unit: unit.trim() } : place));
}
