import type { Page, Route } from '@playwright/test';

/** What guests read about a request that failed without giving a reason. */
export const generalFailure = 'Sorry, something went wrong. Please try again.';

/** Answers a request as the ordering backend does when it refuses one. */
export const refuse = (message: string) => (route: Route) =>
  route.fulfill({ status: 400, json: { error: { num: 0, message } } });

/** Counts the requests to matching addresses from now on; with `method`, only those that use it. */
export function countRequests(page: Page, address: RegExp, method?: string): () => number {
  let count = 0;
  page.on('request', (request) => {
    if (address.test(request.url()) && (!method || request.method() === method)) count++;
  });
  return () => count;
}

/** Keeps matching requests from the backend until the given function is called; later ones pass at once. */
export async function holdRequests(page: Page, address: string | RegExp): Promise<() => void> {
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(address, (route) => released.then(() => route.fallback()));
  return release;
}

/**
 * Removes a route, and leaves one in its place that matches nothing. Without any route Playwright stops intercepting,
 * and a request of that very moment, such as for a section that is being preloaded, hangs for good.
 */
export async function unroute(page: Page, ...route: Parameters<Page['unroute']>): Promise<void> {
  await page.route('**/no-such-address', (unexpected) => unexpected.fallback());
  await page.unroute(...route);
}
