import { pluginAdapter } from '../bridge/plugin-adapter';

/** The installed app. Only Android can minimize it. */
export const appInfo = pluginAdapter('App', {
  getInfo: async () => ({ id: '', name: '', build: '', version: '1.0.0' }),
  minimizeApp: async () => {},
});
