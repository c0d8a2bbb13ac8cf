import type { PermissionStatus, Position, PositionOptions } from '@capacitor/geolocation';
import { pluginAdapter } from './bridge/plugin-adapter';

/** The two kinds of position differ only in members that the app doesn't use: `toJSON` and the compass. */
type EitherPosition = GeolocationPosition & Position;

const readBrowserPosition = (options?: PositionOptions) =>
  new Promise<Position>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(
      (position) => resolve(position as EitherPosition),
      reject,
      options,
    ),
  );

async function readBrowserPermission(): Promise<PermissionStatus> {
  const { state } = await navigator.permissions.query({ name: 'geolocation' });
  return { location: state, coarseLocation: state };
}

const plugin = pluginAdapter('Geolocation', {
  checkPermissions: readBrowserPermission,
  // A browser prompts only when a position is requested.
  requestPermissions: () => readBrowserPosition().then(readBrowserPermission, readBrowserPermission),
  getCurrentPosition: readBrowserPosition,
});

/** The plugin's error codes as a browser's: 1 denied, 2 unavailable, 3 timed out. */
const browserErrorCodes: Record<string, number> = {
  'OS-PLUG-GLOC-0002': 2,
  'OS-PLUG-GLOC-0003': 1,
  'OS-PLUG-GLOC-0007': 2,
  'OS-PLUG-GLOC-0008': 1,
  'OS-PLUG-GLOC-0009': 1,
  'OS-PLUG-GLOC-0010': 3,
  'OS-PLUG-GLOC-0017': 2,
};

export const geolocation = {
  ...plugin,
  /** Fails with a browser's numeric `code`, on a phone too; 0 for any other failure of the plugin. */
  async getCurrentPosition(options?: PositionOptions): Promise<GeolocationPosition> {
    try {
      return (await plugin.getCurrentPosition(options)) as EitherPosition;
    } catch (failure) {
      const { code, message } = failure as { code?: unknown; message?: string };
      if (typeof code !== 'string') throw failure;
      throw Object.assign(new Error(message, { cause: failure }), { code: browserErrorCodes[code] ?? 0 });
    }
  },
};
