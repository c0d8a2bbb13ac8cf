export const analyticsSettings = {
  enableGTMTracking: true,
  tagManagerIds: [] as string[],
  enableFirebaseAnalytics: false,
  firebaseInitOptions: {
    apiKey: '',
    authDomain: '',
    databaseURL: '',
    projectId: '',
    storageBucket: '',
    messagingSenderId: '',
    appId: '',
    measurementId: '',
  },
  /** Which form the events take. */
  gaEventBuilder: '4v2',
  /** Tracking starts when the app says so, not by itself after a while. */
  disableAnalyticsAutoInit: true,
};
