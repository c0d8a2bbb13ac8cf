import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AppStateActions } from '../../state/app/app-state-actions';
import { Alerts } from '../alerts/alerts';

/** What every "Log Out" button does. The device is then ready for somebody else's order. */
@Injectable({ providedIn: 'root' })
export class LogOut {
  private readonly actions = inject(AppStateActions);
  private readonly navigation = inject(NavController);
  private readonly alerts = inject(Alerts);

  /** Settles once the backend knows, or after a few seconds; the guest doesn't wait for that. */
  async handleOnLogout(): Promise<void> {
    if (!(await this.alerts.confirmSignOut())) return;

    this.actions.forgetOrders();
    // Without a connection the backend doesn't hear of it, but this device has forgotten the guest.
    const signedOut = this.actions.userLoggedOut().catch(() => {});
    // No step back leads into the guest's last pages.
    await this.navigation.navigateRoot('/order', { replaceUrl: true }).catch(() => false);
    // The navigation has kept the page that it left.
    this.actions.setRedirect(null);
    await signedOut;
  }
}
