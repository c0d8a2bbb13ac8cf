/*
 * Answers with a UrlTree in either case, so the guarded page itself never opens. A restaurant
 * without a slug counts as none and leads to '/location', just like a missing one.
 */
import { inject, Injectable } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import { menuRoute } from '../core/ordering/menu-route';
import { RootStore } from '../state/root-state';

/** Redirects to the chosen restaurant's menu; without one the guest chooses first. */
@Injectable({ providedIn: 'root' })
export class MenuRedirectGuard implements CanActivate {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate() {
    const { selectedLocation } = this.store.getValue().appState;
    return this.router.createUrlTree(selectedLocation?.slug ? menuRoute(selectedLocation) : ['/location']);
  }
}
