/*
 * Checks and requests the location permission, and leads a guest who denied it to the phone's
 * settings. That detour has three steps: a question in the app, opening the settings, and waiting
 * for the app to resume before the permission is read again.
 */
import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { firstValueFrom } from 'rxjs';
import { geolocation } from '../native/geolocation';
import { nativeSettings } from '../native/native-settings';
import { ask } from '../state/app/ask';
import { RootStore } from '../state/root-state';

/** What the phone lets the app do, and the way to its settings for a guest who once denied it. */
@Injectable({ providedIn: 'root' })
export class SystemPermissions {
  private readonly platform = inject(Platform);
  private readonly store = inject(RootStore);

  async requestLocation(askSettings: boolean, noPrompt: boolean): Promise<boolean> {
    const state = (await geolocation.checkPermissions()).location.toLowerCase();
    if (state.startsWith('prompt')) {
      // With `noPrompt` an undecided permission counts as no, and the guest isn't disturbed.
      return !noPrompt && (await geolocation.requestPermissions()).location === 'granted';
    }
    // States other than the prompting ones and "denied" count as allowed.
    if (state !== 'denied') return true;
    if (!askSettings || !(await this.askToGoToSettings('location'))) return false;
    // The second handler answers for a `resume` stream that ends without a value, on which
    // `firstValueFrom` rejects.
    return this.waitForResume().then(
      async () => (await geolocation.checkPermissions()).location === 'granted',
      () => false,
    );
  }

  async askToGoToSettings(kind: 'location' | 'notification'): Promise<boolean> {
    const answer = await ask(this.store, {
      title: 'Open In Settings?',
      description: [
        `It looks like you've denied ${kind} services already. ` +
          `Would you like to open system settings to enable ${kind} services?`,
      ],
      button: 'Yes',
      closeButton: 'No',
      hasCloseButton: true,
    });
    // True means that the settings were opened, not that the permission was given.
    return answer === 'primary' && this.openAppSettings();
  }

  async openAppSettings(): Promise<boolean> {
    try {
      if (this.platform.is('ios')) return (await nativeSettings.openIOS({ option: 'app' })).status;
      if (this.platform.is('android')) {
        return (await nativeSettings.openAndroid({ option: 'application_details' })).status;
      }
    } catch {
      // The guest stays in the app.
    }
    // Reached on other platforms, such as a browser, and after a failed opening.
    return false;
  }

  /**
   * Waits for the next return only, so it has to be called before the guest comes back.
   */
  waitForResume(): Promise<void> {
    return firstValueFrom(this.platform.resume);
  }
}
