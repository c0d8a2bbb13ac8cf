import { defineConfig } from '@playwright/test';
import { servers } from './e2e/support/servers.ts';
import { launchOptions } from './tools/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // The limits only end what hangs: a small or busy machine draws maps and runs axe many times as slowly.
  timeout: 120_000,
  expect: { timeout: 30_000 },
  retries: process.env['CI'] ? 1 : 0,
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${servers.web.port}`,
    launchOptions: await launchOptions(),
    trace: 'retain-on-failure',
  },
  webServer: Object.values(servers).map(({ port, site }) => ({
    command: `node sandbox/main.ts --port ${port} --site ${site}`,
    url: `http://localhost:${port}/api/restaurants/`,
  })),
});
