import { pluginAdapter } from './bridge/plugin-adapter';

interface NavigationApp {
  /** Starts a route to an address in the app that the guest picks. */
  navigate(route: { destination: string; destinationName: string | null }): Promise<void>;
}

export const navigationApp = pluginAdapter<NavigationApp>('NavigationApp', {
  navigate: async ({ destination }) => {
    const route = `https://www.google.com/maps/dir/?api=1&destination=${encodeURIComponent(destination)}`;
    window.open(route, '_blank', 'noopener, noreferrer');
  },
});
