import { inject, Injectable } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { appInfo } from '../../native/identity/app-info';
import { remoteConfig } from '../../native/remote-config';

/** Tells guests whose installed version may no longer run. */
@Injectable({ providedIn: 'root' })
export class ForcedUpdate {
  private readonly deviceService = inject(DeviceService);

  /** Never fails: when the lowest version can't be known, the app starts as usual. */
  async initRemoteConfig(): Promise<void> {
    const { isMobileApp, requireForcedUpdate, firebaseUpdateKey } = environment;
    if (!isMobileApp || !requireForcedUpdate || !firebaseUpdateKey) return;
    try {
      await remoteConfig.initialize({ minimumFetchInterval: 3600 });
      await remoteConfig.fetchAndActivate();
      const { value: lowest } = await remoteConfig.getString({ key: firebaseUpdateKey });
      const { version } = await appInfo.getInfo();
      if (!this.deviceService.compareVersions(version, '<', lowest)) return;
      this.deviceService.updateRequired = true;
      void this.deviceService.notifyForcedUpdate();
    } catch {
      // The remote configuration is out of reach; the next start checks again.
    }
  }
}
