/** Which build this is, and what belongs to the phone app or the kiosk only. */
export const buildSettings = {
  /** When off, diagnostic alerts and messages appear and the developer toolkit opens. */
  production: true,
  envName: 'prod',
  zenmurEnv: 'WEB',
  /** The phone app rather than the web site: the main switch of the whole system. */
  isMobileApp: true,
  supportsInAppBrowser: false,

  isKiosk: false,
  /** The restaurant that a kiosk starts with, unless one is chosen already. */
  kioskLocationId: null as number | null,
  /** A kiosk prints receipts through its hardware hub. */
  supportsHIM: false,
  useCustomKioskKeyboard: false,

  requireOnBoarding: true,
  requireForcedUpdate: true,
  /** Remote configuration value with the lowest version that may still run. */
  firebaseUpdateKey: 'prod_forced_update',
  iosAppLink: '',
  androidAppLink: '',

  showGlobalFooter: true,
  showComponentFooter: false,
};
