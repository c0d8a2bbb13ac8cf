import type { LaunchOptions } from '@playwright/test';
import { execSync } from 'node:child_process';

/** Picks the Chrome or Chromium that is installed; on Linux, failing that, the one that a dev dependency carries. */
export async function launchOptions(): Promise<LaunchOptions> {
  if (process.platform !== 'linux') return { channel: 'chrome' };
  const installed = execSync('command -v chromium || command -v google-chrome || true', { encoding: 'utf8' });
  const { default: carried } = await import('@sparticuz/chromium');
  return { executablePath: installed.trim() || (await carried.executablePath()) };
}
