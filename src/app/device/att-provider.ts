// The platform's interface: nothing in this app uses what follows.

import { Injectable } from '@angular/core';
import { advertisingId } from '../native/identity/advertising-id';

/** Logs when the phone's owner has not allowed ad tracking. */
@Injectable({ providedIn: 'root' })
export class AttProvider {
  async requestTrackingPermission(): Promise<void> {
    try {
      const { isAdTrackingLimited } = await advertisingId.getAdvertisingInfo();
      if (isAdTrackingLimited) console.error('Ads tracking not allowed by user.');
    } catch (failure) {
      console.error(failure);
    }
  }
}
