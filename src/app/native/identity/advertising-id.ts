import { pluginAdapter } from '../bridge/plugin-adapter';

interface AdvertisingId {
  getAdvertisingInfo(): Promise<{ isAdTrackingLimited: boolean }>;
}

export const advertisingId = pluginAdapter<AdvertisingId>('AdvertisingId', {
  getAdvertisingInfo: async () => ({ isAdTrackingLimited: false }),
});
