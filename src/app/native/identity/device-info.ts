/*
 * Describes the device; in a browser the platform is "web", the model is the whole user agent and
 * the system version is empty.
 */
import type { DeviceInfo as FullDeviceInfo } from '@capacitor/device';
import { pluginAdapter } from '../bridge/plugin-adapter';

/** An iPhone's `model` is its identifier, such as "iPhone12,3". */
export type DeviceInfo = Pick<FullDeviceInfo, 'platform' | 'osVersion' | 'model'>;

export const device = pluginAdapter('Device', {
  getInfo: async () => ({
    platform: 'web',
    model: navigator.userAgent,
    operatingSystem: 'unknown',
    osVersion: '',
    manufacturer: '',
    isVirtual: false,
    webViewVersion: '',
  }),
});
