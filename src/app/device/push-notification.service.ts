import { Injectable, inject } from '@angular/core';
import { PermissionState } from '../core/models/enums';
import { pushNotifications } from '../native/push-notifications';
import { DeviceService } from './device.service';

@Injectable({ providedIn: 'root' })
export class PushNotificationService {
  private readonly deviceService = inject(DeviceService);

  /** Asks for notifications; after an earlier refusal, with `askSettings`, by way of the system settings. */
  async requestPushPermissions(askSettings = false): Promise<PermissionState | undefined> {
    const state = toPermissionState(await pushNotifications.checkPermissions());
    if (state === PermissionState.denied) {
      if (!askSettings || !(await this.deviceService.askToGoToSettings('notification'))) return state;
      await this.deviceService.waitForResume();
      return this.getPushPermissionStatus();
    }
    return state?.startsWith('prompt')
      ? toPermissionState(await pushNotifications.requestPermissions())
      : state;
  }

  async getPushPermissionStatus(): Promise<PermissionState | undefined> {
    const state = toPermissionState(await pushNotifications.checkPermissions());
    console.log('getPushPermissionStatus: ', state);
    return state;
  }
}

/** Undefined for a state that the app doesn't know. */
const toPermissionState = ({ receive }: { receive: string }): PermissionState | undefined =>
  PermissionState[receive as keyof typeof PermissionState];
