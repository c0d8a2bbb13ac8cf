import type * as AppReview from 'cordova-plugin-app-review/types/AppReview';
import { reportMissingPlugin } from './bridge/native-plugin';
import { recordNativeCall } from './bridge/plugin-adapter';

const shell = globalThis as { cordova?: { plugins?: { AppReview?: typeof AppReview } } };

async function callPlugin(call: keyof typeof AppReview): Promise<void> {
  const plugin = shell.cordova?.plugins?.AppReview;
  if (plugin) return plugin[call]();
  reportMissingPlugin('AppReview');
  recordNativeCall({ plugin: 'AppReview', call });
}

/** The app store's rating sheet, and the app's page in the store. A browser has neither. */
export const storeReview = {
  requestReview: () => callPlugin('requestReview'),
  openStoreScreen: () => callPlugin('openStoreScreen'),
};
