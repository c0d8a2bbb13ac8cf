import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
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

/** Why a browser doesn't tell the position. Undefined when its user refused, which needs no explaining. */
export function positionErrorText({ code }: Partial<GeolocationPositionError>): string | undefined {
  if (code === 1) return undefined;
  if (code === 2) return 'Error.location_info_unavailable';
  return code === 3 ? 'Error.location_request_timed_out' : 'Error.unknown_error';
}
