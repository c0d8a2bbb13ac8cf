import { pluginAdapter } from '../bridge/plugin-adapter';

interface SplashScreen {
  hide(): Promise<void>;
}

export const splashScreen = pluginAdapter<SplashScreen>('SplashScreen', { hide: async () => {} });
