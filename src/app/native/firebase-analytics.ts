import type { FirebaseInitOptions } from '@capacitor-community/firebase-analytics';
import { pluginAdapter, recordNativeCall } from './bridge/plugin-adapter';

/** Google's library for the web. It is loaded only for a deployment that names an analytics project. */
let library: typeof import('./firebase-web') | undefined;

/** The calls that go to the web library directly, since the plugin has none like them. */
export const webAnalytics = {
  /** The app reports its page views itself. */
  initializeWithoutPageViews(): void {
    library?.initializeWithoutPageViews();
  },

  setUserId(userId?: string): void {
    recordNativeCall({ plugin: 'WebAnalytics', call: 'setUserId', options: { userId } });
    library?.setUserId(userId);
  },
};

/**
 * The analytics plugin. In a browser it drives the web library, which has to be initialized before it can be enabled.
 * Without a project there is nothing to initialize: the calls succeed and go nowhere.
 */
export function createAnalyticsPlugin({ hasWebProject }: { hasWebProject: boolean }) {
  const plugin = pluginAdapter('FirebaseAnalytics', {
    async initializeFirebase(options: FirebaseInitOptions) {
      const loaded = await import('./firebase-web');
      loaded.initializeApp(options);
      library = loaded;
    },
    async enable() {
      if (hasWebProject && !library) throw new Error('The analytics library has not been initialized.');
      library?.enable();
    },
    setUserId: async ({ userId }) => library?.setUserId(userId),
    setUserProperty: async ({ name, value }) => library?.setUserProperty(name, value),
    async logEvent({ name, params }) {
      if (!name) throw new Error('An analytics event needs a name.');
      library?.logEvent(name, params);
    },
  });
  // The package's types have no way to say "nobody" or "no value".
  return plugin as Pick<typeof plugin, 'initializeFirebase' | 'enable'> & {
    setUserId(options: { userId?: string }): Promise<void>;
    setUserProperty(options: { name: string; value: string | null }): Promise<void>;
    logEvent(options: { name?: string; params: object }): Promise<void>;
  };
}
