import { Injectable } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { network } from '../../native/network';
import { AppStateActions } from './app-state-actions';

/** Nobody is signed out for want of a connection: without one, every session looks as if it were over. */
@Injectable({ providedIn: 'root' })
export class CustomAppStateActions extends AppStateActions {
  override async clearAuthentication(skipLogout?: boolean): Promise<void> {
    if (environment.ignoreLogoutReqWhenNoInternet) {
      const { connected } = await network.getStatus().catch(() => ({ connected: true }));
      if (!connected) return;
    }
    await super.clearAuthentication(skipLogout);
  }
}
