import { environment } from '../settings/environment';

const storageKey = 'zm_trace_id';

/** Marks every request of one browsing session, so that the backend's logs can be read together. */
export function getTraceId(): string {
  const known = sessionStorage.getItem(storageKey);
  if (known) return known;
  // Browsers offer the random id on secure pages only.
  const id = crypto.randomUUID?.() ?? homemadeId(Date.now());
  sessionStorage.setItem(storageKey, id);
  return id;
}

function homemadeId(now: number): string {
  const parts = [[...String(now)].reverse() + '_' + environment.apiBaseUrl];
  parts.push(`${now}_${navigator.userAgent}`, `${now}_${navigator.language}`);
  return parts
    .map((part) => btoa(part).slice(0, 16))
    .join('-')
    .toLowerCase()
    .replaceAll('=', '');
}
