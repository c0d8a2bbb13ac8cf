import type { Data } from '@angular/router';
import { environment } from '../../core/settings/environment';

/** What a page says of itself: its title, and its meta tags. */
export function pageData(name: string, metatags: Record<string, string> = { robots: '' }): Data {
  return { title: `${name} | ${environment.vendorName}`, metatags };
}

export const hidden = { robots: 'noindex, nofollow' };
