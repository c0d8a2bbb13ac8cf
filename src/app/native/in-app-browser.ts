import { nativeCalls } from './bridge/plugin-adapter';

interface BrowserPage {
  show(): void;
  close(): void;
  addEventListener(event: 'exit', listener: () => void): void;
}

interface InAppBrowser {
  open(address: string, target: '_blank' | '_system', options?: string): BrowserPage;
}

/** Opens a web page over the app, without an address bar. */
export function openInApp(address: string): void {
  const page = inAppBrowser().open(address, '_blank', 'location=no');
  page.addEventListener('exit', () => page.close());
  page.show();
}

/** Opens a web page in the phone's own browser. */
export function openInSystemBrowser(address: string): void {
  inAppBrowser().open(address, '_system');
}

const inAppBrowser = (): InAppBrowser => (globalThis as any).cordova?.InAppBrowser ?? newWindows;

const newWindows: InAppBrowser = {
  open(address, target) {
    nativeCalls.push({ plugin: 'InAppBrowser', call: 'open', options: [address, target] });
    window.open(address, '_blank', 'noopener, noreferrer');
    return { show: () => {}, close: () => {}, addEventListener: () => {} };
  },
};
