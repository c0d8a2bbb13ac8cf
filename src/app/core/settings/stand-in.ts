import type { Environment } from './environment';
import { outsideAddress } from './outside-address';
import type { Overlays } from './overlay';

/** A switch that the address sets, such as "?cards=PCI_PROXY". It holds for the tab, also over a reload. */
function localSwitch(page: URL, name: string): string | null {
  const value = page.searchParams.get(name);
  try {
    if (value !== null) sessionStorage.setItem(name, value);
    return sessionStorage.getItem(name);
  } catch {
    // Without storage it holds until the reload.
    return value;
  }
}

/** Opened with "?apple-pay", the browser gets the stand-in's wallet; "?apple-pay=off" takes it away. True when it is on. */
function loadStandInWallet(page: URL): boolean {
  if ((localSwitch(page, 'apple-pay') ?? 'off') === 'off') return false;
  const src = outsideAddress(page, '/apple-pay/wallet.js');
  document.head.append(Object.assign(document.createElement('script'), { src }));
  return true;
}

/** The settings that let the app, opened at `page`, work against the stand-in backend beside it. */
export function standIn(page: URL): Partial<Environment> {
  const at = (path: string) => outsideAddress(page, path);
  const cards = localSwitch(page, 'cards');

  return {
    // Otherwise raw debug alerts get in the guest's way; only the developer's own tools need it off.
    production: !/^\/dev(\/|$)/.test(page.pathname) && !page.searchParams.has('forcedOloIframeFailure'),
    apiBaseUrl: page.origin + '/api',
    apiClientId: 'vellanilocal',
    siwaRedirectURI: page.origin + '/apple/signin',
    pxEnabled: false,
    tagManagerIds: [],
    radarBaseUrl: at(''),
    // Nobody counts the searches here, so places appear while the guest is still typing.
    locationSearchDebounce: 250,
    mapboxStyleUrl: at('/map/style.json'),
    mapPins: {
      selected: '/assets/icons/map-pin-vl-chosen.svg',
      hover: '/assets/icons/map-pin-vl-hover.svg',
    },
    ...((cards === 'PCI_PROXY' || cards === 'OLO_CHECKOUT_JS') && { activePciCheckoutProduct: cards }),
    pciProxyJs: at('/vault/fields.js'),
    oloCheckoutJs: at('/vault/checkout.js'),
    cardVaultOrigins: [at('')],
    recaptchaJs: at('/captcha/api.js'),
    // Opened with "?captcha", the app asks for one at sign-in and sign-up.
    recaptchaKey: page.searchParams.has('captcha') ? 'stand-in' : null,
    // Opened with "?percent-tips", the app offers percentages from $10 on; with "?percent-tips=cms" the restaurant's.
    ...(page.searchParams.has('percent-tips') && {
      tipThresholdEnabled: true,
      tipThreshold: 10,
      supportsDynamicCMSTips: page.searchParams.get('percent-tips') === 'cms',
    }),
    iosAppLink: 'https://www.apple.com/app-store/',
    androidAppLink: 'https://play.google.com/store/apps',
  };
}

const page = new URL(location.href);
const hasWallet = loadStandInWallet(page);

/** `npm run build:live` takes the values of live.ts instead. */
export default {
  both: standIn(page),
  web: {},
  phone: {
    // Only an iPhone has the wallet's plugin, so with the stand-in's it is one.
    platform: { hybrid: () => true, ...(hasWallet && { ios: () => true, android: () => false }) },
  },
} satisfies Overlays;
