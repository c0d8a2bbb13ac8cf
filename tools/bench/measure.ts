// Times are taken inside the page, by its own clock, so that Playwright's round trips don't count.
import type { Page, Request } from '@playwright/test';

/** What a page's bench measured, by labels that end in their unit: `{ 'open the bag (ms)': 84 }`. */
export type Figures = Record<string, number>;

/** Measures one page of the app, on a phone that has opened nothing yet. */
export type PageBench = (page: Page) => Promise<Figures>;

type Action = () => Promise<unknown>;

/** Milliseconds from opening `address` to the first frame that shows an element matching `selector`. */
export async function loadToFrame(page: Page, address: string, selector: string): Promise<number> {
  await page.goto(address, { waitUntil: 'commit' });
  return page.evaluate(waitForFrame, { selector, afterInput: false });
}

/**
 * Milliseconds from the tap or keystroke that `action` makes to the first frame that shows an element matching
 * `selector`; without one, to the next frame.
 */
export async function inputToFrame(page: Page, action: Action, selector = 'body'): Promise<number> {
  await waitUntilIdle(page);
  const [milliseconds] = await Promise.all([
    page.evaluate(waitForFrame, { selector, afterInput: true }),
    page.evaluate(() => {}).then(action),
  ]);
  return milliseconds;
}

/**
 * Two figures for a tap that opens a dialog: to the first frame in which the page dims, which is the guest's answer,
 * and to the first frame of the dialog that holds `selector`, from which it slides in.
 */
export async function tapToDialog(page: Page, name: string, tap: Action, selector: string): Promise<Figures> {
  await waitUntilIdle(page);
  const [scrim, dialog] = await Promise.all([
    page.evaluate(waitForFrame, { selector: '.early-scrim, ion-modal', afterInput: true }),
    page.evaluate(waitForFrame, { selector, afterInput: true }),
    page.evaluate(() => {}).then(tap),
  ]);
  return { [`tap on ${name}, to the scrim (ms)`]: scrim, [`tap on ${name}, to the dialog (ms)`]: dialog };
}

/** Milliseconds of the longest task during `action`. Browsers report none below 50 ms: then it is 0. */
export async function longestTask(page: Page, action: Action): Promise<number> {
  await waitUntilIdle(page);
  const durations = await page.evaluateHandle(() => {
    const seen: number[] = [];
    const observer = new PerformanceObserver((tasks) =>
      seen.push(...tasks.getEntries().map(({ duration }) => duration)),
    );
    observer.observe({ type: 'longtask' });
    return seen;
  });
  await action();
  await waitUntilIdle(page);
  return Math.max(0, ...(await durations.jsonValue()));
}

/** Kilobytes, as they go over the wire, of all that is fetched from now until the returned function is called. */
export function startWeighing(page: Page): () => Promise<number> {
  const requests: Request[] = [];
  page.on('requestfinished', (request) => requests.push(request));
  return async () => {
    await page.waitForLoadState('networkidle');
    const sizes = await Promise.all(requests.map((request) => request.sizes()));
    return sizes.reduce((sum, { responseBodySize }) => sum + responseBodySize, 0) / 1000;
  };
}

/** Lets animations and pending work end, which would otherwise count towards the next figure. */
async function waitUntilIdle(page: Page): Promise<void> {
  await page.waitForTimeout(500);
  // After a touch, Chromium may begin no idle period until the next frame.
  await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 1000 })));
}

/** Runs in the page. Counts from the next tap or keystroke, or else from the start of the navigation. */
async function waitForFrame({ selector, afterInput }: { selector: string; afterInput: boolean }) {
  const nextInput = () =>
    new Promise<number>((resolve) => {
      for (const type of ['pointerup', 'keydown']) {
        addEventListener(type, ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true });
      }
    });
  const isShown = () =>
    [...document.querySelectorAll(selector)].some((element) =>
      element.checkVisibility({ opacityProperty: true, visibilityProperty: true }),
    );

  const start = afterInput ? await nextInput() : 0;
  do {
    if (performance.now() - start > 30_000) throw new Error(`Nothing shows that matches ${selector}`);
    await new Promise(requestAnimationFrame);
  } while (!isShown());
  // Animation callbacks run before the frame is painted; an urgent task queued there runs right after it.
  return (await scheduler.postTask(() => performance.now(), { priority: 'user-blocking' })) - start;
}
