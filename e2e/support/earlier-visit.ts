import type { Page } from '@playwright/test';
import { stringify } from 'flatted';

/** Asks the backend past the app: with data it is a POST. */
export const ask = async (page: Page, path: string, data?: object) =>
  (await page.request.fetch(`/api${path}`, { method: data ? 'POST' : 'GET', data })).json();

type KeptState = Record<string, Record<string, unknown>>;

const visits = new WeakMap<Page, KeptState[]>();

/** Everything that `leaveBehind` was given for this page. */
export const leftBehind = (page: Page): KeptState => visits.get(page)?.at(-1) ?? {};

/** Lets the app find what an earlier visit has left; to be called before it is opened. Several calls add up. */
export async function leaveBehind(page: Page, state: KeptState) {
  const all = { ...leftBehind(page) };
  for (const [slice, fields] of Object.entries(state)) all[slice] = { ...all[slice], ...fields };
  const calls = [...(visits.get(page) ?? []), all];
  visits.set(page, calls);
  await page.addInitScript(
    ({ text, call }) => {
      // The script of the latest call wins, but none overwrites what the app has kept since.
      const seeding = window as { seededBy?: number };
      if (localStorage.getItem('reduxStore') && !(call > (seeding.seededBy ?? Infinity))) return;
      localStorage.setItem('reduxStore', text);
      seeding.seededBy = call;
    },
    { text: stringify(all), call: calls.length },
  );
}
