/*
 * Tells whether the device is online, with `navigator.onLine` behind the browser's answers and its
 * change events.
 */
import type { ConnectionStatus } from '@capacitor/network';
import { listenToWindow } from './bridge/listener';
import { pluginAdapter } from './bridge/plugin-adapter';

export type NetworkStatus = Pick<ConnectionStatus, 'connected'>;

const readBrowserStatus = (): ConnectionStatus => ({
  connected: navigator.onLine,
  connectionType: 'unknown',
});

export const network = pluginAdapter('Network', {
  getStatus: async () => readBrowserStatus(),
  // The window's `online` and `offline` events carry no status, so it is read afresh when one
  // fires.
  addListener: (_event, listener) =>
    listenToWindow(['online', 'offline'], () => listener(readBrowserStatus())),
});

/** A device that can't tell counts as online. */
export const isOnline = (): Promise<boolean> =>
  network.getStatus().then(
    ({ connected }) => connected,
    () => true,
  );
