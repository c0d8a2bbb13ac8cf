import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { findProductCategoryById } from '../../core/models/menu/menu-search';
import type { Basket } from '../../core/models/basket/basket';
import type { DeliveryAddress } from '../../core/models/basket/basket-parts';
import { sameId } from '../../core/models/ids';
import { ProductRedirect } from '../../core/models/menu/menu-parts';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { getNow } from '../../core/time/store-time';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { ChangeNotice } from './change-notice';
import { getEarliestReadyMoment, type ReadyTime, readyTime } from './ready-time';
import { pickupModeHere, pickupModeThere } from './rules/handoff-mode';

export interface OrderWish {
  /** Where to deliver; without one the guest picks the order up. */
  address?: DeliveryAddress | null;
  /** The product that the menu opens first. */
  productSlug?: string | null;
  handoffMode?: string | null;
}

/** The backend's number for an order that can't be read any more. */
const orderIsGone = 209;

/** What several areas need for an order: beginning it at a restaurant, and saying when it is ready. */
@Injectable({ providedIn: 'root' })
export class GlobalService {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly notice = inject(ChangeNotice);
  private readonly translate = inject(TranslateService);

  readonly getNow = getNow;
  readonly getEarliestReadyMoment = getEarliestReadyMoment;

  /** The ready time as "Scheduled for pickup (today at 5:15PM.)", or split into its label and its time. */
  getWaitTimeLabel(store: unknown, order: Basket | Order, split: true): ReadyTime;
  getWaitTimeLabel(store: unknown, order: Basket | Order, split?: false): string;
  getWaitTimeLabel(_store: unknown, order: Basket | Order, split = false): ReadyTime | string {
    const [label, time] = readyTime(order, split);
    return split ? [label, time] : `${label} (${time}.)`;
  }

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
      this.notice.tellLostLines(before);
      throw failure;
    }
    this.notice.tellChanges(store, before);
  }

  /** `beginOrderAt` without a word to the guest, for a caller that tries several restaurants and sums up at the end. */
  async takeOrderTo(store: Restaurant, wish: OrderWish): Promise<void> {
    const { basket } = this.state;
    this.actions.clearErrors();
    const isHere = sameId(basket?.vendorid, store.id);
    if (basket && (isHere || !basket.isEmpty())) {
      const change = isHere ? this.stay(store, basket, wish) : this.move(store, basket, wish);
      await change.catch(async (failure) => {
        await this.catchUp();
        throw failure;
      });
    } else {
      const mode = wish.address ? store.getDeliveryMode() : null;
      await this.actions.createBasket(store, null, mode, wish.address);
    }
    // The backend may answer with success and no basket.
    if (!this.state.basket?.id) throw new Error(this.translate.instant('Error.order_not_started'));
    this.awaitProduct(wish.productSlug);
  }

  /** Has the chosen restaurant's menu open a product as soon as it shows. */
  awaitProduct(slug?: string | null): void {
    const category = slug && findProductCategoryById('slug', slug, this.state.selectedMenu);
    if (!category) return;
    this.actions.setProductRedirect(
      new ProductRedirect({ category_slug: category.slug, product_slug: slug }),
    );
  }

  private async stay(store: Restaurant, basket: Basket, { address, handoffMode }: OrderWish) {
    await this.choose(store.id!);
    if (!address) await this.actions.setDeliveryMode(pickupModeHere(store, basket, handoffMode));
    else if (store.candeliver) await this.actions.makeDelivery(address);
    else await this.actions.makeDispatch(address);
  }

  private async move(store: Restaurant, before: Basket, { address }: OrderWish) {
    const mode = address ? store.getDeliveryMode() : pickupModeThere(store, before);
    await this.actions.transferBasket(store, mode, address);
    // A refusal is recorded, and told with the other changes.
    if (!before.inASAPMode() && store.isOpenForBusiness()) await this.actions.setAsap().catch(() => {});
    else await this.actions.getBasket();
  }

  /**
   * The backend may have moved the order before it refused the address: nobody shall pay at the wrong restaurant. One
   * that it no longer knows would be in the way of the next.
   */
  private async catchUp() {
    const { basket: held } = this.state;
    if (!held) return;
    const read = await this.ordering
      .getBasket(held, true)
      .catch((failure) => (failure?.error?.error?.num === orderIsGone ? null : held));
    // `setBasket` takes no turn, and the basket may have been changed or cleared during the read.
    if (this.state.basket === held) this.actions.setBasket(read);
    const { basket } = this.state;
    // The caller reports the start's own failure; the next read of the basket chooses its restaurant again.
    if (basket) await this.choose(basket.vendorid).catch(() => {});
  }

  /** The chosen restaurant is the order's own: at its next start the app takes the order to the chosen one. */
  private async choose(id: number | string) {
    if (!sameId(id, this.state.selectedLocation?.id)) await this.actions.setLocation(id);
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
