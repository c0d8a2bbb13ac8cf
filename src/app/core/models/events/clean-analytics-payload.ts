import { environment } from '../../settings/environment';

/**
 * Takes members without a value out of a payload, at every depth, and returns it.
 * It changes what it is given: pass a copy of anything that lives on.
 */
export function cleanAnalyticsPayload(payload?: any): any {
  return clean(payload ?? {}, environment.isMobileApp ? [] : ['user_id']);
}

function clean(payload: any, keep: string[]): any {
  if (typeof payload !== 'object') return payload;
  for (const [key, value] of Object.entries(payload)) {
    if (value === null || value === undefined) {
      if (!keep.includes(key)) delete payload[key];
    } else if (typeof value === 'object') {
      if (Object.keys(value).length) clean(value, keep);
      else delete payload[key];
    }
  }
  return payload;
}
