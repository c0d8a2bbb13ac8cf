import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';

/** Back to the guest's last page, unless that shows the bag, which goes with the sign-out. */
function pageAfterSignOut(lastPage: string | null | undefined): string {
  if (!lastPage || /^\/order\/(my-bag|checkout)/.test(lastPage)) return '/order';
  return lastPage === '/home' ? '/home/guest' : lastPage;
}

/** Signs the guest out, once the guest has confirmed it. */
@Injectable({ providedIn: 'root' })
export class LogOut {
  private readonly store = inject(RootStore);
  private readonly appStateActions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly alerts = inject(Alerts);

  /** A backend that doesn't answer is waited for some seconds. */
  readonly isUnderWay = signal(false);

  async handleOnLogout(): Promise<void> {
    if (!(await this.alerts.confirmSignOut())) return;

    this.isUnderWay.set(true);
    // By then this device has forgotten the guest, also when the rest could not be done for want of a connection.
    await this.appStateActions.userLoggedOut().catch(() => {});
    this.isUnderWay.set(false);
    const { redirect } = this.store.getValue().appState;
    // The bag is given up also when that page can't be loaded.
    await this.router.navigateByUrl(pageAfterSignOut(redirect)).catch(() => false);
    this.appStateActions.clearBasket();
  }
}
