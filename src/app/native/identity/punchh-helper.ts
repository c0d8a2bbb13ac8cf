import { pluginAdapter } from '../bridge/plugin-adapter';
import type { PunchhHelperPlugin } from '../bridge/shell-plugins';

export const PunchhHelperWeb: PunchhHelperPlugin = {
  getDeviceId: async () => ({ value: '' }),
  getUserAgent: async () => ({ value: '' }),
};

/** The device id and user agent by which the loyalty provider identifies this phone. */
export const PunchhHelper = pluginAdapter('PunchhHelper', PunchhHelperWeb);
