/*
 * Sends queries straight to Radar with the key from the environment. `suggest` and `find` share
 * the autocomplete resource, but only `suggest` narrows it by layer and country; `locate` uses
 * forward geocoding and takes the first address. `ask` marks each address with its provider before
 * a model is made of it.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { GeocodeResult, LocationSearchResult } from '../../models/restaurant/places';
import { environment } from '../../settings/environment';
import { type ListReply, modelsOf } from '../backend';
import { type Geocoder, placeOf, type PlaceSearch, typedQuery } from './geocoder';

/** Radar's places, asked without a detour over the backend. */
@Injectable({ providedIn: 'root' })
export class RadarGeocoder implements Geocoder {
  private readonly http = inject(HttpClient);

  suggest({ term, regionOnly }: PlaceSearch) {
    // An empty setting becomes undefined, which `typedQuery` leaves out, so no blank `layers` or
    // `country` is sent.
    return this.ask('search/autocomplete', {
      query: term,
      layers: regionOnly ? environment.radarLimitRegionOnly || undefined : 'address',
      country: environment.radarLimitToCountries || undefined,
    }).pipe(map((addresses) => modelsOf(LocationSearchResult, addresses)));
  }

  find(text: string) {
    return this.ask('search/autocomplete', { query: text }).pipe(
      map((addresses) => modelsOf(GeocodeResult, addresses)),
    );
  }

  /** Fails when there is no such place. */
  locate(text: string) {
    // With an empty or missing list `placeOf` gets undefined and throws, so the observable errors
    // instead of emitting undefined.
    return this.ask('geocode/forward', { query: text }).pipe(map((addresses) => placeOf(addresses?.[0])));
  }

  private ask(resource: string, query: Record<string, string | undefined>): Observable<object[] | undefined> {
    return this.http
      .get<ListReply<'addresses'>>(`${environment.radarBaseUrl}/v1/${resource}`, {
        params: typedQuery(query),
        headers: { Authorization: environment.radarKey },
      })
      .pipe(map((reply) => reply?.addresses?.map((address) => ({ ...address, provider: 'radar' }))));
  }
}
