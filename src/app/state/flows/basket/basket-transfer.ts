import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage, isRefusedForGood } from '../../../core/http/failures';
import { Basket } from '../../../core/models/basket/basket';
import { BasketOrigin } from '../../../core/models/enums';
import { StartOrderEvent } from '../../../core/models/events/events';
import { sameId } from '../../../core/models/ids';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import type { Address, Store } from '../../app/order-inputs';
import { EventStateActions } from '../../events/event-state-actions';
import type { AppAction } from '../../store-actions';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketFlow } from './basket-flow';
import { BasketReads } from './basket-reads';
import { BasketSuccession, namesOf } from './basket-succession';
import { HandoffFlow } from './handoff-flow';
import { HeldBasket } from './held-basket';

type TransferAction = AppAction<'BASKET_TRANSFER'>;

/** Moves the open basket to another restaurant, for `OrderStartFlow`. */
@Injectable({ providedIn: 'root' })
export class BasketTransfer {
  private readonly state = inject(FlowState);
  private readonly events = inject(EventStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly locations = inject(LocationFlow);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);
  private readonly basket = inject(BasketFlow);
  private readonly handoff = inject(HandoffFlow);

  /** Turns the basket into a pickup where `mode` asks for one, and chooses the restaurant that it will go to. */
  async prepare(store: Store, mode?: string | null): Promise<Restaurant> {
    const { basket } = this.state.current;
    const isPickedUp = Basket.isPickupMode(mode);
    if (isPickedUp && basket && !basket.isPickup() && basket.restaurant?.canpickup)
      await this.handoff.makePickup();
    return (await this.locations.setLocation(store)).payload!;
  }

  /**
   * When the backend refuses the move because of the lines, the basket is emptied and moved without them. Failures
   * pass unrecorded, with their status.
   */
  async move(store: Restaurant, mode?: string | null, address?: Address | null): Promise<TransferAction> {
    const before = this.state.requireBasket();
    try {
      return await this.send(store, [], mode, address);
    } catch (failure) {
      if (!isAboutLines(failure) || !this.isStillHeld(before)) throw failure;
      await this.reads.loadLines();
      const { products = [] } = this.state.requireBasket();
      for (const line of products)
        await this.basket.write((basket) => this.ordering.deleteFromBasket(basket, line));
      return this.send(store, namesOf(products));
    }
  }

  /** `deleted` names the lines that were taken out to make the move possible. */
  private async send(
    store: Restaurant,
    deleted: string[],
    mode?: string | null,
    address?: Address | null,
  ): Promise<TransferAction> {
    const old = this.state.requireBasket();
    const moved = await this.ordering.transfer(old, store).catch(async (failure) => {
      if (!isRefusedForGood(failure)) await this.findOutWhetherMoved(old);
      throw failure;
    });
    this.succession.note(old, moved);
    const lost = [...deleted, ...convertItemsNotTransferred(moved)];
    let basket = moved;
    try {
      if (mode) basket = await this.handoff.sendMode(moved, mode, address);
    } finally {
      // Also when the mode is refused, the basket is at the new restaurant.
      basket.itemsnottransferred = lost;
      this.held.publishReply(old, basket, 'BASKET_TRANSFER');
    }
    if (this.held.isHeld(basket)) {
      // The basket has arrived. A hidden line that can't be deleted is recorded, and doesn't undo that.
      await this.basket.removeHiddenProducts(basket).catch(() => {});
      const order = this.state.current.basket ?? basket;
      this.events.startOrder(new StartOrderEvent({ order, origin: BasketOrigin.TRANSFER }));
    }
    return { type: 'BASKET_TRANSFER', payload: basket };
  }

  /** The backend may have moved the basket although its answer got lost. */
  private async findOutWhetherMoved(old: Basket): Promise<void> {
    await this.reads.catchUp();
    const { basket } = this.state.current;
    if (!basket || !this.held.isHeld(old) || sameId(basket.vendorid, old.vendorid)) return;
    const itemsnottransferred = this.succession.note(old, basket);
    this.state.dispatch('BASKET_TRANSFER', Object.assign(basket, { itemsnottransferred }));
  }

  private isStillHeld({ id }: Basket): boolean {
    return this.state.current.basket?.id === this.succession.presentBasketId(id);
  }
}

/** The names of the lines that a transfer dropped, which its reply holds under numeric keys. */
export function convertItemsNotTransferred(reply: object): string[] {
  return Object.entries(reply).flatMap(([key, name]) => (Number.isNaN(Number(key)) ? [] : [name]));
}

/** Whether the backend refused a transfer because of a line that the new restaurant can't take. */
const isAboutLines = (failure: unknown) =>
  isRefusedForGood(failure) &&
  /Please make a selection|currently unavailable/.test(extractErrorMessage(failure) ?? '');
