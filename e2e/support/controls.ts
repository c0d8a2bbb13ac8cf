import type { Locator, Page } from '@playwright/test';

/** By its whole name, since many labels begin alike. */
export const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true });

export const field = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('textbox', { name, exact: true });

export const alert = (page: Page) => page.getByRole('alertdialog');
