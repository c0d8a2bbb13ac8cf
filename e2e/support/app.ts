import { type Page, expect } from '@playwright/test';
import { servers } from './servers.ts';

/** `test.use(phoneApp)`: the phone app in place of the web site. */
export const phoneApp = {
  baseURL: `http://localhost:${servers.phone.port}`,
  viewport: { width: 390, height: 844 },
};

/** The name of each build, with its options for `test.use`. */
export const builds = [
  ['web site', {}],
  ['phone app', phoneApp],
] as const;

/** The page that the guest sees. Those below it in the stack stay in the document. */
export const shownPage = (page: Page) =>
  page.locator('app-tabs .ion-page:not(.ion-page-hidden, .ion-page-invisible)');

/** Opens another address as a link would, without loading the app anew. */
export async function goTo(page: Page, address: string) {
  await page.evaluate((url) => {
    history.pushState(null, '', url);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
}

/** Opens an address in the phone app, which always starts at its own first page. */
export async function openInPhoneApp(page: Page, address: string) {
  await page.goto('/');
  await page.waitForURL(/home/);
  await expectToSettle(page, page.url());
  await goTo(page, address);
}

/** Waits for the frame in which the app shows what the last step changed. A script, unlike a guest, is faster than that. */
export async function letAppDraw(page: Page) {
  await page.waitForFunction(
    () => new Promise((done) => setTimeout(() => requestAnimationFrame(() => setTimeout(done, 0, true)))),
  );
}

/** Waits until the guest has arrived at an address, and stays there. */
export async function expectToSettle(page: Page, address: string | RegExp) {
  await expect(page).toHaveURL(address);
  await letAppDraw(page);
  await expect(page.locator('app-root ion-app[aria-busy]')).toHaveCount(0);
  // The next page is invisible until its transition begins; until then the one page shown is still the last one.
  await expect(page.locator('app-tabs .ion-page-invisible')).toHaveCount(0);
  await expect(shownPage(page)).toHaveCount(1);
  await letRequestsEnd(page);
  await expect(page).toHaveURL(address);
}

/** Pages whose present document has had its time. */
const neverIdle = new WeakSet<Page>();

/**
 * Gives the requests of the app's start time to end. It doesn't insist: Playwright never hears the end of some
 * requests, such as those of a map or a frame that was removed meanwhile, and would wait for good.
 */
export async function letRequestsEnd(page: Page) {
  if (neverIdle.has(page)) return;
  await page.waitForLoadState('networkidle', { timeout: 5000 }).catch(() => {
    neverIdle.add(page);
    page.once('domcontentloaded', () => neverIdle.delete(page));
  });
}

/** Draws a finger from the left edge over the page, which needs a touch screen (`hasTouch`). */
export async function swipeBack(page: Page, whileDown = async () => {}) {
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', x: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: 400 }] });
  await touch('touchStart', 5);
  for (let x = 25; x <= 305; x += 20) await touch('touchMove', x);
  await whileDown();
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}
