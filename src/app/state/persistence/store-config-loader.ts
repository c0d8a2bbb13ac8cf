import { Injectable, inject } from '@angular/core';
import { loggable } from '../../core/http/without-tokens';
import { environment } from '../../core/settings/environment';
import { network } from '../../native/network';
import { AppStateActions } from '../app/app-state-actions';
import { RootStore } from '../root-state';

/** Brings the kept guest, restaurant and basket up to date while the first view shows already. */
@Injectable({ providedIn: 'root' })
export class StoreConfigLoader {
  private readonly actions = inject(AppStateActions);
  private readonly store = inject(RootStore);

  /** Settles when everything has been read or has failed. */
  refreshed = Promise.resolve();

  /** Never fails. */
  load(): Promise<void> {
    this.actions.getGlobalMenu().catch(() => {});
    return (this.refreshed = this.refresh());
  }

  /** For pages that need the member's loyalty profile, which is not kept over a reload. Fails when it can't be read. */
  async readProfile(): Promise<void> {
    await this.refreshed;
    if (this.lacksProfile()) await this.actions.refreshAuthentication();
    if (this.lacksProfile()) throw new Error('The profile could not be read.');
  }

  /** What can't be read is tried again when the connection returns. */
  private async refresh(): Promise<void> {
    // The order doesn't wait for the member's profile. This never fails.
    const session = this.actions.refreshAuthentication();
    try {
      await this.actions.refreshLocation();
      await this.chooseKioskRestaurant();
      await this.actions.refreshBasket();
      const { basket } = this.store.getValue().appState;
      if (basket && !basket.products) throw new Error('The basket could not be read.');
      await session;
      if (this.lacksProfile()) throw new Error('The profile could not be read.');
    } catch (failure) {
      console.error('error configing store... ', loggable(failure));
      // Without the network plugin, the next start tries again.
      this.refreshOnceConnected().catch(() => {});
    }
    await session;
  }

  private lacksProfile(): boolean {
    const { authentication, punchhUser } = this.store.getValue().appState;
    return environment.loyaltyProvider === 'PUNCHH' && !!authentication && !punchhUser;
  }

  private async chooseKioskRestaurant(): Promise<void> {
    const id = environment.isKiosk && environment.kioskLocationId;
    if (id && !this.store.getValue().appState.selectedLocation) await this.actions.getLocation(id);
  }

  private async refreshOnceConnected(): Promise<void> {
    const listening = network.addListener('networkStatusChange', ({ connected }) => {
      if (!connected) return;
      // A listener that can't be removed only causes extra refreshes.
      listening.then((listener) => listener.remove()).catch(() => {});
      void this.load();
    });
    await listening;
  }
}
