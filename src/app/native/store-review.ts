import { pluginAdapter } from './bridge/plugin-adapter';

const appReview = pluginAdapter('AppReview', { requestReview: async () => {}, openAppStore: async () => {} });

/** The app store's rating sheet, and the app's page in the store. A browser has neither. */
export const storeReview = {
  requestReview: () => appReview.requestReview(),
  /** An iPhone finds the page by the id in the app's link, Android by itself. */
  openStoreScreen(iosAppLink: string): Promise<void> {
    const appId = /\/id(\d+)/.exec(iosAppLink)?.[1];
    return appReview.openAppStore(appId ? { appId } : undefined);
  },
};
