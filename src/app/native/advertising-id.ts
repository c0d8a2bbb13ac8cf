/*
 * Answers whether ad tracking is limited; the fallback's fixed answer is false.
 */
import { pluginAdapter } from './plugin-adapter';

interface AdvertisingId {
  getAdvertisingInfo(): Promise<{ isAdTrackingLimited: boolean }>;
}

export const advertisingId = pluginAdapter<AdvertisingId>('AdvertisingId', {
  getAdvertisingInfo: async () => ({ isAdTrackingLimited: false }),
});
