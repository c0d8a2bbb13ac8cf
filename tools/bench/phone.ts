import type { Browser, Page } from '@playwright/test';
import { inLakeview } from '../../e2e/support/restaurants.ts';

const slowdown = 4;
const megabitsPerSecond = 9;
const latency = 170;

export const phoneDescription = `${slowdown}× slower processor, ${megabitsPerSecond} Mbit/s, ${latency} ms`;

/** Opens a page as on a mid-range phone on a mobile network, with an empty cache and leave to use the position. */
export async function openPhone(browser: Browser, baseURL: string): Promise<Page> {
  const page = await browser.newPage({
    ...inLakeview,
    baseURL,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
  });
  const bytesPerSecond = (megabitsPerSecond * 1_000_000) / 8;
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await devTools.send('Network.enable');
  await devTools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: bytesPerSecond,
    uploadThroughput: bytesPerSecond,
  });
  return page;
}
