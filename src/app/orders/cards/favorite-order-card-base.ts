import { Directive, inject, input } from '@angular/core';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { FavoriteOrder } from '../../core/models/order/favorite-order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { SingleRequest } from '../../widgets/busy/single-request';
import { OrderService } from '../order.service';

/** One favourite order on the dashboard. */
@Directive()
export abstract class FavoriteOrderCardBase {
  readonly favoriteOrder = input.required<FavoriteOrder>();
  /** The restaurant that the card shows. */
  readonly storeInfo = input<Restaurant | null>();

  private readonly orderService = inject(OrderService);

  protected readonly reorder = new SingleRequest();

  async checkIfBasket(): Promise<void> {
    await this.reorder.run(() => this.orderService.orderAgain(this.favoriteOrder()));
  }

  deleteFavoriteOrder(): void {
    // The service has shown the refusal, and the card stays.
    this.orderService.deleteFavoriteOrder(this.favoriteOrder()).catch(() => {});
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly saved = input(false);
  readonly isFavoriteTab = input(false);

  /** Replaces an open bag without asking. */
  async createBasketFromOrder(): Promise<void> {
    await this.orderService
      .createBasketFromOrder(this.favoriteOrder())
      .catch((failure) => this.processCreateBasketError(failure));
  }

  /** Says why the order can't be repeated, and offers to do without what is missing. */
  processCreateBasketError(failure: unknown): Promise<boolean> {
    return this.orderService.processCreateBasketError(failure, this.favoriteOrder());
  }

  hiddenProduct(line: BasketProduct): boolean {
    return this.orderService.hiddenProduct(line, this.storeInfo());
  }
}
