import { type ListenerHandle, onWindow } from './bridge/listener';
import { pluginAdapter } from './bridge/plugin-adapter';

export interface NetworkStatus {
  connected: boolean;
}

interface Network {
  getStatus(): Promise<NetworkStatus>;
  addListener(
    event: 'networkStatusChange',
    listener: (status: NetworkStatus) => void,
  ): Promise<ListenerHandle>;
}

const browserStatus = (): NetworkStatus => ({ connected: navigator.onLine });

export const network = pluginAdapter<Network>('Network', {
  getStatus: async () => browserStatus(),
  addListener: (_event, listener) => onWindow(['online', 'offline'], () => listener(browserStatus())),
});
