/*
 * Holds the order, restaurant and menu for the confirmation page in one signal. A load fills it
 * from the app's state first and then from two independent backend reads, each of which merges in
 * its own part when it arrives.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { sameId } from '../../core/models/ids';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { RootStore } from '../../state/root-state';

interface Shown {
  order?: Order;
  location?: Restaurant;
}

/** The order on the confirmation page, with its restaurant and menu. Only the latest load counts. */
@Injectable()
export class ConfirmedOrder {
  private readonly store = inject(RootStore);
  private readonly ordering = inject(OloOrderingService);
  private readonly locations = inject(ZenmurLocationService);

  private readonly shown = signal<Shown>({});
  private latestLoad?: object;

  readonly order = computed(() => this.shown().order);
  readonly location = computed(() => this.shown().location);
  /**
   * Taken from the restaurant on show, so the two can't belong to different places.
   */
  readonly menu = computed(() => this.location()?.menu);

  /** Shows what the app knows at once, then what the backend says. What can't be read stays as it is known. */
  load(known: Order): void {
    // A fresh object marks this load. Answers of an older load no longer match it and are dropped,
    // even if they arrive last.
    const load = (this.latestLoad = {});
    const show = (part: Shown) => {
      if (this.latestLoad === load) this.shown.update((shown) => ({ ...shown, ...part }));
    };
    // The location is set even when it is undefined, so the restaurant of a previous order doesn't
    // linger beside this one.
    show({ order: known, location: this.findKnownStore(known) });
    this.readOrder(known, show).catch(() => {});
    this.readStore(known, show).catch(() => {});
  }

  clear(): void {
    // Without this, an answer still on its way would bring the cleared order back.
    this.latestLoad = undefined;
    this.shown.set({});
  }

  private async readOrder(known: Order, show: (part: Shown) => void) {
    const { authentication } = this.store.getValue().appState;
    const order = await this.ordering.order(known, authentication);
    // An answer without an id is ignored, and the known order stays.
    if (order?.id) show({ order });
  }

  private async readStore({ vendorid }: Order, show: (part: Shown) => void) {
    const location = vendorid ? await this.locations.location(vendorid) : undefined;
    if (location) show({ location });
  }

  private findKnownStore({ vendorid }: Order): Restaurant | undefined {
    const { lastSessionOrder, selectedLocation } = this.store.getValue().appState;
    // The restaurant of the submitted bag goes first. With vendorid 5, a bag from 5 and a selected
    // location 7, the bag's is taken; if neither matches, the location stays empty until the read
    // answers.
    const stores = [lastSessionOrder?.basket?.restaurant, selectedLocation];
    return stores.find((store) => sameId(store?.id, vendorid)) ?? undefined;
  }
}
