import { environment } from '../../core/settings/environment';
import { statusBar } from '../../native/status-bar';

/** Lets the pages reach under the notch and the home bar of phones. */
export function fitScreen(): void {
  const { isMobileApp } = environment;
  if (isMobileApp) statusBar.setOverlaysWebView({ overlay: true }).catch(console.error);

  const isIPhone = navigator.userAgent.includes('iPhone');
  if (!isIPhone && !isMobileApp) return;
  // An iPhone still zooms in at two fingers, but no longer by itself into every field. Elsewhere nobody could.
  const most = isIPhone ? '1.0' : '5.0';
  const content = `viewport-fit=cover, width=device-width, initial-scale=1.0, minimum-scale=1.0, maximum-scale=${most}`;
  document.querySelector('meta[name="viewport"]')?.setAttribute('content', content);
}
