import { inject, Injectable } from '@angular/core';
import { ApiHelper } from '../http/api-helper';
import type { Restaurant } from '../models/restaurant/restaurant';
import { LocationEvent } from '../models/restaurant/restaurant-records';
import { environment } from '../settings/environment';
import { backend, type ListReply, modelsOf } from './backend';
import { calendarWindow } from './calendar-window';
import { type Call, get, safe } from './calls';
import { PlacesClient } from './places-client';

/** Words within `apiClientId`: for these clients the backend looks restaurants up by id alone. */
const clientsWithoutJointLookUp: string[] = [];

/** Finds restaurants, and offers the place searches of `PlacesClient`. */
@Injectable({ providedIn: 'root' })
export class ZenmurLocationService {
  private readonly backend = backend(() => environment.apiBaseUrl);
  private readonly places = inject(PlacesClient);

  readonly placesSearch = this.places.placesSearch.bind(this.places);
  readonly geocodeSearch = this.places.geocodeSearch.bind(this.places);
  readonly placesDetail = this.places.placesDetail.bind(this.places);

  get storesRef() {
    return environment.supportsAPIv5 ? 'stores' : 'restaurants';
  }

  /** Restaurants around a point; distances in miles. */
  search(
    latitude: number,
    longitude: number,
    radius = environment.locationSearchRadius || 20,
    limit = environment.locationSearchLimit || 6,
  ) {
    return this.backend.sender.model<Restaurant[] | undefined>(get`/${this.storesRef}/near`, {
      query: {
        lat: String(latitude),
        long: String(longitude),
        radius: String(radius),
        limit: String(limit),
        ...calendarWindow(7),
        zenmur_exclude_extref: environment.hiddenLocationExtRefs.join(','),
      },
      cache: { ttl: 300, converter: 'restaurants' },
    });
  }

  /** One restaurant with its menu; undefined when there is none. A number that is no id may still be a slug. */
  async location(key: string | number, bySlug = false, forceUpdate = false) {
    const details = {
      query: calendarWindow(environment.maxCalendarDayRequest || 7),
      cache: { ttl: 300, converter: 'restaurant', key: safe`${key}-info`, refresh: forceUpdate },
    };
    const lookUp = (call: Call) =>
      this.backend.sender.model<Restaurant | undefined>(call, details).catch(ignoreNotFound);

    if (!bySlug && isNumeric(key)) {
      const found = await lookUp(this.byId(key));
      const hasLetter = /[a-z]/i.test(String(key));
      if (found || hasLetter) return found;
    }
    return lookUp(get`/${this.storesRef}/byslug/${key}`);
  }

  /** The restaurant that the brand's other systems know by this reference, without its menu. */
  locationByRef(reference: string | number) {
    return this.backend.sender.model<Restaurant | undefined>(get`/${this.storesRef}/byref/${reference}`, {
      query: calendarWindow(10),
      cache: { ttl: 300, converter: 'restaurantByRef' },
    });
  }

  /** Restaurants around the place that a text means; undefined when there is no such place. */
  async addressSearch(text: string) {
    const place = await this.places.locate(text);
    return place && this.search(place.latitude, place.longitude);
  }

  private byId(id: string | number) {
    const { supportsAPIv5, apiClientId } = environment;
    const hasJointLookUp =
      supportsAPIv5 && !clientsWithoutJointLookUp.some((word) => apiClientId.includes(word));
    return hasJointLookUp ? get`/${this.storesRef}/by-id-ref-or-slug/${id}` : get`/${this.storesRef}/${id}`;
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly createHeaders = inject(ApiHelper).createHeaders;
  readonly googlePlaceSearch = this.places.googlePlaceSearch.bind(this.places);
  readonly mapBoxPlaceSearch = this.places.mapBoxPlaceSearch.bind(this.places);
  readonly radarPlaceSearch = this.places.radarPlaceSearch.bind(this.places);
  readonly geocodeByPlaceId = this.places.geocodeByPlaceId.bind(this.places);

  locations() {
    return this.backend.sender.model<Restaurant[] | undefined>(get`/${this.storesRef}/`, {
      query: calendarWindow(7),
      cache: { ttl: 300, converter: 'restaurants' },
    });
  }

  async getLocationEvents(id: string | number = '0') {
    const reply = await this.backend.http.body<ListReply<'results'>>(
      get`/${environment.apiClientId}/events/${id}`,
    );
    return modelsOf(LocationEvent, reply?.results);
  }
}

const isNumeric = (key: string | number) => String(key).trim() !== '' && !Number.isNaN(Number(key));

function ignoreNotFound(failure: unknown): undefined {
  if ((failure as { status?: number } | null)?.status !== 404) throw failure;
}
