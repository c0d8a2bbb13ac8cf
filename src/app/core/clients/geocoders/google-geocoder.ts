/*
 * Looks places up in three Google resources: autocomplete for half-typed text, geocode for whole
 * addresses and ids, details for one chosen suggestion. The methods only assemble a query; `ask`
 * turns it into a request, and the caller then picks its own field out of the reply and makes
 * models of it. A missing `result` makes `details` fail, whereas `locate` gives undefined when
 * nothing matches. The session token given to `suggest` belongs in the `details` call that ends
 * the same visit.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { GeocodeResult, LocationSearchResult } from '../../models/restaurant/places';
import { environment } from '../../settings/environment';
import { modelsOf } from '../backend';
import { type Geocoder, type MapBounds, placeOf, type PlaceSearch, typedQuery } from './geocoder';

/** Each resource fills one of these. */
interface GoogleReply {
  predictions?: object[];
  results?: object[];
  result?: object;
}

/**
 * In metres, the unit of Google's `radius`: 20 × 1609.344 = 32186.88, rounded up.
 */
const twentyMiles = '32187';

/** Google's places, reached through the backend. */
@Injectable({ providedIn: 'root' })
export class GoogleGeocoder implements Geocoder {
  private readonly http = inject(HttpClient);

  suggest({ term, sessionToken, near, regionOnly }: PlaceSearch) {
    return this.ask('place/autocomplete', {
      input: term,
      radius: twentyMiles,
      types: regionOnly ? '(regions)' : undefined,
      components: 'country:us|country:pr|country:vi|country:gu|country:ca',
      location: near && `${near.latitude},${near.longitude}`,
      sessiontoken: sessionToken,
    }).pipe(map((reply) => modelsOf(LocationSearchResult, reply?.predictions)));
  }

  find(text: string, bounds?: MapBounds | null) {
    // Without both corners there is no rectangle, and `bounds` is then left out. Corners (1, 2)
    // and (3, 4) give `1,2|3,4`, south-west first.
    const corners = [bounds?.getSouthWest(), bounds?.getNorthEast()].filter((corner) => !!corner);
    return this.geocode({
      address: text,
      region: 'us',
      components: 'country:us|country:ca',
      bounds: corners.length === 2 ? corners.map(({ lat, lng }) => `${lat},${lng}`).join('|') : undefined,
    });
  }

  locate(text: string) {
    return this.geocode({ address: text }).pipe(map((places) => places.at(0)));
  }

  details(placeId: string, sessionToken?: string) {
    return this.ask('place/details', {
      placeid: placeId,
      fields: 'address_component,geometry',
      sessiontoken: sessionToken,
    }).pipe(map((reply) => placeOf(reply?.result)));
  }

  private geocode(query: Record<string, string | undefined>) {
    return this.ask('geocode', query).pipe(map((reply) => modelsOf(GeocodeResult, reply?.results)));
  }

  private ask(resource: string, query: Record<string, string | undefined>): Observable<GoogleReply | null> {
    const url = `${environment.apiBaseUrl}/google/maps/api/${resource}/json`;
    // `typedQuery` drops undefined values, so the methods can pass optional ones on as they are.
    return this.http.get<GoogleReply | null>(url, { params: typedQuery(query) });
  }

  // The platform's interface: nothing in this app uses what follows.

  findById(placeId: string) {
    return this.geocode({ place_id: placeId });
  }
}
