import { Directive, computed, inject, input, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { displaySuboptions } from '../../basket/basket-card/line-texts';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { Menu } from '../../core/models/menu/menu';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { SingleRequest } from '../../widgets/busy/single-request';
import { OrderService } from '../order.service';

/** One placed order on the dashboard, and what the guest can do with it. */
@Directive()
export abstract class RecentOrderCardBase {
  readonly order = input.required<Order>();
  /** The restaurant that the card shows. */
  readonly selectedLocation = input<Restaurant | null>();
  readonly cancelled = output();

  private readonly orderService = inject(OrderService);
  private readonly request = new SingleRequest();

  readonly authentication = toSignal(inject(AppStateSelectors).authentication);
  readonly isFavorite = computed(() => this.orderService.isFavorite(this.order()));
  readonly recentBusy = this.request.isPending;
  readonly expandDetails = signal(false);

  async createBasketFromOrder(order: Order): Promise<void> {
    await this.request.run(() => this.orderService.orderAgain(order));
  }

  async handleFavorite(order: Order): Promise<void> {
    await this.request.run(() => this.orderService.toggleFavorite(order));
  }

  async cancelOrder(order: Order): Promise<void> {
    // The service has shown the refusal.
    const isCancelled = await this.request.run(() => this.orderService.cancelOrder(order).catch(() => false));
    if (isCancelled) this.cancelled.emit();
  }

  async modifyOrder(order: Order): Promise<void> {
    // The service has shown the refusal.
    await this.request.run(() => this.orderService.modifyOrder(order).catch(() => false));
  }

  canDisplayArrivalNotificationButton(order: Order, restaurant: Restaurant | null | undefined): boolean {
    return this.orderService.canDisplayArrivalNotificationButton(order, restaurant);
  }

  hiddenProduct(line: BasketProduct): boolean {
    return this.orderService.hiddenProduct(line, this.selectedLocation());
  }

  /** The options of a line in one text; empty for a hidden product. */
  describeOptions(line: BasketProduct): string {
    return this.hiddenProduct(line) ? '' : displaySuboptions(line.displayChoices);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly selectedMenu = input<Menu | null>();
  readonly isFavoriteTab = input(false);

  private readonly favorite = computed(() => this.orderService.favoriteOf(this.order()));

  readonly favoriteName = computed(() => this.favorite()?.name ?? '');

  /** Says why the order can't be repeated, and offers to do without what is missing. */
  processCreateBasketError(failure: unknown): Promise<boolean> {
    return this.orderService.processCreateBasketError(failure, this.order());
  }
}
