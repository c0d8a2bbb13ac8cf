import { Injectable } from '@angular/core';
import { type Observable, defer, firstValueFrom, switchMap } from 'rxjs';
import { injectPart } from '../load-part';
import { environment } from '../settings/environment';
import type { Geocoder, MapBounds } from './geocoders/geocoder';

/** Looks up places with the geocoder that the settings name. The geocoder is loaded on the first search. */
@Injectable({ providedIn: 'root' })
export class PlacesClient {
  private readonly google = injectPart(
    () => import('./geocoders/google-geocoder'),
    (part) => part.GoogleGeocoder,
  );
  private readonly mapbox = injectPart(
    () => import('./geocoders/mapbox-geocoder'),
    (part) => part.MapboxGeocoder,
  );
  private readonly radar = injectPart(
    () => import('./geocoders/radar-geocoder'),
    (part) => part.RadarGeocoder,
  );

  /** Places that a half-typed text may mean. */
  async placesSearch(
    term: string,
    sessionToken?: string,
    latitude?: number | null,
    longitude?: number | null,
    regionOnly?: boolean,
    addressTypes?: string[],
  ) {
    const near = toPosition(latitude, longitude);
    const search = { term, sessionToken, near, regionOnly, addressTypes };
    const suggest = (provider: string) =>
      firstValueFrom(ask(this.geocoder(provider), (geocoder) => geocoder.suggest(search)));
    try {
      return await suggest(environment.geocodeProvider);
    } catch (failure) {
      const substitute = substituteFor(environment.geocodeProvider);
      if (!substitute) throw failure;
      return suggest(substitute);
    }
  }

  /** Places that a text names; those on the visible part of the map come first where the geocoder can do that. */
  geocodeSearch(text: string, mapBounds?: MapBounds | null, useFallback = false) {
    const provider = (useFallback && environment.geocodeFallback) || environment.geocodeProvider;
    return ask(this.geocoder(provider), (geocoder) => geocoder.find(text, mapBounds));
  }

  /** The position of a suggestion that came without one. */
  placesDetail(placeId: string, sessionToken?: string) {
    return ask(this.google, (google) => google.details(placeId, sessionToken));
  }

  /** The best match for a text; undefined when there is none. */
  locate(text: string) {
    return firstValueFrom(
      ask(this.geocoder(environment.geocodeProvider), (geocoder) => geocoder.locate(text)),
    );
  }

  private geocoder(provider: string): () => Promise<Geocoder> {
    if (provider === 'mapbox') return this.mapbox;
    return provider === 'radar' ? this.radar : this.google;
  }

  // The platform's interface: nothing in this app uses what follows.

  googlePlaceSearch(
    term: string,
    sessionToken?: string,
    latitude?: number | null,
    longitude?: number | null,
    regionOnly?: boolean,
  ) {
    const near = toPosition(latitude, longitude);
    return ask(this.google, (google) => google.suggest({ term, sessionToken, near, regionOnly }));
  }

  mapBoxPlaceSearch(
    term: string,
    latitude?: number | null,
    longitude?: number | null,
    regionOnly?: boolean,
    addressTypes?: string[],
  ) {
    const near = toPosition(latitude, longitude);
    return ask(this.mapbox, (mapbox) => mapbox.suggest({ term, near, regionOnly, addressTypes }));
  }

  radarPlaceSearch(term: string, regionOnly?: boolean) {
    return ask(this.radar, (radar) => radar.suggest({ term, regionOnly }));
  }

  geocodeByPlaceId(placeId: string) {
    return ask(this.google, (google) => google.findById(placeId));
  }
}

const ask = <G, T>(geocoder: () => Promise<G>, question: (geocoder: G) => Observable<T>) =>
  defer(geocoder).pipe(switchMap(question));

/** Google and Mapbox stand in for each other, if the settings want it. */
function substituteFor(provider: string): string | undefined {
  if (provider === 'radar') return undefined;
  const other = provider === 'mapbox' ? 'google' : 'mapbox';
  return environment.geocodeFallback === other ? other : undefined;
}

const toPosition = (latitude?: number | null, longitude?: number | null) =>
  latitude != null && longitude != null ? { latitude, longitude } : undefined;
