import type { Data } from '@angular/router';
import { environment } from '../../core/settings/environment';

/** The route data from which `SeoService` sets a page's title and meta tags. */
export function pageData(name: string, metatags: Record<string, string> = { robots: '' }): Data {
  return { title: `${name} | ${environment.vendorName}`, metatags };
}

/** The meta tags of a page that search engines must not list. */
export const noIndex = { robots: 'noindex, nofollow' };
