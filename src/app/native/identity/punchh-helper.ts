import { pluginAdapter } from '../bridge/plugin-adapter';

interface PunchhHelperPlugin {
  getDeviceId(): Promise<{ value: string }>;
  getUserAgent(): Promise<{ value: string }>;
}

export const PunchhHelperWeb: PunchhHelperPlugin = {
  getDeviceId: async () => ({ value: '' }),
  getUserAgent: async () => ({ value: '' }),
};

/** How the loyalty provider knows this phone. */
export const PunchhHelper = pluginAdapter<PunchhHelperPlugin>('PunchhHelper', PunchhHelperWeb);
