import { pluginAdapter } from './bridge/plugin-adapter';

interface RemoteConfig {
  initialize(options: { minimumFetchInterval: number }): Promise<void>;
  fetchAndActivate(): Promise<void>;
  /** An unknown key has the empty text. */
  getString(options: { key: string }): Promise<{ value: string }>;
}

/** Values that the deployment can change for apps already installed. */
export const remoteConfig = pluginAdapter<RemoteConfig>('FirebaseRemoteConfig', {
  initialize: async () => {},
  fetchAndActivate: async () => {},
  getString: async () => ({ value: '' }),
});
