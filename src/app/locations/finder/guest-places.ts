import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { startWith, switchMap } from 'rxjs';
import { DashboardService } from '../../accounts/dashboard.service';
import { ZenmurLocationService } from '../../core/clients/location-client';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { PageVisit } from '../../widgets/page/page-visit';
import { distanceBetweenLocations } from '../order-start/distance';
import { storesOfOrders } from './stores-of-orders';

/** What a finder lists for a signed-in guest: favourite and recent restaurants, and saved addresses. */
@Injectable()
export class GuestPlaces {
  private readonly visit = inject(PageVisit);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly dashboardService = inject(DashboardService);

  private readonly favoriteLocations = toSignal(this.selectors.favoriteLocations);
  private readonly savedAddresses = toSignal(this.selectors.addresses);

  /** The restaurants of the guest's latest orders. */
  readonly recents = signal<Restaurant[]>([]);
  readonly favLocations = computed(() => this.favoriteLocations()?.toSorted(distanceBetweenLocations));
  readonly addresses = computed(() => this.dashboardService.filterDuplicateAddresses(this.savedAddresses()));
  /** The saved address that the guest has marked. */
  readonly addressToDeliverTo = signal<SavedDeliveryAddress | undefined>(undefined);

  /** Keeps `recents` in step with the guest's orders until the visit ends. */
  beginVisit(): void {
    const lookUp = (id: number | string) => this.locationService.location(id);
    const stores = this.selectors.recent.pipe(
      switchMap((orders) => storesOfOrders(orders ?? [], lookUp).pipe(startWith([]))),
    );
    this.visit.follow(stores, (found) => this.recents.set(found));
  }

  /** A list that fails to load stays as it is; the next visit asks again. */
  load(): void {
    void Promise.allSettled([
      this.actions.getUserFavoriteLocations(),
      this.actions.getUserAddresses(),
      this.actions.getRecentOrders(),
    ]);
  }

  setHeartForFavorite(store?: Restaurant | null): boolean {
    return this.dashboardService.setHeartForFavoriteLocation(store, this.favLocations());
  }

  setSelectedSavedAddress(address?: SavedDeliveryAddress): void {
    this.addressToDeliverTo.set(address);
  }
}
