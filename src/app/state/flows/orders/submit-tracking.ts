import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { isRefusedForGood } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import { toUSD } from '../../../core/models/numbers';
import { LastSessionOrder } from '../../../core/models/order/last-session-order';
import type { Order } from '../../../core/models/order/order';
import type { PaymentData } from '../../../core/models/payment/payment';
import { readStoreTime } from '../../../core/time/store-time';
import type { PendingSubmit, SubmitOutcome } from '../../app/pending-submit';
import { FlowState } from '../flow-state';
import { PlacedOrderFlow } from './placed-order-flow';

/** How far an order's time may lie from a submit and still be its result. */
const matchWindowMs = 5 * 60_000;

function isResultOf({ basket, sentAt, utcoffset }: PendingSubmit, order: Order): boolean {
  const placedAt = readStoreTime(order.timeplaced, utcoffset);
  return (
    sameId(order.vendorid, basket.vendorid) &&
    toUSD(Number(order.total)) === toUSD(Number(basket.total)) &&
    !!placedAt &&
    Math.abs(+placedAt - sentAt) <= matchWindowMs
  );
}

/**
 * Remembers a submit from before it is sent until the guest has been told how it ended, so that neither a lost answer
 * nor a reload makes a paid order look like a failed one.
 */
@Injectable({ providedIn: 'root' })
export class SubmitTracking {
  private readonly state = inject(FlowState);
  private readonly ordering = inject(OloOrderingService);
  private readonly placedOrders = inject(PlacedOrderFlow);

  /** Payment data is never stored, so it doesn't outlive a reload. */
  private readonly payments = new WeakMap<PendingSubmit, unknown>();

  track(submitted: Basket, paymentData: PaymentData): PendingSubmit {
    const { restaurant, zenmur: _zenmur, crosssell: _crosssell, products = [], ...rest } = submitted;
    const lines = products.map(({ categoryProduct: _, ...line }) => line);
    const pending = {
      basket: { ...rest, products: lines } as PendingSubmit['basket'],
      sentAt: Date.now(),
      utcoffset: (restaurant ?? this.state.current.selectedLocation)?.utcoffset,
    };
    // Payment data is sent as JSON, so a JSON copy loses nothing.
    this.payments.set(pending, JSON.parse(JSON.stringify(paymentData)));
    this.state.dispatch('SET_PENDING_SUBMIT', pending);
    return pending;
  }

  /** Keeps what the confirmation page shows, since the basket is replaced soon. */
  keepOrder(pending: PendingSubmit, orderResponse: Order): void {
    const basket = { ...pending.basket, restaurant: this.state.current.selectedLocation };
    const paymentData = this.payments.get(pending);
    this.state.dispatch(
      'SET_LAST_SESSION_ORDER',
      new LastSessionOrder({ basket, paymentData, orderResponse }),
    );
    this.state.dispatch('CONFIRMATION_PAGE_VIEWED', false);
  }

  /** Asks the backend what became of the pending submit, if there is one. Never fails, and changes no basket. */
  async findSubmitOutcome(): Promise<SubmitOutcome | undefined> {
    const pending = this.state.current.pendingSubmit;
    if (!pending) return undefined;
    const isPlaced = () => this.state.current.lastSessionOrder?.basket?.id === pending.basket.id;
    if (isPlaced()) return 'placed';

    const outcome = await this.readBasket(pending);
    if (outcome === 'gone') await this.findOrder(pending);
    // The submit's own answer may also have arrived meanwhile.
    return isPlaced() ? 'placed' : outcome;
  }

  private readBasket({ basket: { id } }: PendingSubmit): Promise<SubmitOutcome> {
    return this.ordering.getBasket(id!, true).then(
      (reply) => (reply?.id === id ? 'open' : 'unknown'),
      (failure) => (isRefusedForGood(failure) ? 'gone' : 'unknown'),
    );
  }

  private async findOrder(pending: PendingSubmit): Promise<void> {
    if (!this.state.current.authentication) return;
    // Without the list, a member is told what every other guest is told.
    const recent = await this.placedOrders.getRecentOrders(true).catch(() => null);
    const order = recent?.payload?.find((candidate) => isResultOf(pending, candidate));
    if (order) this.keepOrder(pending, order);
  }
}
