import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { provesNothing } from '../../../core/http/failures';
import { findLateChange } from '../../../core/http/find-late-change';
import type { AuthenticatedUser } from '../../../core/models/account/user';
import { OrderCancelledEvent } from '../../../core/models/events/events';
import { LastSessionOrder } from '../../../core/models/order/last-session-order';
import type { Order } from '../../../core/models/order/order';
import { hasGuestLeft } from '../../app/guest-identity';
import { EventStateActions } from '../../events/event-state-actions';
import type { AppAction } from '../../store-actions';
import { BasketSuccession } from '../basket/basket-succession';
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
  private readonly succession = inject(BasketSuccession);
  private readonly handoff = inject(HandoffFlow);

  getRecentOrders(force = false): Promise<AppAction<'RECENT'>> {
    return this.failures.loadForGuest('RECENT', () =>
      this.ordering.recent(this.state.current.authentication, force),
    );
  }

  /** Opens the order again, as the basket of `owner`. */
  modifyRecentOrder(order: Order, owner: AuthenticatedUser | null | undefined): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      // The guest may have signed out while the basket operations before this one ran.
      if (hasGuestLeft(owner, this.state.current.authentication)) throw this.succession.createChangedError();
      const basket = await this.ordering.modifyOrder(order);
      // The order keeps its own tip, also where another was chosen for the bag before.
      this.state.dispatch('SET_USER_TIP');
      this.state.dispatch('SET_TIP_INDEX', null);
      this.state.dispatch('SET_REOPENED_ORDER', { orderId: order.id, basketId: basket.id });
      this.held.publishNew(basket, owner);
      if (order.isCurbside()) await this.handoff.makeCurbside();
    });
  }

  cancelRecentOrder(order: Order): Promise<Order> {
    return this.failures.recordOnFailure(async () => {
      const reply = await this.sendCancellation(order);
      this.markCancelled(order);
      this.discardChangesTo(order);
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
      const { curbsideArrivalOrders: arrived = [] } = this.state.current;
      if (!arrived.some(({ oloid }) => oloid === reply.oloid)) {
        this.state.dispatch('CURBSIDE_ARRIVAL_ORDERS', [...arrived, reply]);
      }
      void this.reloadRecentOrders();
    });
  }

  /**
   * The backend may have cancelled all the same, so the order is read before this counts as a failure: once after a refusal,
   * which may be about a second try.
   */
  private async sendCancellation(order: Order): Promise<Order> {
    const findCancelled = async () => {
      const current = await this.ordering.order(order, this.state.current.authentication);
      return current?.status === 'Canceled' ? current : undefined;
    };
    return this.ordering.cancelOrder(order).catch(async (failure) => {
      const cancelled = await (provesNothing(failure)
        ? findLateChange(findCancelled)
        : findCancelled().catch(() => undefined));
      if (!cancelled) throw failure;
      return cancelled;
    });
  }

  /** Screens show the orders in the store when they can't read them again. */
  private markCancelled({ id }: Order): void {
    const { lastSessionOrder: last, recent } = this.state.current;
    if (last?.orderResponse?.id === id) {
      const orderResponse = last.orderResponse.asCancelled();
      this.state.dispatch('SET_LAST_SESSION_ORDER', new LastSessionOrder({ ...last, orderResponse }));
    }
    const orders = recent?.map((order) => (order.id === id ? order.asCancelled() : order));
    if (orders) this.state.dispatch('RECENT', orders);
  }

  /** A bag that holds the changes to an order goes with that order; any other bag stays. */
  private discardChangesTo({ id }: Order): void {
    const { reopenedOrder, basket } = this.state.current;
    if (reopenedOrder?.orderId === id && reopenedOrder.basketId === basket?.id)
      this.state.dispatch('SET_BASKET', null);
  }

  /** Never fails; what goes wrong is recorded. */
  private async reloadRecentOrders(): Promise<void> {
    if (this.state.current.authentication) await this.getRecentOrders(true).catch(() => {});
  }
}
