import { Injectable, inject } from '@angular/core';
import { RootStore } from '../root-state';

/** What the finder's page and its map ask of each other. */
@Injectable({ providedIn: 'root' })
export class LocationStateActions {
  private readonly store = inject(RootStore);

  /** Lets the next focus of the map fly there. */
  requestFlyToLocation(isWanted: boolean) {
    return this.store.dispatch('REQUEST_FLY_TO_LOCATION', isWanted);
  }

  async scrollLocationToView(storeId: number | string) {
    this.store.dispatch('SCROLL_LOCATION_TO_VIEW', storeId);
  }
}
