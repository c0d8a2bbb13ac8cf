/*
 * Gives the splash screen's `hide` a browser version that does nothing.
 */
import { pluginAdapter } from '../bridge/plugin-adapter';

export const splashScreen = pluginAdapter('SplashScreen', { hide: async () => {} });
