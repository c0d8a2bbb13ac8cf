import { overlayPriority } from '../../device/on-back-button';

type Handler = () => void;

/**
 * Makes the browser's Back close an open overlay instead of leaving the page, as a phone's back button does.
 * In a browser that can't cancel the navigation, the page is left and the overlay closes with it.
 */
export function closeBeforeLeaving(): void {
  const { navigation } = window as Partial<Window>;
  navigation?.addEventListener('navigate', (event) => {
    // The app's own back navigations pass: they may follow a dialog that is still closing.
    if (event.navigationType !== 'traverse' || !event.userInitiated || !event.cancelable) return;
    const close = findTopmostHandler();
    if (!close) return;
    event.preventDefault();
    close();
  });
}

function findTopmostHandler(): Handler | undefined {
  const handlers: { priority: number; handler: Handler }[] = [];
  const register = (priority: number, handler: Handler) =>
    priority >= overlayPriority && handlers.push({ priority, handler });
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  return handlers.sort((a, b) => a.priority - b.priority).at(-1)?.handler;
}
