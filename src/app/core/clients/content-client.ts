import { inject, Injectable } from '@angular/core';
import { ApiHelper } from '../http/api-helper';
import type { CmsContent, ContentImage } from '../models/content';
import type { Restaurant } from '../models/restaurant/restaurant';
import { StateSummary } from '../models/restaurant/restaurant-records';
import { environment } from '../settings/environment';
import { backend, type ListReply, modelsOf } from './backend';
import { get, type Ref } from './calls';

export interface TipChoice {
  key: string | number;
  isDefault?: boolean;
  isCustom?: boolean;
}

export interface TippingOptions {
  success?: boolean;
  data?: { pickup: TipChoice[]; delivery: TipChoice[] };
}

/** The brand's texts and pictures, tip choices, and the states and cities that have restaurants. */
@Injectable({ providedIn: 'root' })
export class ZenmurCMSService {
  private readonly http = backend(() => environment.apiBaseUrl).http;

  getCMSVendorTips(store: Ref) {
    return this.http.model<TippingOptions>(get`/${store}/tipping-options`, { cache: { ttl: 600 } });
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly createHeaders = inject(ApiHelper).createHeaders;

  getCMSContent(ref: string) {
    return this.http.model<CmsContent>(get`/content/type/${typeName('ContentPage')}/ref/${ref}`, item);
  }

  getCMSContentCard(ref: string) {
    return this.http.model<CmsContent>(get`/content/type/${typeName('ContentCard')}/ref/${ref}`, item);
  }

  getCMSModal(ref: string) {
    return this.http.model<CmsContent>(get`/content/type/${typeName('ContentModal')}/ref/${ref}`, item);
  }

  getHomepageBannerCMS() {
    return this.http.model<CmsContent>(
      get`/content/type/${typeName('ContentBanner')}/ref/Homepage-banner`,
      item,
    );
  }

  getModalPopupCMS() {
    return this.http.body(get`/content/type/${typeName('ContentModalPopup')}/list`);
  }

  getContentImageCMS() {
    return this.http.body<{ content?: ContentImage[] } | null>(
      get`/content/type/${typeName('ContentImage')}/list`,
      {
        query: { showAll: 'true' },
      },
    );
  }

  getCMSDefaultTips() {
    return this.http.model<TippingOptions>(get`/tipping-options/default`, { cache: { ttl: 600 } });
  }

  getCountries() {
    return this.http.body(get`/countries`);
  }

  async getStates() {
    const reply = await this.http.body<ListReply<'data'>>(get`/extras/restaurant/summary/state`);
    const names = { ...environment.states, ...environment.provinces };
    return modelsOf(StateSummary, reply?.data).map((state) => {
      state.displayName = names[state.name];
      return state;
    });
  }

  async getCities(state: string) {
    const [cities] = await this.http.body<unknown[]>(get`/extras/restaurant/summary/state/cities/${state}`);
    return cities;
  }

  /** What is known of a city, its restaurants included; the path is one that the backend named. */
  getCityInfo(path: string) {
    return this.http.model<CityInfo | null>(
      { method: 'get', path },
      { cache: { ttl: 600, converter: 'locationExtra' } },
    );
  }
}

// The platform's interface: nothing in this app uses what follows.

export interface CityInfo {
  /** An entry is undefined when its restaurant no longer exists. */
  restaurants: (Restaurant | undefined)[];
}

const item = { cache: { ttl: 600, converter: 'cmsData' } };

const typeName = (kind: string) => `${environment.zenmurCMSClient}${kind}`;
