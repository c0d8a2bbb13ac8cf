import { type LaunchOptions, defineConfig } from '@playwright/test';
import { execSync } from 'node:child_process';
import { servers } from './e2e/servers.ts';

/** The Chrome or Chromium that is installed; on Linux else the one that a dev dependency carries. */
async function browser(): Promise<LaunchOptions> {
  if (process.platform !== 'linux') return { channel: 'chrome' };
  const installed = execSync('command -v chromium || command -v google-chrome || true', { encoding: 'utf8' });
  const { default: carried } = await import('@sparticuz/chromium');
  return { executablePath: installed.trim() || (await carried.executablePath()) };
}

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // Time enough for a small machine.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  retries: process.env['CI'] ? 1 : 0,
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${servers.web.port}`,
    launchOptions: await browser(),
    trace: 'retain-on-failure',
  },
  webServer: Object.values(servers).map(({ port, site }) => ({
    command: `node sandbox/main.ts --port ${port} --site ${site}`,
    url: `http://localhost:${port}/api/restaurants/`,
  })),
});
