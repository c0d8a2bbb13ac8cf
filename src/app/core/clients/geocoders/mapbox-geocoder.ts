/*
 * Asks one Mapbox resource for everything: `suggest`, `find` and `locate` differ only in the query
 * and in what becomes of the features. The typed text travels in the path, not in the query, and
 * `ask` marks each feature with its provider before a model is built from it. Session tokens and
 * map bounds are not used here.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { GeocodeResult, LocationSearchResult } from '../../models/restaurant/places';
import { environment } from '../../settings/environment';
import { type ListReply, modelsOf } from '../backend';
import { safe } from '../calls';
import { type Geocoder, type PlaceSearch, typedQuery } from './geocoder';

/** Mapbox's places, reached through the backend. */
@Injectable({ providedIn: 'root' })
export class MapboxGeocoder implements Geocoder {
  private readonly http = inject(HttpClient);

  suggest({ term, near, regionOnly, addressTypes }: PlaceSearch) {
    // Given address types win over `regionOnly`; an empty list joins to an empty text, so `||`
    // moves on to the defaults.
    return this.ask(term, {
      types: addressTypes?.join(',') || (regionOnly ? 'country,region,postcode,place' : 'address'),
      proximity: near && `${near.longitude},${near.latitude}`,
    }).pipe(map((features) => modelsOf(LocationSearchResult, features)));
  }

  find(text: string) {
    return this.ask(text).pipe(map((features) => modelsOf(GeocodeResult, features)));
  }

  locate(text: string) {
    return this.find(text).pipe(map((places) => places.at(0)));
  }

  private ask(
    text: string,
    query: Record<string, string | undefined> = {},
  ): Observable<object[] | undefined> {
    // Escaped because a slash in the text would otherwise split the path: `b/c` becomes `b%2Fc`.
    const url = environment.apiBaseUrl + safe`/mapbox/geocoding/v5/mapbox.places/${text}.json`;
    return this.http
      .get<ListReply<'features'>>(url, { params: typedQuery({ ...query, country: 'us,pr,vi,gu,mp,ca' }) })
      .pipe(map((reply) => reply?.features?.map((feature) => ({ ...feature, provider: 'mapbox' }))));
  }
}
