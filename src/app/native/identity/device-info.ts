import { pluginAdapter } from '../bridge/plugin-adapter';

export interface DeviceInfo {
  /** "ios", "android" or "web". */
  platform: string;
  osVersion: string;
  /** An iPhone gives its identifier, such as "iPhone12,3". */
  model: string;
}

interface Device {
  getInfo(): Promise<DeviceInfo>;
}

export const device = pluginAdapter<Device>('Device', {
  getInfo: async () => ({ platform: 'web', osVersion: '', model: navigator.userAgent }),
});
