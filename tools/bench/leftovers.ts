// Counts what page changes leave behind. A member goes the same round again and again, so the app should hold as much
// after the last round as after the first ones.
import type { Browser, Page } from '@playwright/test';
import { goTo, shownPage } from '../../e2e/support/app.ts';
import { bagLink, fillBag } from '../../e2e/support/bag.ts';
import { signIn } from '../../e2e/support/guest.ts';
import { inLakeview } from '../../e2e/support/restaurants.ts';

type Step = (page: Page) => Promise<unknown>;

const open =
  (address: string): Step =>
  (page) =>
    goTo(page, address);

const round: Step[] = [
  open('/location/vellani-clybourn/menu'),
  (page) => shownPage(page).getByRole('link', { name: 'Brown Sugar Milk Tea' }).first().click(),
  (page) => bagLink(page).click(),
  ...['/order/checkout', '/order/recents', '/rewards', '/account/scan-to-pay'].map(open),
  ...['/account/payments', '/account/settings', '/order'].map(open),
];

/** Runs in the page before the app: keeps the ids of the timers that are still to fire. */
function trackTimers(): void {
  const timers = new Set<number>();
  const { setTimeout, setInterval, clearTimeout } = window;
  const clear = (id: number) => void (timers.delete(id), clearTimeout(id));
  Object.assign(window, {
    timers,
    clearTimeout: clear,
    clearInterval: clear,
    setInterval: (...args: Parameters<Window['setInterval']>) => {
      const id = setInterval(...args);
      timers.add(id);
      return id;
    },
    setTimeout: (run: (...args: unknown[]) => void, delay?: number, ...args: unknown[]) => {
      const id = setTimeout(() => (timers.delete(id), run(...args)), delay) as unknown as number;
      timers.add(id);
      return id;
    },
  });
}

async function goRounds(page: Page, count: number): Promise<void> {
  for (const step of Array<Step[]>(count).fill(round).flat()) {
    await step(page);
    await page.waitForTimeout(700);
  }
}

async function takeStock(page: Page) {
  // Short timers and animations end by themselves.
  await page.waitForTimeout(6000);
  const devTools = await page.context().newCDPSession(page);
  for (let pass = 0; pass < 3; pass++) await devTools.send('HeapProfiler.collectGarbage');
  const { nodes, jsEventListeners: listeners } = await devTools.send('Memory.getDOMCounters');
  const timers = await page.evaluate(() => (window as unknown as { timers: Set<number> }).timers.size);
  return { nodes, listeners, timers };
}

export async function countLeftovers(browser: Browser, baseURL: string, changes: number) {
  const page = await browser.newPage({ ...inLakeview, baseURL, viewport: { width: 390, height: 844 } });
  await page.addInitScript(trackTimers);
  await signIn(page);
  await fillBag(page, 'Sea Salt Fries');
  await page.goto('/order');
  await bagLink(page).waitFor();
  // The first rounds load code and styles, which the browser keeps. They also outlast the minute for which the icon
  // sprite may be cached: from then on Chrome holds two copies of it, the header's and the newest.
  await goRounds(page, 12);
  const before = await takeStock(page);
  await goRounds(page, Math.ceil(changes / round.length));
  const after = await takeStock(page);
  await page.close();
  return { before, [`after ${changes} page changes`]: after };
}
