import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { isRefusedForGood } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import { toUSD } from '../../../core/models/numbers';
import { LastSessionOrder } from '../../../core/models/order/last-session-order';
import type { Order } from '../../../core/models/order/order';
import type { PaymentData } from '../../../core/models/payment/payment';
import { type UtcOffset, readStoreTime } from '../../../core/time/store-time';
import type { PendingSubmit, SubmitOutcome } from '../../app/pending-submit';
import { FlowState } from '../flow-state';
import { PlacedOrderFlow } from './placed-order-flow';

/** How far an order's time may lie from a submit and still be its result. */
const matchWindowMs = 5 * 60_000;

/** How long after an order was due its guest still wants to hear of it. */
const reportWindowMs = 24 * 3_600_000;

/** A modified order may keep its id, and the minute in which it was placed. */
const keyOf = ({ id, timeplaced, total }: Order, utcoffset: UtcOffset) =>
  `${id} ${readStoreTime(timeplaced, utcoffset)?.valueOf()} ${toUSD(Number(total))}`;

/** Of several orders that fit, the one placed nearest to the submit. */
function findResult({ basket, sentAt, utcoffset, earlierOrders }: PendingSubmit, orders: Order[]) {
  // The backend's times have no seconds.
  const sentMinute = sentAt - (sentAt % 60_000);
  const distanceOf = ({ timeplaced }: Order) =>
    Math.abs(+(readStoreTime(timeplaced, utcoffset) ?? Infinity) - sentMinute);
  return orders
    .filter(
      (order) =>
        sameId(order.vendorid, basket.vendorid) &&
        toUSD(Number(order.total)) === toUSD(Number(basket.total)) &&
        distanceOf(order) <= matchWindowMs &&
        !earlierOrders?.includes(keyOf(order, utcoffset)),
    )
    .sort((a, b) => distanceOf(a) - distanceOf(b))
    .at(0);
}

function isStale({ basket, sentAt, utcoffset }: PendingSubmit): boolean {
  const dueAt = Math.max(sentAt, +(readStoreTime(basket.timewanted, utcoffset) ?? 0));
  return Date.now() > dueAt + reportWindowMs;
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

  /** Of every submit in this run since a guest last logged out. Never stored, so it doesn't outlive a reload. */
  private payments = new WeakMap<PendingSubmit, PaymentData>();

  track(submitted: Basket, paymentData: PaymentData, paymentType?: string): PendingSubmit {
    const { restaurant, zenmur: _zenmur, crosssell: _crosssell, products = [], ...rest } = submitted;
    const lines = products.map(({ categoryProduct: _, ...line }) => line);
    const { selectedLocation, lastSessionOrder, recent } = this.state.current;
    const utcoffset = (restaurant ?? selectedLocation)?.utcoffset;
    const pending = {
      basket: { ...rest, products: lines } as PendingSubmit['basket'],
      sentAt: Date.now(),
      paymentType,
      utcoffset,
      earlierOrders: [lastSessionOrder?.orderResponse, ...(recent ?? [])]
        .filter((order) => !!order)
        .map((order) => keyOf(order, utcoffset)),
    };
    // Payment data is sent as JSON, so a JSON copy loses nothing.
    this.payments.set(pending, JSON.parse(JSON.stringify(paymentData)));
    this.state.dispatch('SET_PENDING_SUBMIT', pending);
    return pending;
  }

  /** Keeps the order that a submit was answered with, unless its guest has logged out since. */
  keepReply(pending: PendingSubmit, order: Order): void {
    if (this.payments.has(pending)) this.keepOrder(pending, order);
  }

  /** No answer that is still to come is kept. */
  forgetPayments(): void {
    this.payments = new WeakMap();
  }

  /** Keeps what the confirmation page shows, since the basket is replaced soon. */
  private keepOrder(pending: PendingSubmit, orderResponse: Order): void {
    const paymentData = this.payments.get(pending);
    const basket = { ...pending.basket, restaurant: this.state.current.selectedLocation };
    this.state.dispatch(
      'SET_LAST_SESSION_ORDER',
      new LastSessionOrder({ basket, paymentData, orderResponse }),
    );
    this.state.dispatch('CONFIRMATION_PAGE_VIEWED', false);
  }

  /**
   * Asks the backend what became of the pending submit, if there is one, and forgets one that is too old to report.
   * Never fails, and changes no basket.
   */
  async findSubmitOutcome(): Promise<SubmitOutcome | undefined> {
    const pending = this.state.current.pendingSubmit;
    if (!pending) return undefined;
    if (isStale(pending)) return void this.state.dispatch('SET_PENDING_SUBMIT', null);
    const isPlaced = () => this.state.current.lastSessionOrder?.basket?.id === pending.basket.id;
    if (isPlaced()) return 'placed';

    const outcome = await this.readBasket(pending);
    if (outcome === 'gone') await this.findOrder(pending);
    // The submit's own answer may also have arrived meanwhile, or the guest has logged out.
    if (isPlaced()) return 'placed';
    return this.state.current.pendingSubmit === pending ? outcome : undefined;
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
    const order = findResult(pending, recent?.payload ?? []);
    if (order && this.state.current.pendingSubmit === pending) this.keepOrder(pending, order);
  }
}
