import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { isRefusedForGood } from '../../../core/http/failures';
import { Basket } from '../../../core/models/basket/basket';
import { BasketOrigin } from '../../../core/models/enums';
import { StartOrderEvent } from '../../../core/models/events/events';
import { sameId } from '../../../core/models/ids';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { contentsOf } from '../../../core/ordering/order-contents';
import type { Address } from '../../app/order-inputs';
import { EventStateActions } from '../../events/event-state-actions';
import type { AppAction } from '../../store-actions';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketFlow } from './basket-flow';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';
import { HandoffFlow } from './handoff-flow';
import { HeldBasket } from './held-basket';
import { OrderFilling } from './order-filling';

/** Moves the open basket to another restaurant, for `OrderStartFlow`. */
@Injectable({ providedIn: 'root' })
export class BasketTransfer {
  private readonly state = inject(FlowState);
  private readonly events = inject(EventStateActions);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly locations = inject(LocationFlow);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);
  private readonly basket = inject(BasketFlow);
  private readonly handoff = inject(HandoffFlow);
  private readonly filling = inject(OrderFilling);

  /**
   * `store` has been read with its menu; it becomes the chosen one once the order is there. A refused move changes
   * nothing. Failures pass unrecorded, with their status.
   */
  async move(
    store: Restaurant,
    mode?: string | null,
    address?: Address | null,
  ): Promise<AppAction<'BASKET_TRANSFER'>> {
    await this.leaveDeliveryFor(mode);
    const old = this.state.requireBasket();
    const moved = await this.ordering.transfer(old, store).catch(async (failure) => {
      if (!isRefusedForGood(failure)) await this.findOutWhetherMoved(old);
      throw failure;
    });
    let basket = moved;
    try {
      if (mode) basket = await this.handoff.sendMode(moved, mode, address);
      const filled = await this.filling.fill(basket, contentsOf(old), { keepsHandoff: !!mode });
      basket = filled.basket;
      if (filled.refusals.length) this.failures.appendErrors(filled.refusals);
      if (filled.failure) throw filled.failure;
    } finally {
      // The order is at the new restaurant, also when a later step has failed.
      this.succession.note(old, basket);
      basket.itemsnottransferred = convertItemsNotTransferred(moved);
      if (this.held.isHeld(old)) {
        this.held.publishReply(old, basket, 'BASKET_TRANSFER');
        this.locations.choose(store);
      }
    }
    if (this.held.isHeld(basket)) {
      // The basket has arrived. A hidden line that can't be deleted is recorded, and doesn't undo that.
      await this.basket.removeHiddenProducts(basket).catch(() => {});
      const order = this.state.current.basket ?? basket;
      this.events.startOrder(new StartOrderEvent({ order, origin: BasketOrigin.TRANSFER }));
    }
    return { type: 'BASKET_TRANSFER', payload: basket };
  }

  /** The order can only be picked up at a restaurant that doesn't deliver, so it becomes a pickup before it moves there. */
  private async leaveDeliveryFor(mode?: string | null): Promise<void> {
    const basket = this.state.requireBasket();
    if (Basket.isPickupMode(mode) && !basket.isPickup() && basket.restaurant?.canpickup)
      await this.handoff.makePickup();
  }

  /** The backend may have moved the basket although its answer got lost. */
  private async findOutWhetherMoved(old: Basket): Promise<void> {
    await this.reads.catchUp();
    const { basket } = this.state.current;
    if (!basket || !this.held.isHeld(old) || sameId(basket.vendorid, old.vendorid)) return;
    const itemsnottransferred = this.succession.note(old, basket);
    this.state.dispatch('BASKET_TRANSFER', Object.assign(basket, { itemsnottransferred }));
  }
}

/** The names of the lines that a transfer dropped, which its reply holds under numeric keys. */
export function convertItemsNotTransferred(reply: object): string[] {
  return Object.entries(reply).flatMap(([key, name]) => (Number.isNaN(Number(key)) ? [] : [name]));
}
