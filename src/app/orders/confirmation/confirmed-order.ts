import { Injectable, computed, inject, signal } from '@angular/core';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { sameId } from '../../core/models/ids';
import type { Menu } from '../../core/models/menu/menu';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { atMost } from '../../core/time/at-most';
import { RootStore } from '../../state/root-state';

/** How long a guest who has just paid looks at an empty page before it shows what is known already. */
const patienceMs = 1500;

interface Shown {
  order?: Order;
  location?: Restaurant;
  menu?: Menu;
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
  readonly menu = computed(() => this.shown().menu);

  /**
   * Reads the order again. While the backend is slow, or when it fails, `known` shows in its place. Settles once an order
   * shows; with nothing when another load or `clear` came first.
   */
  async load(known: Order): Promise<Order | undefined> {
    const load = (this.latestLoad = {});
    const show = (part: Shown) => {
      if (this.latestLoad === load) this.shown.update((shown) => ({ ...shown, ...part }));
    };
    let order = known;
    const read = this.ordering.order(known, this.state.authentication).then((fresh) => {
      if (!fresh?.id) return;
      order = fresh;
      show({ order });
    });
    // The order was accepted, whatever becomes of this read.
    await atMost(patienceMs, read).catch(() => {});
    if (this.latestLoad !== load) return undefined;

    show({ order, location: order.restaurant ?? this.findKnownStore(order) });
    // Without them the page leaves out the parts that need them.
    this.readStore(order, show).catch(() => {});
    return order;
  }

  /** Shows what the guest has just done to the order, ahead of the next load. */
  update(order: Order): void {
    this.shown.update((shown) => ({ ...shown, order }));
  }

  clear(): void {
    this.latestLoad = undefined;
    this.shown.set({});
  }

  private async readStore({ vendorid }: Order, show: (part: Shown) => void) {
    const location = vendorid ? await this.locations.location(vendorid) : undefined;
    if (!location) return;
    show({ location });
    show({ menu: await this.ordering.menu(location) });
  }

  private findKnownStore({ vendorid }: Order): Restaurant | undefined {
    const { lastSessionOrder, selectedLocation } = this.state;
    const stores = [lastSessionOrder?.basket?.restaurant, selectedLocation];
    return stores.find((store) => sameId(store?.id, vendorid)) ?? undefined;
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
