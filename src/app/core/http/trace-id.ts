import { keptId } from '../../native/identity/kept-id';
import { environment } from '../settings/environment';

/** Marks every request of one browsing session, so that the backend's logs can be read together. */
export function getTraceId(): string {
  // Browsers offer the random id on secure pages only.
  return keptId('sessionStorage', 'zm_trace_id', () => crypto.randomUUID?.() ?? homemadeId(Date.now()));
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
