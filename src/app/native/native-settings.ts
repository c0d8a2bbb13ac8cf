import type { AndroidSettings, IOSSettings } from 'capacitor-native-settings';
import { pluginAdapter } from './bridge/plugin-adapter';

const plugin = pluginAdapter('NativeSettings', {
  openIOS: async () => ({ status: false }),
  openAndroid: async () => ({ status: false }),
});

/** Opens pages of the system settings. Takes the enums' values, since importing an enum bundles its package. */
export const nativeSettings = {
  openIOS: ({ option }: { option: `${IOSSettings}` }) => plugin.openIOS({ option: option as IOSSettings }),
  openAndroid: ({ option }: { option: `${AndroidSettings}` }) =>
    plugin.openAndroid({ option: option as AndroidSettings }),
};
