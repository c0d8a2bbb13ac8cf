// The platform's interface: nothing in this app uses what follows.

import { pluginAdapter } from '../bridge/plugin-adapter';

const plugin = pluginAdapter('AdvertisingId', {
  getAdvertisingStatus: async () => ({ status: 'Authorized' }),
});

export const advertisingId = {
  /** Never prompts. Tracking counts as limited until the phone's owner has allowed it. */
  async getAdvertisingInfo(): Promise<{ isAdTrackingLimited: boolean }> {
    const { status } = await plugin.getAdvertisingStatus();
    return { isAdTrackingLimited: status !== 'Authorized' };
  },
};
