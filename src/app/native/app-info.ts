/*
 * Gives the app's version; the fallback's fixed answer is 1.0.0.
 */
import { pluginAdapter } from './plugin-adapter';

interface App {
  getInfo(): Promise<{ version: string }>;
}

/** The installed app. */
export const appInfo = pluginAdapter<App>('App', { getInfo: async () => ({ version: '1.0.0' }) });
