import { Injectable, inject } from '@angular/core';
import { MobileAppSettings } from '../core/models/mobile-app-settings';
import { PunchhHelper } from '../native/identity/punchh-helper';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore } from '../state/root-state';

/** Keeps how the loyalty provider knows this phone, since requests to it name both values. */
@Injectable({ providedIn: 'root' })
export class LoyaltyDevice {
  private readonly store = inject(RootStore);
  private readonly appStateActions = inject(AppStateActions);

  keepHeaders(): void {
    void this.keep('getDeviceId', 'punchhDeviceId');
    void this.keep('getUserAgent', 'punchhUserAgent');
  }

  private async keep(
    call: 'getDeviceId' | 'getUserAgent',
    field: 'punchhDeviceId' | 'punchhUserAgent',
  ): Promise<void> {
    try {
      const answer = await PunchhHelper[call]();
      if (!answer?.value) return console.log(`initializePunchhHeaders.${call}: no value returned!`, answer);
      // Read now: the other value may have arrived in the meantime.
      const { mobileAppSettings } = this.store.getValue().appState;
      const settings = new MobileAppSettings({ ...mobileAppSettings, [field]: answer.value });
      this.appStateActions.setMobileAppSettings(settings);
    } catch (failure) {
      console.log(`initializePunchhHeaders.${call} ERROR`, failure);
    }
  }
}
