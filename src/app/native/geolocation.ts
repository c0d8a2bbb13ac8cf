import { pluginAdapter } from './bridge/plugin-adapter';

/** "prompt", "prompt-with-rationale", "granted" or "denied". */
interface LocationPermission {
  location: string;
}

interface Geolocation {
  checkPermissions(): Promise<LocationPermission>;
  requestPermissions(): Promise<LocationPermission>;
  getCurrentPosition(options?: PositionOptions): Promise<GeolocationPosition>;
}

const currentPosition = (options?: PositionOptions) =>
  new Promise<GeolocationPosition>((found, failed) =>
    navigator.geolocation.getCurrentPosition(found, failed, options),
  );

const permission = async () => ({
  location: (await navigator.permissions.query({ name: 'geolocation' })).state,
});

export const geolocation = pluginAdapter<Geolocation>('Geolocation', {
  checkPermissions: permission,
  // A browser asks its user only when a position is wanted.
  requestPermissions: () => currentPosition().then(permission, permission),
  getCurrentPosition: currentPosition,
});
