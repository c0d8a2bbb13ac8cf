import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { BehaviorSubject } from 'rxjs';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { DeviceService } from '../device/device.service';
import { navigationApp } from '../native/navigation-app';

/** Directions to a restaurant, and whether the drawer with one restaurant is open. */
@Injectable({ providedIn: 'root' })
export class LocationService {
  private readonly device = inject(DeviceService);
  private readonly platform = inject(Platform);

  /** The phone's navigation apps find the way by address, a browser by the restaurant's position. */
  directionsClick({ streetaddress, city, state, name, directionsURL }: Restaurant): void {
    if (environment.isMobileApp && this.platform.is('hybrid')) {
      void navigationApp.navigate({
        destination: `${streetaddress} ${city}, ${state}`,
        destinationName: name,
      });
    } else {
      this.device.launchBrowser(directionsURL);
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly locationDrawerIsOpenSource = new BehaviorSubject(false);

  readonly locationDrawerIsOpen = this.locationDrawerIsOpenSource.asObservable();

  setGlobalDrawerState(isOpen: boolean): void {
    this.locationDrawerIsOpenSource.next(isOpen);
  }
}
