import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { geolocation } from '../../native/geolocation';

/** Where the guest is, as far as browser or phone may tell. */
@Injectable({ providedIn: 'root' })
export class DevicePosition {
  private readonly device = inject(DeviceService);
  private readonly isPhone = environment.isMobileApp && inject(Platform).is('hybrid');

  /** Whether a page may ask without being told to: a browser lets its user decide, a phone must have been allowed before. */
  async isSupported(): Promise<boolean> {
    if (this.isPhone) return this.device.requestLocationPermission(false, true).catch(() => false);
    return !environment.isMobileApp && 'geolocation' in navigator;
  }

  /** False while the browser still has to ask its user. */
  async isAllowed(): Promise<boolean> {
    if (this.isPhone) return true;
    return geolocation.checkPermissions().then(
      ({ location }) => location === 'granted',
      () => false,
    );
  }

  /** Undefined when the guest doesn't let the phone tell. */
  async find(): Promise<GeolocationPosition | undefined> {
    if (!this.isPhone) {
      return geolocation.getCurrentPosition({ timeout: 10_000, enableHighAccuracy: true, maximumAge: 3600 });
    }
    const isGranted = await this.device.requestLocationPermission(true).catch(() => false);
    return isGranted ? geolocation.getCurrentPosition() : undefined;
  }
}

/** The text for a browser's reason not to tell the position. */
export function positionErrorText({ code }: Pick<GeolocationPositionError, 'code'>): string {
  return (
    ['Error.to_find_nearest_location', 'Error.location_info_unavailable', 'Error.location_request_timed_out'][
      code - 1
    ] ?? 'Error.unknown_error'
  );
}
