import type { Page } from '@playwright/test';
import { stringify } from 'flatted';

/** Asks the backend past the app: with data it is a POST. */
export const ask = async (page: Page, path: string, data?: object) =>
  (await page.request.fetch(`/api${path}`, { method: data ? 'POST' : 'GET', data })).json();

/** Lets the app find what an earlier visit has left; to be called before it is opened. */
export const leaveBehind = (page: Page, state: object) =>
  page.addInitScript((text) => {
    if (!localStorage.getItem('reduxStore')) localStorage.setItem('reduxStore', text);
  }, stringify(state));
