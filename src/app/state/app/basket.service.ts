import { inject, Injectable } from '@angular/core';
import { AppStateActions } from './app-state-actions';

/** What the checkout changes of the bag. */
@Injectable({ providedIn: 'root' })
export class BasketService {
  private readonly appStateActions = inject(AppStateActions);

  timeWanted(time: Parameters<AppStateActions['setTimeWanted']>[0]) {
    return this.appStateActions.setTimeWanted(time);
  }
}
