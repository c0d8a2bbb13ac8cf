// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { RootStore } from '../root-state';

@Injectable({ providedIn: 'root' })
export class LocationStateSelectors {
  private readonly store = inject(RootStore);

  readonly requestFlyToLocation = this.store.select(
    ({ locationState }) => locationState.requestFlyToLocation,
  );
  readonly scrollLocationToView = this.store.select(
    ({ locationState }) => locationState.scrollLocationToView,
  );
}
