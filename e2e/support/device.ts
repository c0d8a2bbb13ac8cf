import type { Page } from '@playwright/test';
import { parse, stringify } from 'flatted';

/** Collects the console's warnings and errors, and whatever nobody caught. */
export function watchConsole(page: Page): string[] {
  const complaints: string[] = [];
  page.on('pageerror', (error) => complaints.push(error.message));
  page.on('console', (message) => {
    // The software renderer's note on drawing a map. A browser prints only its first four, in whichever test comes first.
    if (message.text().includes('GPU stall due to ReadPixels')) return;
    if (['warning', 'error'].includes(message.type()))
      complaints.push(`${message.text()} (${message.location().url})`);
  });
  return complaints;
}

/** What the next person at this device could find, as text by place. */
export async function inspectDevice(page: Page) {
  const { cookies, origins } = await page.context().storageState({ indexedDB: true });
  const { reduxStore, ...local } = await page.evaluate(() => ({ ...localStorage }));
  return {
    localStorage: stringify([local, parse(reduxStore)]),
    sessionStorage: await page.evaluate(() => JSON.stringify(sessionStorage)),
    cookies: JSON.stringify(cookies),
    indexedDB: JSON.stringify(origins.map((origin) => ({ ...origin, localStorage: undefined }))),
    // Hidden pages are part of the document; what was typed into a field is not part of its markup.
    pages: await page.evaluate(() =>
      [document.body.innerHTML, ...[...document.querySelectorAll('input')].map(({ value }) => value)].join(),
    ),
  };
}

/** Which of the texts stand where, as "cookies: Moreno". */
export const findTraces = (places: Record<string, string>, texts: string[]) =>
  Object.entries(places).flatMap(([place, content]) =>
    texts.filter((text) => content.includes(text)).map((text) => `${place}: ${text}`),
  );
