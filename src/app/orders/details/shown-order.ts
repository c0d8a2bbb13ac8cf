import { Injectable, computed, inject, signal } from '@angular/core';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { OloOrderingService } from '../../core/clients/ordering-client';
import type { Menu } from '../../core/models/menu/menu';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';

/** The order that a details screen shows, with its restaurant and that restaurant's menu. */
@Injectable()
export class ShownOrder {
  private readonly ordering = inject(OloOrderingService);
  private readonly locations = inject(ZenmurLocationService);
  private lastRead = 0;

  readonly order = signal<Order | undefined>(undefined);
  readonly restaurant = signal<Restaurant | undefined>(undefined);
  readonly menu = signal<Menu | undefined>(undefined);
  /** Until the first read has ended, however it did. */
  readonly isLoading = signal(true);
  /** No order shows, since it couldn't be read. */
  readonly isMissing = computed(() => !this.order() && this.hasReadFailed());
  private readonly hasReadFailed = signal(false);

  /** Fails when the order can't be read. Of two reads under way, the later one counts. */
  async read(id: string | number): Promise<void> {
    const read = ++this.lastRead;
    const order = await this.ordering.order(id).catch((failure) => {
      this.hasReadFailed.set(true);
      throw failure;
    });
    if (read !== this.lastRead) return;
    this.order.set(order);
    await this.readRestaurant(order.vendorid);
  }

  /** Never fails: what needs the restaurant or its menu stays empty. */
  async readRestaurant(id: string | number | null | undefined): Promise<void> {
    const found = id == null ? undefined : await this.locations.location(id).catch(() => undefined);
    if (found && !Array.isArray(found)) {
      this.restaurant.set(found);
      this.menu.set(await this.ordering.menu(found).catch(() => this.menu()));
    }
    this.isLoading.set(false);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly driver = computed(() => this.order()?.deliveries?.[0]);
}
