import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '../settings/environment';
import type { Geocoder, MapBounds } from './geocoders/geocoder';
import { GoogleGeocoder } from './geocoders/google-geocoder';
import { MapboxGeocoder } from './geocoders/mapbox-geocoder';
import { RadarGeocoder } from './geocoders/radar-geocoder';

/** Finds the places that texts mean, with the geocoder that the settings name. */
export abstract class PlacesClient {
  private readonly google = inject(GoogleGeocoder);
  private readonly mapbox = inject(MapboxGeocoder);
  private readonly radar = inject(RadarGeocoder);

  /** Places that a half-typed text may mean. */
  async placesSearch(
    term: string,
    sessionToken?: string,
    latitude?: number | null,
    longitude?: number | null,
    regionOnly?: boolean,
    addressTypes?: string[],
  ) {
    const near = nearby(latitude, longitude);
    const search = { term, sessionToken, near, regionOnly, addressTypes };
    const geocoder = this.geocoder(environment.geocodeProvider);
    try {
      return await firstValueFrom(geocoder.suggest(search));
    } catch (failure) {
      const substitute = this.substituteFor(geocoder);
      if (!substitute) throw failure;
      return firstValueFrom(substitute.suggest(search));
    }
  }

  googlePlaceSearch(
    term: string,
    sessionToken?: string,
    latitude?: number | null,
    longitude?: number | null,
    regionOnly?: boolean,
  ) {
    return this.google.suggest({ term, sessionToken, near: nearby(latitude, longitude), regionOnly });
  }

  mapBoxPlaceSearch(
    term: string,
    latitude?: number | null,
    longitude?: number | null,
    regionOnly?: boolean,
    addressTypes?: string[],
  ) {
    return this.mapbox.suggest({ term, near: nearby(latitude, longitude), regionOnly, addressTypes });
  }

  radarPlaceSearch(term: string, regionOnly?: boolean) {
    return this.radar.suggest({ term, regionOnly });
  }

  /** Places that a text names; those on the visible part of the map come first where the geocoder can do that. */
  geocodeSearch(text: string, mapBounds?: MapBounds | null, useFallback = false) {
    const provider = (useFallback && environment.geocodeFallback) || environment.geocodeProvider;
    return this.geocoder(provider).find(text, mapBounds);
  }

  geocodeByPlaceId(placeId: string) {
    return this.google.findById(placeId);
  }

  /** Where a suggestion lies that came without its position. */
  placesDetail(placeId: string, sessionToken?: string) {
    return this.google.details(placeId, sessionToken);
  }

  protected geocoder(name?: string): Geocoder {
    if (name === 'mapbox') return this.mapbox;
    return name === 'radar' ? this.radar : this.google;
  }

  /** Google and Mapbox stand in for each other, if the settings want it. */
  private substituteFor(geocoder: Geocoder): Geocoder | undefined {
    if (geocoder === this.google && environment.geocodeFallback === 'mapbox') return this.mapbox;
    if (geocoder === this.mapbox && environment.geocodeFallback === 'google') return this.google;
    return undefined;
  }
}

const nearby = (latitude?: number | null, longitude?: number | null) =>
  latitude != null && longitude != null ? { latitude, longitude } : undefined;
