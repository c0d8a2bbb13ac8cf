import { inject, Injectable } from '@angular/core';
import { type ActivatedRouteSnapshot, type CanActivate, Router } from '@angular/router';
import { menuRoute } from '../core/ordering/menu-route';
import { RootStore } from '../state/root-state';

/** For links to a product of any restaurant: the chosen one shows it, and without one the guest chooses first. */
@Injectable({ providedIn: 'root' })
export class ProductDeepLinkGuard implements CanActivate {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate({ params: { category, product } }: ActivatedRouteSnapshot) {
    const { selectedLocation } = this.store.getValue().appState;
    return (
      !selectedLocation?.slug || this.router.createUrlTree(menuRoute(selectedLocation, category, product))
    );
  }
}
