import { OrderCancelledEvent } from '../../core/models/events/events';
import type { Order } from '../../core/models/order/order';
import type { AppAction } from '../app/app-state-reducer';
import { SavedItemActions } from './saved-item-actions';

/** What a guest does with an order after it was placed. */
export abstract class PlacedOrderActions extends SavedItemActions {
  getRecentOrders(force = false): Promise<AppAction<'RECENT'>> {
    return this.readForGuest('RECENT', () =>
      this.oloOrderingService.recent(this.appState.authentication, force),
    );
  }

  /** Opens the order again, as the guest's basket. */
  modifyRecentOrder(order: Order): Promise<void> {
    return this.recorded(async () => {
      this.setBasket(await this.oloOrderingService.modifyOrder(order));
      if (order.isCurbside()) await this.makeCurbside();
    });
  }

  cancelRecentOrder(order: Order): Promise<Order | void> {
    return this.recorded(async () => {
      const reply = await this.oloOrderingService.cancelOrder(order);
      // An empty answer says nothing about the order.
      if (!reply.id) return;
      this.eventStateActions.cancel(new OrderCancelledEvent({ orderResponse: order }));
      // The order is cancelled, whatever becomes of the list.
      await this.reloadRecentOrders();
      return reply;
    });
  }

  /** Tells the kitchen to start on an order that was held until now. */
  async submitManualFire(order: Order, handoffMode?: string, customFieldValues?: object[]): Promise<Order> {
    try {
      const reply = await this.oloOrderingService.submitManulFire(order, handoffMode, customFieldValues);
      void this.reloadRecentOrders();
      return reply;
    } catch (failure) {
      this.errors(failure);
      throw failure;
    }
  }

  /** Tells the restaurant that the guest waits outside. */
  sendCurbsideArrivalEventToAPI(order: Order): Promise<void> {
    return this.recorded(async () => {
      const reply = await this.oloOrderingService.submitUserArrived(order);
      const { curbsideArrivalOrders: arrived } = this.appState;
      if (!arrived.some(({ oloid }) => oloid === reply.oloid)) {
        this.dispatch('CURBSIDE_ARRIVAL_ORDERS', [...arrived, reply]);
      }
      void this.reloadRecentOrders();
    });
  }

  /** Never fails; what goes wrong is recorded. */
  private async reloadRecentOrders(): Promise<void> {
    if (this.appState.authentication) await this.getRecentOrders(true).catch(() => {});
  }
}
