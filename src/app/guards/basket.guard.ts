import { inject, Injectable } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import { RootStore } from '../state/root-state';

/** For the bag: without one the guest goes back to the page they came from. */
@Injectable({ providedIn: 'root' })
export class BasketGuard implements CanActivate {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate() {
    const { basket, redirect } = this.store.getValue().appState;
    // A redirect to the bag itself would loop.
    const back = redirect && !redirect.includes('my-bag') ? redirect : '/order';
    return !!basket || this.router.parseUrl(back);
  }
}
