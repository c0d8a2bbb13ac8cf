import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { menuRoute } from '../core/ordering/menu-route';
import { RootStore } from '../state/root-state';

/** Gives the function that leads to the chosen restaurant's menu or, without one, to where a restaurant is chosen. */
export function injectStartOrder(): () => void {
  const router = inject(Router);
  const store = inject(RootStore);
  return () => {
    const restaurant = store.getValue().appState.selectedLocation;
    void router.navigate(restaurant ? menuRoute(restaurant) : ['/order']);
  };
}
