import { pluginAdapter } from './bridge/plugin-adapter';

const plugin = pluginAdapter('FirebaseRemoteConfig', {
  setSettings: async () => {},
  fetchAndActivate: async () => {},
  getString: async () => ({ value: '' }),
});

/** Values that the deployment can change for apps that are already installed. */
export const remoteConfig = {
  /** Fetched values are cached for `minimumFetchInterval` seconds. */
  initialize: ({ minimumFetchInterval }: { minimumFetchInterval: number }) =>
    plugin.setSettings({ minimumFetchIntervalInSeconds: minimumFetchInterval }),
  fetchAndActivate: plugin.fetchAndActivate,
  /** The value of an unknown key is the empty string. */
  getString: plugin.getString,
};
