import { expect, test as base } from '@playwright/test';

export * from '@playwright/test';

/** Playwright's `test`, which also fails when the browser blocked something under the security policy. */
export const test = base.extend<{ violations: string[] }>({
  violations: [
    async ({ context }, use) => {
      const violations: string[] = [];
      context.on('console', (message) => {
        if (message.text().includes('Content Security Policy')) violations.push(message.text());
      });
      await use(violations);
      expect(violations).toEqual([]);
    },
    { auto: true },
  ],
});
