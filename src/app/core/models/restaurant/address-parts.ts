/*
 * Turns the records of three geocoders into one set of parts: number, street, city, state and
 * postal. addressParts picks the reader by a mark in the record, first match first, and gives an
 * empty object if none fits. The street gets the house number in front where there is one.
 */
import type { RawRecord } from '../base-model';

/** The parts of an address in a geocoder's own record, whichever geocoder it comes from. */
export function addressParts(record: RawRecord): RawRecord {
  if (Array.isArray(record.address_components)) return googleParts(record.address_components);
  if (record.type === 'Feature') return mapboxParts(record);
  if (record.provider === 'radar') return radarParts(record);
  return {};
}

/** All the parts or none: half an address can't be delivered to. */
function googleParts(components: RawRecord[]): RawRecord {
  const part = (type: string) => components.findLast((component) => component.types?.includes(type));
  const number = part('street_number')?.long_name;
  const route = part('route')?.long_name;
  const city = part('locality')?.long_name || part('neighborhood')?.long_name;
  const state = part('administrative_area_level_1')?.short_name;
  const postal = part('postal_code')?.long_name;
  if (!number || !route || !city || !state || !postal) return {};
  const subpremise = part('subpremise')?.long_name ?? '';
  return { number, street: `${number} ${route}`, city, state, postal, subpremise };
}

function mapboxParts({ address: number, text, context, state }: RawRecord): RawRecord {
  // The dot ends the kind: "place" looks for "place." and so finds the id "place.2".
  const around = (kind: string): RawRecord | undefined =>
    context?.find((entry: RawRecord) => entry.id?.includes(`${kind}.`));
  // "US-TX" splits into "US" and "TX", and only the second is kept. Without a code, or with a code
  // that has no hyphen, region is undefined and the record's own state is used.
  const [, region] = around('region')?.short_code?.split('-') ?? [];
  return {
    number,
    street: numbered(number, text),
    city: around('place')?.text ?? '',
    state: region ?? state,
    postal: around('postcode')?.text ?? '',
    country: around('country')?.short_code?.toUpperCase() ?? '',
  };
}

function radarParts({ number, street, city, state, postalCode }: RawRecord): RawRecord {
  return {
    number: number ?? '',
    street: numbered(number, street) ?? '',
    city: city ?? '',
    state: state ?? '',
    postal: postalCode ?? '',
  };
}

const numbered = (number?: string, street?: string) => (number && street ? `${number} ${street}` : street);
