import { Injectable, inject } from '@angular/core';
import { loggable } from '../../core/http/without-tokens';
import { environment } from '../../core/settings/environment';
import { atMost } from '../../core/time/at-most';
import { network } from '../../native/network';
import { AppStateActions } from '../app/app-state-actions';
import { RootStore } from '../root-state';

/** Brings the kept guest, restaurant and basket up to date before the first view. */
@Injectable({ providedIn: 'root' })
export class StoreConfigLoader {
  private readonly actions = inject(AppStateActions);
  private readonly store = inject(RootStore);

  /** Settles when everything has been read, which may be after the first view. */
  refreshed = Promise.resolve();
  /** The last attempt to resume the member's session brought no loyalty profile. */
  private isProfileMissed = false;

  /** Never fails, and never keeps the guest waiting for long: what comes later arrives through the store. */
  async load(): Promise<void> {
    this.actions.getGlobalMenu().catch(() => {});
    this.refreshed = this.refresh();
    await atMost(4000, this.refreshed);
  }

  /** Asks again for a loyalty profile that the start couldn't read: a member's pages turn away whoever has none. */
  retryProfile(): void {
    if (this.isProfileMissed && this.lacksProfile()) this.refreshed = this.resumeSession();
    this.isProfileMissed = false;
  }

  /** What can't be read is tried again when the connection returns. */
  private async refresh(): Promise<void> {
    try {
      await this.resumeSession();
      await this.actions.refreshLocation();
      await this.chooseKioskRestaurant();
      await this.actions.refreshBasket();
      const { basket } = this.store.getValue().appState;
      if (basket && !basket.products) throw new Error('The basket could not be read.');
      if (this.isProfileMissed) throw new Error('The profile could not be read.');
    } catch (failure) {
      console.error('error configing store... ', loggable(failure));
      // Without the network plugin, the next start tries again.
      this.refreshOnceConnected().catch(() => {});
    }
  }

  private async resumeSession(): Promise<void> {
    await this.actions.refreshAuthentication();
    this.isProfileMissed = this.lacksProfile();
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
    const listener = await network.addListener('networkStatusChange', ({ connected }) => {
      if (!connected) return;
      // A listener that can't be removed only causes extra refreshes.
      listener.remove().catch(() => {});
      void this.refresh();
    });
  }
}
