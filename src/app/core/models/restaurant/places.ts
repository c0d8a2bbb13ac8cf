import { addressParts } from './address-parts';
import { BaseModel, OpenRecord, RawRecord, withParts } from '../base-model';

export class AddressComponent extends OpenRecord {
  declare long_name: string;
  declare short_name: string;
  declare types: string[];
}

/** An address in its parts, beside every field of the geocoder's record. */
export class ParsedAddress extends OpenRecord {
  declare number?: string;
  /** With the house number in front. */
  declare street?: string;
  declare city?: string;
  declare state?: string;
  declare postal?: string;
  declare subpremise?: string;
  declare country?: string;

  constructor(raw?: RawRecord | null) {
    super(raw && { ...raw, ...addressParts(raw) });
  }

  isComplete(): boolean {
    return [this.number, this.street, this.city, this.state, this.postal].every(Boolean);
  }

  /** The address on one line. */
  format(): string {
    const rest = [this.city, this.state, this.postal, this.country].filter(Boolean);
    return [this.street || this.number || '', ...rest, '']
      .join(', ')
      .trim()
      .replace(/^,/, '')
      .replace(/,$/, '');
  }
}

/** A place that a geocoder found. */
export class GeocodeResult extends OpenRecord {
  declare address?: string;
  declare latitude: number;
  declare longitude: number;
  declare parsedAddress?: ParsedAddress;

  constructor(raw?: RawRecord | null) {
    super(raw && locate(raw));
  }
}

/** The geocoder's record with its place in the same words, whichever geocoder it comes from. */
function locate(raw: RawRecord): RawRecord {
  const record = withParts(raw, { address_components: [AddressComponent] });
  const { location, coordinates } = record.geometry ?? {};
  if (location) [record.latitude, record.longitude] = [location.lat, location.lng];
  if (coordinates) [record.longitude, record.latitude] = coordinates;

  record.address =
    raw.formattedAddress || raw.formatted_address || raw.address || raw.addressLabel || raw.placeLabel;
  if (Array.isArray(raw.address_components)) {
    record.parsedAddress = new ParsedAddress(record);
  } else if (raw.place_name || raw.formattedAddress) {
    const parsedAddress = new ParsedAddress(record);
    Object.assign(record, { parsedAddress, address: parsedAddress.format() });
  }
  return record;
}

/** A place offered while the guest types. Some geocoders give its position only when asked for its details. */
export class LocationSearchResult extends BaseModel {
  declare address: string;
  declare place_id?: string;
  declare latitude?: number;
  declare longitude?: number;
  declare parsedAddress?: ParsedAddress;
  declare geocodeResponse?: GeocodeResult;

  constructor(raw: RawRecord) {
    super();
    const address = raw.formattedAddress || raw.description || raw.address;
    const place = raw.geometry && new GeocodeResult(raw);
    this.initialize({ ...raw, address, ...place, ...(place && { geocodeResponse: place }) });
  }
}
