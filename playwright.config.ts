import { defineConfig } from '@playwright/test';
import { execSync } from 'node:child_process';
import { servers } from './e2e/servers.ts';

/** The Chromium on PATH, else the one that a dev dependency carries. */
async function browser() {
  for (const name of ['chromium', 'google-chrome', 'google-chrome-stable']) {
    try {
      return execSync(`command -v ${name}`, { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();
    } catch {
      // Not installed under this name.
    }
  }
  const { default: carried } = await import('@sparticuz/chromium');
  return carried.executablePath();
}

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: 4,
  retries: process.env['CI'] ? 1 : 0,
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${servers.web.port}`,
    launchOptions: { executablePath: await browser() },
    trace: 'retain-on-failure',
  },
  webServer: Object.values(servers).map(({ port, site }) => ({
    command: `node sandbox/main.ts --port ${port} --site ${site}`,
    url: `http://localhost:${port}/api/restaurants/`,
    reuseExistingServer: !process.env['CI'],
  })),
});
