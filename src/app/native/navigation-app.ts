import type { LaunchNavigator } from 'uk.co.workingedge.phonegap.plugin.launchnavigator';
import { reportMissingPlugin } from './bridge/native-plugin';
import { nativeCalls } from './bridge/plugin-adapter';

interface Route {
  /** A street address. */
  destination: string;
  destinationName: string | null;
}

export const navigationApp = {
  /** Starts a route in the navigation app that the guest picks; without the plugin, on a web map. */
  async navigate(route: Route): Promise<void> {
    const plugin = Reflect.get(globalThis, 'launchnavigator') as unknown as LaunchNavigator | undefined;
    if (!plugin) return openWebMap(route);
    // Without an `app` option, the plugin lets the guest choose.
    plugin.navigate(route.destination, {
      destinationName: route.destinationName ?? undefined,
      errorCallback: (error) => {
        if (error !== 'cancelled') console.error('The navigation app did not open: ', error);
      },
    });
  },
};

function openWebMap(route: Route): void {
  reportMissingPlugin('LaunchNavigator');
  nativeCalls.push({ plugin: 'LaunchNavigator', call: 'navigate', options: route });
  const address = `https://www.google.com/maps/dir/?api=1&destination=${encodeURIComponent(route.destination)}`;
  window.open(address, '_blank', 'noopener, noreferrer');
}
