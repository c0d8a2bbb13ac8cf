import { Injectable, inject } from '@angular/core';
import { loggable } from '../core/http/without-tokens';
import { AppStateActions } from './app-state-actions';
import { atMost } from '../core/at-most';

/** Brings the kept guest, restaurant and basket up to date before the first view. */
@Injectable({ providedIn: 'root' })
export class StoreConfigLoader {
  private readonly actions = inject(AppStateActions);

  /** Never fails, and never keeps the guest waiting for long: what comes later arrives through the store. */
  async load(): Promise<void> {
    this.actions.getGlobalMenu().catch(() => {});
    await atMost(4000, this.refresh());
  }

  /** Stops at the first failure: without a connection, reading the basket would empty it. */
  private async refresh(): Promise<void> {
    try {
      await this.actions.refreshAuthentication();
      await this.actions.refreshLocation();
      await this.actions.refreshBasket();
    } catch (failure) {
      console.error('error configing store... ', loggable(failure));
    }
  }
}
