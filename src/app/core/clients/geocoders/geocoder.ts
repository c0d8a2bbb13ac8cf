import { HttpParams } from '@angular/common/http';
import type { Observable } from 'rxjs';
import { NoSuchPlace } from '../../http/failures';
import { GeocodeResult, type LocationSearchResult } from '../../models/restaurant/places';
import type { MapPoint } from '../../providers/map-provider';

/** What the guest has typed so far, and what would fit. */
export interface PlaceSearch {
  term: string;
  /** Ties the searches of one visit to the look-up that ends it. */
  sessionToken?: string;
  /** Places near it come first. */
  near?: { latitude: number; longitude: number };
  /** Towns and states instead of street addresses. */
  regionOnly?: boolean;
  addressTypes?: string[];
}

/** The visible part of a map. */
export interface MapBounds {
  getSouthWest(): MapPoint;
  getNorthEast(): MapPoint;
}

export interface Geocoder {
  /** Places that a half-typed text may mean. */
  suggest(search: PlaceSearch): Observable<LocationSearchResult[]>;
  /** Places that a text names. */
  find(text: string, bounds?: MapBounds | null): Observable<GeocodeResult[]>;
  /** The place that a text means best; undefined when there is none. */
  locate(text: string): Observable<GeocodeResult | undefined>;
}

const encoder = {
  encodeKey: encodeURIComponent,
  encodeValue: encodeURIComponent,
  decodeKey: decodeURIComponent,
  decodeValue: decodeURIComponent,
};

/** A query for typed text: the HTTP client's own would leave `= ; ? /` in it. Undefined values are left out. */
export function typedQuery(values: Record<string, string | undefined>): HttpParams {
  return Object.entries(values).reduce(
    (query, [name, value]) => (value === undefined ? query : query.set(name, value)),
    new HttpParams({ encoder }),
  );
}

/** The one place that was asked for. Without it the call fails: nobody could go to an empty place. */
export function placeOf(record: object | undefined): GeocodeResult {
  if (!record) throw new NoSuchPlace();
  return new GeocodeResult(record);
}
