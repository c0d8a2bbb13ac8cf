import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import { findProductCategoryById } from '../../core/models/menu/menu-search';
import type { Basket } from '../../core/models/basket/basket';
import type { DeliveryAddress } from '../../core/models/basket/basket-parts';
import { sameId } from '../../core/models/ids';
import { ProductRedirect } from '../../core/models/menu/menu-parts';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { closestPickupMode } from '../../core/ordering/order-contents';
import { getNow } from '../../core/time/store-time';
import { AppStateActions } from '../../state/app/app-state-actions';
import { ChangeNotice } from '../../state/notices/change-notice';
import { RootStore } from '../../state/root-state';
import { getEarliestReadyMoment, type ReadyTime, readyTime } from '../ready-time';
import { pickupModeHere } from './rules/handoff-mode';

export interface OrderWish {
  /** Where to deliver; without one the guest picks the order up. */
  address?: DeliveryAddress | null;
  /** The product that the menu opens first. */
  productSlug?: string | null;
  handoffMode?: string | null;
}

/** What several areas need for an order: beginning it at a restaurant, and saying when it is ready. */
@Injectable({ providedIn: 'root' })
export class GlobalService {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);

  /** The ready time as "Scheduled for pickup (today at 5:15PM.)", or split into its label and its time. */
  getWaitTimeLabel(store: unknown, order: Basket | Order, split: true): ReadyTime;
  getWaitTimeLabel(store: unknown, order: Basket | Order, split?: false): string;
  getWaitTimeLabel(_store: unknown, order: Basket | Order, split = false): ReadyTime | string {
    const [label, time] = readyTime(order, split);
    return split ? [label, time] : `${label} (${time}.)`;
  }

  /** `beginOrderAt` without a word to the guest, for a caller that tries several restaurants and sums up at the end. */
  async takeOrderTo(store: Restaurant, { address, handoffMode, productSlug }: OrderWish): Promise<void> {
    const { basket, selectedLocation } = this.state;
    this.actions.clearErrors();
    const mode = address ? store.getDeliveryMode() : null;
    if (basket && sameId(basket.vendorid, store.id)) {
      if (!sameId(selectedLocation?.id, store.id)) await this.actions.setLocation(store.id!);
      if (!address) await this.actions.startSteps.setDeliveryMode(pickupModeHere(store, basket, handoffMode));
      else if (store.candeliver) await this.actions.startSteps.makeDelivery(address);
      else await this.actions.startSteps.makeDispatch(address);
    } else if (basket && !basket.isEmpty()) {
      const pickupMode = closestPickupMode(store, basket.deliverymode);
      await this.actions.transferBasket(store, mode ?? pickupMode, address);
    } else {
      await this.actions.createBasket(store, null, mode, address);
    }
    // The backend may answer with success and no basket.
    if (!this.state.basket?.id) throw new Error(this.translate.instant('Error.order_not_started'));
    this.awaitProduct(productSlug);
  }

  /** Has the chosen restaurant's menu open a product as soon as it shows. */
  awaitProduct(slug?: string | null): void {
    const category = slug && findProductCategoryById('slug', slug, this.state.selectedMenu);
    if (!category) return;
    this.actions.setProductRedirect(
      new ProductRedirect({ category_slug: category.slug, product_slug: slug }),
    );
  }

  private get state() {
    return this.store.getValue().appState;
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly notice = inject(ChangeNotice);

  readonly getNow = getNow;
  readonly getEarliestReadyMoment = getEarliestReadyMoment;

  getDefaultCarouselConfig(dots = true, autoplay = true): SwiperOptions {
    return {
      pagination: dots,
      navigation: false,
      autoplay: autoplay && { delay: 10_000 },
      loop: false,
      breakpoints: {
        850: { slidesPerView: 2, navigation: { enabled: true } },
        1366: { slidesPerView: 3, navigation: { enabled: true } },
      },
    };
  }

  /**
   * Starts ordering at a restaurant: the open order changes its handoff mode, or moves there with the lines that
   * the restaurant sells; without one, or with an empty one, a new order begins. Says what got lost on the way.
   */
  async beginOrderAt(store: Restaurant, wish: OrderWish = {}): Promise<void> {
    const { basket: before } = this.state;
    try {
      await this.takeOrderTo(store, wish);
    } catch (failure) {
      this.notice.tellChanges(before, this.state.basket);
      throw failure;
    }
    this.notice.tellMove(before, { isHandoffAsked: true, notSoldAt: store });
  }
}
