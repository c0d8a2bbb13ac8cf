import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { AuthenticatedUser } from '../../../core/models/account/user';
import { OrderCancelledEvent } from '../../../core/models/events/events';
import type { Order } from '../../../core/models/order/order';
import { EventStateActions } from '../../events/event-state-actions';
import type { AppAction } from '../../store-actions';
import { HandoffFlow } from '../basket/handoff-flow';
import { HeldBasket } from '../basket/held-basket';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';

/** What a guest does with an order after it was placed. */
@Injectable({ providedIn: 'root' })
export class PlacedOrderFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly events = inject(EventStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly held = inject(HeldBasket);
  private readonly handoff = inject(HandoffFlow);

  getRecentOrders(force = false): Promise<AppAction<'RECENT'>> {
    return this.failures.loadForGuest('RECENT', () =>
      this.ordering.recent(this.state.current.authentication, force),
    );
  }

  /** Opens the order again, as the basket of `owner`. */
  modifyRecentOrder(order: Order, owner: AuthenticatedUser | null | undefined): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      this.held.publishNew(await this.ordering.modifyOrder(order), owner);
      if (order.isCurbside()) await this.handoff.makeCurbside();
    });
  }

  cancelRecentOrder(order: Order): Promise<Order | void> {
    return this.failures.recordOnFailure(async () => {
      const reply = await this.ordering.cancelOrder(order);
      // An empty answer says nothing about the order.
      if (!reply.id) return;
      this.events.cancel(new OrderCancelledEvent({ orderResponse: order }));
      // The order is cancelled, whatever becomes of the list.
      await this.reloadRecentOrders();
      return reply;
    });
  }

  /** Tells the kitchen to start on an order that was held until now. */
  submitManualFire(order: Order, handoffMode?: string, customFieldValues?: object[]): Promise<Order> {
    return this.failures.recordUnchangedOnFailure(async () => {
      const reply = await this.ordering.submitManulFire(order, handoffMode, customFieldValues);
      void this.reloadRecentOrders();
      return reply;
    });
  }

  /** Tells the restaurant that the guest waits outside. */
  sendCurbsideArrivalEventToAPI(order: Order): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      const reply = await this.ordering.submitUserArrived(order);
      const { curbsideArrivalOrders: arrived } = this.state.current;
      if (!arrived.some(({ oloid }) => oloid === reply.oloid)) {
        this.state.dispatch('CURBSIDE_ARRIVAL_ORDERS', [...arrived, reply]);
      }
      void this.reloadRecentOrders();
    });
  }

  /** Never fails; what goes wrong is recorded. */
  private async reloadRecentOrders(): Promise<void> {
    if (this.state.current.authentication) await this.getRecentOrders(true).catch(() => {});
  }
}
