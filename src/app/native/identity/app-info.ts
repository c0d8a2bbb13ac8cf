import { pluginAdapter } from '../bridge/plugin-adapter';

interface App {
  getInfo(): Promise<{ version: string }>;
  /** Shows what the guest did before; the app stays as it is. */
  minimizeApp(): Promise<void>;
}

/** The installed app. */
export const appInfo = pluginAdapter<App>('App', {
  getInfo: async () => ({ version: '1.0.0' }),
  minimizeApp: async () => {},
});
