/*
 * Adds one inline script per configured id to the page's head. Each creates `dataLayer` if it is
 * missing, pushes the start event and then inserts the external script; without a list of ids
 * nothing happens.
 */
import { environment } from '../core/settings/environment';

const host = 'www.googletagmanager.com';

/** Starts each of the tag manager's containers, which read the events in `dataLayer`. */
export function startContainers({ defer = false } = {}): void {
  if (!Array.isArray(environment.tagManagerIds)) return;
  for (const id of environment.tagManagerIds) {
    document.head.append(
      Object.assign(document.createElement('script'), { defer, textContent: containerLoader(id) }),
    );
  }
}

export function hasContainer(): boolean {
  // Matches on the host alone, so a container that other code has inserted counts too.
  return !!document.querySelector(`script[src*="${host}"]`);
}

function containerLoader(id: string): string {
  const address = `https://${host}/gtm.js?id=${encodeURIComponent(id)}`;
  return `
    window.dataLayer = window.dataLayer || [];
    window.dataLayer.push({ 'gtm.start': Date.now(), event: 'gtm.js' });
    document.scripts[0].before(
      Object.assign(document.createElement('script'), { async: true, src: '${address}' })
    );`;
}
