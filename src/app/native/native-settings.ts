import { pluginAdapter } from './bridge/plugin-adapter';

interface Opened {
  status: boolean;
}

interface NativeSettings {
  openIOS(options: { option: 'app' }): Promise<Opened>;
  openAndroid(options: { option: 'location' }): Promise<Opened>;
}

/** Pages of the system settings; a browser has none to open. */
export const nativeSettings = pluginAdapter<NativeSettings>('NativeSettings', {
  openIOS: async () => ({ status: false }),
  openAndroid: async () => ({ status: false }),
});
