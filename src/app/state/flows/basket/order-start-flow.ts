import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { isRefusedForGood } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { BasketOrigin } from '../../../core/models/enums';
import { StartOrderEvent } from '../../../core/models/events/events';
import { sameId } from '../../../core/models/ids';
import { FavoriteOrder } from '../../../core/models/order/favorite-order';
import type { Order } from '../../../core/models/order/order';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { type OrderContents, contentsOf } from '../../../core/ordering/order-contents';
import type { Address, Store, WantedTime } from '../../app/order-inputs';
import { EventStateActions } from '../../events/event-state-actions';
import type { AppAction } from '../../store-actions';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketFlow } from './basket-flow';
import { BasketReads } from './basket-reads';
import { BasketRenewal } from './basket-renewal';
import { namesOf } from './basket-succession';
import { BasketTransfer } from './basket-transfer';
import { HandoffFlow } from './handoff-flow';
import { HeldBasket } from './held-basket';
import { OrderFilling } from './order-filling';

/** Every operation that may give the guest a new basket or move the open one to another restaurant. */
@Injectable({ providedIn: 'root' })
export class OrderStartFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly events = inject(EventStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly locations = inject(LocationFlow);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly basket = inject(BasketFlow);
  private readonly handoff = inject(HandoffFlow);
  private readonly transfer = inject(BasketTransfer);
  private readonly renewal = inject(BasketRenewal);
  private readonly filling = inject(OrderFilling);

  async createBasket(
    store: Store,
    time?: WantedTime | null,
    mode?: string | null,
    address?: Address | null,
  ): Promise<void> {
    const { basket: open } = this.state.current;
    const restaurant = await this.locations.readWithMenu(store);
    // An open order keeps its restaurant until the new basket is there.
    if (!open) this.locations.choose(restaurant);
    await this.failures.recordOnFailure(async () => {
      const { authentication: owner } = this.state.current;
      const basket = await this.ordering.createBasket(restaurant, owner);
      this.held.publishNew(basket, owner);
      if (open) this.locations.choose(restaurant);
      if (time) await this.handoff.setTimeWanted(time);
      if (mode) await this.handoff.applyMode(mode, address);
      this.events.startOrder(new StartOrderEvent({ order: basket, origin: BasketOrigin.NEW }));
    }, 'The basket could not be created: ');
  }

  /** Moves the order to another restaurant; `itemsnottransferred` then names the lines that didn't come along. */
  async transferBasket(
    store: Store,
    mode?: string | null,
    address?: Address | null,
  ): Promise<AppAction<'BASKET_TRANSFER'>> {
    if (!(await this.makeMovable())) return this.startOver(store, mode, address);
    const restaurant = await this.locations.readWithMenu(store);
    return this.failures.recordOnFailure(() => this.transfer.move(restaurant, mode, address));
  }

  createBasketFromOrder(
    source: Order | FavoriteOrder,
    ignoreUnavailable?: boolean,
  ): Promise<AppAction<'SET_BASKET'>> {
    return this.failures.recordOnFailure(async () => {
      const { authentication: owner } = this.state.current;
      const basket = await this.ordering.createBasketFromOrder(source, owner, ignoreUnavailable);
      const action = this.held.publishNew(basket, owner);
      await this.locations.chooseFor(basket);
      const isFavorite = source instanceof FavoriteOrder;
      const { selectedLocation } = this.state.current;
      if (!isFavorite && source.isCurbside() && selectedLocation?.supportscurbside)
        await this.handoff.makeCurbside();
      await this.basket.removeHiddenProducts(basket);
      await this.reads.catchUp();
      const origin = isFavorite ? BasketOrigin.FAVORITE : BasketOrigin.REORDER;
      this.events.startOrder(new StartOrderEvent({ order: this.state.requireBasket(), origin }));
      return action;
    }, 'The order could not be repeated: ');
  }

  async addToBasket(
    lines: BasketProduct[],
    store?: Store | null,
    validate = false,
  ): Promise<AppAction<'SET_BASKET'> | void> {
    const { basket, selectedLocation } = this.state.current;
    const startAt = store || (basket ? null : selectedLocation);
    if (startAt) await this.createBasket(startAt);
    this.beginAnew();
    return this.basket.addLines(lines, validate);
  }

  /** Who fills an empty bag signed out isn't taken for the member who was here before. */
  private beginAnew(): void {
    const { authentication, memberId, basket, reopenedOrder, pendingSubmit } = this.state.current;
    if (!authentication && memberId && !basket?.hasLines())
      this.state.dispatch('FORGET_VISITOR', { basket, reopenedOrder, pendingSubmit });
  }

  /** Looks a restaurant up by id or slug and takes the guest's order there. */
  async startOrderById(id: number | string): Promise<AppAction<'SET_LOCATION'> | undefined> {
    const store = await this.locations.lookUp(id);
    return store && this.startOrderAt(store);
  }

  async startOrderAt(store: Restaurant): Promise<AppAction<'SET_LOCATION'>> {
    const { basket } = this.state.current;
    if (!basket) {
      // The restaurant is chosen all the same; adding a product tries again.
      await this.createBasket(store).catch(() => {});
    } else if (!sameId(basket.vendorid, store.id)) {
      await this.moveOrderTo(store);
    }
    return this.locations.setLocation(store);
  }

  private async moveOrderTo(store: Restaurant): Promise<void> {
    if (!store.supportsbaskettransfers || !(await this.tryTransfer(store))) await this.startOver(store);
  }

  /** Whether the basket arrived. */
  private async tryTransfer(store: Restaurant): Promise<boolean> {
    if (!(await this.makeMovable()) || !this.state.current.basket) return false;
    const restaurant = await this.locations.readWithMenu(store);
    await this.isAccepted(() => this.transfer.move(restaurant));
    return sameId(this.state.current.basket?.vendorid, store.id);
  }

  /** Re-creates a former guest's basket. False when the backend refuses, as for a restaurant that has stopped taking orders. */
  private makeMovable(): Promise<boolean> {
    return this.isAccepted(() => this.renewal.replaceFormerGuestBasket());
  }

  /**
   * A basket that can't be moved gives way to a new one, which takes along how and when the guest wants the order.
   * `itemsnottransferred` names the lines.
   */
  private async startOver(
    store: Store,
    mode?: string | null,
    address?: Address | null,
  ): Promise<AppAction<'BASKET_TRANSFER'>> {
    return this.failures.recordOnFailure(async () => {
      // Once the backend has given the basket up, there are no lines to keep or name.
      await this.reads.loadLines().catch((failure) => {
        if (this.state.current.basket) throw failure;
      });
      const { basket: old, authentication: owner } = this.state.current;
      const restaurant = await this.locations.readWithMenu(store);
      let basket = await this.ordering.createBasket(restaurant, owner);
      if (mode) basket = await this.handoff.sendMode(basket, mode, address);
      if (old) ({ basket } = await this.filling.fill(basket, withoutLines(old), { keepsHandoff: !!mode }));
      basket.itemsnottransferred = this.held.isPaid(old) ? [] : namesOf(old?.products);
      this.held.publishNew(basket, owner);
      const action = this.state.dispatch('BASKET_TRANSFER', basket);
      this.locations.choose(restaurant);
      this.events.startOrder(new StartOrderEvent({ order: basket, origin: BasketOrigin.NEW }));
      return action;
    });
  }

  /** False when the backend refuses `step` for good; any other failure is thrown. Both are recorded. */
  private async isAccepted(step: () => Promise<unknown>): Promise<boolean> {
    const isSameGuest = this.state.watchGuest();
    try {
      await step();
      return true;
    } catch (failure) {
      const body = this.failures.record(failure, isSameGuest);
      if (isRefusedForGood(failure)) return false;
      throw body;
    }
  }
}

/** Tip and discount go with the lines. */
const withoutLines = (basket: Basket): OrderContents => ({
  ...contentsOf(basket),
  lines: [],
  coupon: undefined,
  reward: undefined,
  tip: 0,
});
