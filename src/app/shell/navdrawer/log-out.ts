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

  /** True during the sign-out, which takes some seconds when the backend doesn't answer. */
  readonly isUnderWay = signal(false);

  async handleOnLogout(): Promise<void> {
    if (!(await this.alerts.confirmSignOut())) return;

    this.isUnderWay.set(true);
    // Even when this fails, as it does offline, the guest is signed out on this device.
    await this.appStateActions.userLoggedOut().catch(() => {});
    this.isUnderWay.set(false);
    const { redirect } = this.store.getValue().appState;
    // The bag is cleared even when the navigation fails.
    await this.router.navigateByUrl(pageAfterSignOut(redirect)).catch(() => false);
    this.appStateActions.clearBasket();
  }
}
