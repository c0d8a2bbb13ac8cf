import { inject, Injectable } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import { RootStore } from '../state/root-state';

/** For pages about the order that was just placed. */
@Injectable({ providedIn: 'root' })
export class LastSessionOrderGuard implements CanActivate {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate() {
    const { lastSessionOrder } = this.store.getValue().appState;
    // What a guest who has logged out leaves behind has none.
    return !!lastSessionOrder?.orderResponse || this.router.parseUrl('/order/recents');
  }
}
