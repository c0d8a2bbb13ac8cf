import { environment } from '../../core/settings/environment';
import { statusBar } from '../../native/screen/status-bar';

/** Lets the pages reach under the notch and the home bar of phones, which don't zoom into a field by themselves then. */
export function fitScreen(): void {
  const { isMobileApp } = environment;
  if (isMobileApp) statusBar.setOverlaysWebView({ overlay: true }).catch(console.error);

  if (!isMobileApp && !navigator.userAgent.includes('iPhone')) return;
  const content =
    'viewport-fit=cover, width=device-width, initial-scale=1.0, minimum-scale=1.0, maximum-scale=1.0';
  document.querySelector('meta[name="viewport"]')?.setAttribute('content', content);
}
