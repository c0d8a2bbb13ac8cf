import { defineConfig } from '@playwright/test';
import { execSync } from 'node:child_process';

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
    baseURL: 'http://localhost:4300',
    launchOptions: { executablePath: await browser() },
    trace: 'retain-on-failure',
  },
  webServer: [
    {
      command: 'node sandbox/main.ts --port 4300 --site dist/web',
      url: 'http://localhost:4300/api/restaurants/',
    },
    {
      command: 'node sandbox/main.ts --port 4400 --site dist/phone',
      url: 'http://localhost:4400/api/restaurants/',
    },
  ].map((server) => ({ ...server, reuseExistingServer: !process.env['CI'] })),
});
