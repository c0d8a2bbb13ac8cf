import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { peekEarlyPosition, takeEarlyPosition } from '../../device/early-position';
import { geolocation } from '../../native/geolocation';

/** Where the guest is, as far as browser or phone may tell. */
@Injectable({ providedIn: 'root' })
export class DevicePosition {
  private readonly device = inject(DeviceService);
  private readonly isPhone = environment.isMobileApp && inject(Platform).is('hybrid');

  /** Whether a page may ask for the position on opening. A browser prompts by itself; a phone needs earlier permission. */
  async isSupported(): Promise<boolean> {
    if (this.isPhone) return this.device.requestLocationPermission(false, true).catch(() => false);
    return !environment.isMobileApp && 'geolocation' in navigator;
  }

  /** False while the browser still has to ask its user. */
  async isAllowed(): Promise<boolean> {
    if (this.isPhone || peekEarlyPosition()) return true;
    return geolocation.checkPermissions().then(
      ({ location }) => location === 'granted',
      () => false,
    );
  }

  /** Undefined when the guest denies the phone app the permission. */
  async find(): Promise<GeolocationPosition | undefined> {
    if (!this.isPhone) {
      const options = { timeout: 10_000, enableHighAccuracy: true, maximumAge: 3600 };
      return takeEarlyPosition() ?? geolocation.getCurrentPosition(options);
    }
    const isGranted = await this.device.requestLocationPermission(true).catch(tellDevelopers);
    return isGranted ? geolocation.getCurrentPosition() : undefined;
  }
}

/** Texts on why a browser doesn't tell the position, by the code of its error. */
const reasons: Record<number, string> = {
  1: 'Error.to_find_nearest_location',
  2: 'Error.location_info_unavailable',
  3: 'Error.location_request_timed_out',
};

export const positionErrorText = (code: number) => reasons[code] ?? 'Error.unknown_error';

/** Shows developers the failure in an alert, since a phone has no console at hand. */
function tellDevelopers(failure: unknown): false {
  if (!environment.production) {
    alert(`Error: ${JSON.stringify(failure)} THIS MESSAGE WILL NOT BE SHOWN IN PRODUCTION`);
  }
  return false;
}
