/// <reference types="cordova-plugin-inappbrowser" />
import { reportMissingPlugin } from './bridge/native-plugin';
import { nativeCalls } from './bridge/plugin-adapter';

/** Opens a web page over the app, without an address bar. */
export function openInApp(address: string): void {
  const page = openPage(address, '_blank', 'location=no');
  page?.addEventListener('exit', () => page.close());
  page?.show();
}

/**
 * Opens a web page over the app and calls `onLoadStart` with every address that it goes to. `options` are the plugin's,
 * such as "location=no, footer=yes". Without the plugin nothing is reported: a browser hides another window's addresses.
 */
export function openWatchedInApp(
  address: string,
  options: string,
  onLoadStart: (address: string, page: Pick<InAppBrowser, 'close'>) => void,
): void {
  const page = openPage(address, '_blank', options);
  // With "beforeload=yes", the plugin holds every navigation back until a listener lets it through.
  page?.addEventListener('beforeload', ({ url }, load) => load(url));
  page?.addEventListener('loadstart', ({ url }) => onLoadStart(url, page));
}

/** Opens a web page in the phone's own browser. */
export function openInSystemBrowser(address: string): void {
  openPage(address, '_system');
}

/** Without the plugin, the page opens in a new window and nothing is returned. */
function openPage(...options: Parameters<InAppBrowser['open']>): InAppBrowser | undefined {
  const plugin = (globalThis as { cordova?: Partial<Cordova> }).cordova?.InAppBrowser;
  if (plugin) return plugin.open(...options);

  reportMissingPlugin('InAppBrowser');
  nativeCalls.push({ plugin: 'InAppBrowser', call: 'open', options });
  window.open(options[0], '_blank', 'noopener, noreferrer');
  return undefined;
}
