// The platform's interface: nothing in this app uses what follows.

import { inject, Injectable } from '@angular/core';
import { AppStateActions } from './app-state-actions';
import type { WantedTime } from './order-inputs';

/** A thin facade over `AppStateActions.setTimeWanted`. */
@Injectable({ providedIn: 'root' })
export class BasketService {
  private readonly appStateActions = inject(AppStateActions);

  timeWanted(time: WantedTime | null | undefined) {
    return this.appStateActions.setTimeWanted(time);
  }
}
