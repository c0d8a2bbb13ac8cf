import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage } from '../../../core/http/failures';
import { Basket } from '../../../core/models/basket/basket';
import { BasketOrigin } from '../../../core/models/enums';
import { StartOrderEvent } from '../../../core/models/events/events';
import type { Address, Store } from '../../app/order-inputs';
import { EventStateActions } from '../../events/event-state-actions';
import type { AppAction } from '../../store-actions';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketFlow } from './basket-flow';
import { HandoffFlow } from './handoff-flow';

/** Moves the open basket to another restaurant, for `OrderStartFlow`. */
@Injectable({ providedIn: 'root' })
export class BasketTransfer {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly events = inject(EventStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly locations = inject(LocationFlow);
  private readonly basket = inject(BasketFlow);
  private readonly handoff = inject(HandoffFlow);

  /** When the backend refuses the move because of the lines, the basket is emptied and moved without them. */
  async move(
    store: Store,
    mode?: string | null,
    address?: Address | null,
    isSecondTry = false,
  ): Promise<AppAction<'BASKET_TRANSFER'>> {
    const { basket: old } = this.state.current;
    const isPickedUp = Basket.isPickupMode(mode);
    if (isPickedUp && old && !old.isPickup() && old.restaurant?.canpickup) await this.handoff.makePickup();
    const { payload: chosen } = await this.locations.setLocation(store);
    try {
      const moved = await this.ordering.transfer(this.state.requireBasket(), chosen);
      const basket = await this.setModeOf(moved, mode, address).catch((failure) => {
        // The mode was refused, but the basket is already at the new restaurant.
        this.state.dispatch('SET_BASKET', moved);
        throw failure;
      });
      basket.itemsnottransferred = convertItemsNotTransferred(moved);
      const action = this.state.dispatch('BASKET_TRANSFER', basket);
      await this.basket.removeHiddenProducts(basket);
      this.events.startOrder(
        new StartOrderEvent({ order: this.state.requireBasket(), origin: BasketOrigin.TRANSFER }),
      );
      return action;
    } catch (failure) {
      if (isSecondTry || !isAboutLines(failure)) throw this.failures.record(failure);
      await this.failures.recordOnFailure(() => this.emptyBasket());
      return this.move(store, null, null, true);
    }
  }

  private async setModeOf(basket: Basket, mode?: string | null, address?: Address | null): Promise<Basket> {
    if (!mode) return basket;
    if (address && mode === Basket.MODE_DELIVERY) return this.handoff._setDeliveryAddress(address, basket);
    if (address && mode === Basket.MODE_DISPATCH) return this.handoff._setDispatchAddress(address, basket);
    return this.handoff._setDeliveryMode(mode, basket);
  }

  private async emptyBasket(): Promise<void> {
    const basket = this.state.requireBasket();
    for (const line of basket.products ?? []) await this.ordering.deleteFromBasket(basket, line);
  }
}

/** The names of the lines that a transfer dropped, which its reply holds under numeric keys. */
export function convertItemsNotTransferred(reply: object): string[] {
  return Object.entries(reply).flatMap(([key, name]) => (Number.isNaN(Number(key)) ? [] : [name]));
}

/** Whether the backend refused a transfer because of a line that the new restaurant can't take. */
const isAboutLines = (failure: unknown) =>
  /Please make a selection|currently unavailable/.test(extractErrorMessage(failure) ?? '');
