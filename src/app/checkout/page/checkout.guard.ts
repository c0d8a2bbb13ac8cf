import { Injectable, inject } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import { customFieldsComplete } from '../../core/ordering/curbside-fields';
import { RootStore } from '../../state/root-state';

/** A curbside order comes to the checkout only with its curbside questions answered. */
@Injectable({ providedIn: 'root' })
export class CheckoutGuard implements CanActivate {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate() {
    const { basket } = this.store.getValue().appState;
    return !basket?.isCurbside() || customFieldsComplete(basket) || this.router.parseUrl('/order/my-bag');
  }
}
