import { Injectable } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { isOnline } from '../../native/network';
import { AppStateActions } from './app-state-actions';

/** Skips the app's own sign-out while the device is offline, where every session looks expired. */
@Injectable({ providedIn: 'root' })
export class CustomAppStateActions extends AppStateActions {
  override async clearAuthentication(skipLogout?: boolean): Promise<void> {
    if (environment.ignoreLogoutReqWhenNoInternet && !(await isOnline())) return;
    await super.clearAuthentication(skipLogout);
  }
}
