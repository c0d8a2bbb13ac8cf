import { Injectable, inject } from '@angular/core';
import { defer, firstValueFrom } from 'rxjs';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { provesNothing, requireRecord } from '../../../core/http/failures';
import { findLateChange } from '../../../core/http/find-late-change';
import { failUnansweredAfter, timeLimits } from '../../../core/http/time-limits';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import type { Order } from '../../../core/models/order/order';
import type { PaymentData } from '../../../core/models/payment/payment';
import { environment } from '../../../core/settings/environment';
import { type PendingSubmit, UnconfirmedOrder } from '../../app/pending-submit';
import { BasketFlow } from '../basket/basket-flow';
import { BasketSuccession } from '../basket/basket-succession';
import { BasketTurns } from '../basket/basket-turns';
import { HeldBasket } from '../basket/held-basket';
import { logFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LoyaltyFlow } from '../guest/loyalty-flow';
import { SessionFlow } from '../guest/session-flow';
import { SubmitTracking } from './submit-tracking';

type Submit = () => Promise<Order>;

const logAfterOrder = (failure: unknown) => logFailure('After the order was placed: ', failure);

/** Paying for the open order, which makes it a placed one. */
@Injectable({ providedIn: 'root' })
export class CheckoutFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly loyalty = inject(LoyaltyFlow);
  private readonly turns = inject(BasketTurns);
  private readonly held = inject(HeldBasket);
  private readonly succession = inject(BasketSuccession);
  private readonly basket = inject(BasketFlow);
  private readonly session = inject(SessionFlow);
  private readonly tracking = inject(SubmitTracking);

  private submission?: Promise<Order>;

  /**
   * Places the order after the writes before it, with `submit` where the payment needs its own way. `submit` runs
   * inside the turn, so it must not await a basket operation. A second call, meanwhile or for the paid basket, gets the
   * same order. Without a clear answer it fails with `UnconfirmedOrder`. The basket and the pending submit stay: the
   * caller replaces the one and forgets the other once the guest knows.
   */
  checkout(paymentData: PaymentData, submit?: Submit, paymentType?: string): Promise<Order> {
    this.submission ??= this.placeOrder(paymentData, submit, paymentType).finally(
      () => (this.submission = undefined),
    );
    return this.submission;
  }

  private async placeOrder(paymentData: PaymentData, submit?: Submit, paymentType?: string): Promise<Order> {
    const seen = this.state.requireBasket();
    const paidOrder = this.findOrderOf(seen);
    if (paidOrder) return paidOrder;
    if (this.held.belongsToFormerGuest(seen)) throw this.succession.createChangedError();

    const order = await this.turns.take(
      async () =>
        this.findOrderOf(seen) ??
        this.submitOrder(this.requirePayable(seen, submit), paymentData, submit, paymentType),
    );
    this.refreshGuest();
    return order;
  }

  private findOrderOf(basket: Basket): Order | undefined {
    return (this.held.isPaid(basket) && this.state.current.lastSessionOrder?.orderResponse) || undefined;
  }

  /** The basket that the guest saw when paying, or its re-creation; a caller's `submit` knows only the one seen. */
  private requirePayable(seen: Basket, submit?: Submit): Basket {
    const basket = this.state.requireBasket();
    const isRecreation = !submit && basket.id === this.succession.presentBasketId(seen.id);
    const isSameOrder = (basket.id === seen.id || isRecreation) && sameId(basket.vendorid, seen.vendorid);
    if (!isSameOrder || [seen, basket].some((each) => this.held.belongsToFormerGuest(each)))
      throw this.succession.createChangedError();
    return basket;
  }

  private async submitOrder(
    basket: Basket,
    paymentData: PaymentData,
    submit?: Submit,
    paymentType?: string,
  ): Promise<Order> {
    const { authentication, pendingSubmit: earlier } = this.state.current;
    if (authentication) {
      Object.assign(paymentData, { authtoken: authentication.authtoken, usertype: 'user' });
    }
    const pending = this.tracking.track(basket, paymentData, paymentType);
    // An order that a hosted frame reports after the time limit is still kept, so that it isn't paid again.
    const submitAndKeep = async () => {
      const order = requireRecord(
        await (submit ? submit() : this.ordering.multiplePayments(basket, paymentData)),
      );
      try {
        this.tracking.keepReply(pending, order);
      } catch (failure) {
        logAfterOrder(failure);
      }
      return order;
    };
    return this.failures.recordOnFailure(() =>
      firstValueFrom(defer(submitAndKeep).pipe(failUnansweredAfter(timeLimits.payment))).catch((failure) =>
        this.resolveFailure(basket, failure, earlier),
      ),
    );
  }

  /**
   * Returns the order if the basket has become one in spite of `failure`, and throws otherwise. No failure proves that there
   * is none: a refusal may be about the second copy of a request, and a hosted frame reports a lost answer like a
   * declined card.
   */
  private async resolveFailure(basket: Basket, failure: unknown, earlier?: PendingSubmit | null) {
    const outcome =
      (await (provesNothing(failure) ? this.tracking.findSubmitOutcome() : this.findClearOutcome())) ??
      'unknown';
    if (outcome === 'placed') return this.findOrderOf(basket)!;
    // Without an answer the submit stays pending even with an open basket: the backend may still be working on it.
    if (outcome !== 'open' || provesNothing(failure)) throw new UnconfirmedOrder(outcome);
    // Nothing comes back once the guest has logged out.
    if (this.state.current.pendingSubmit) this.state.dispatch('SET_PENDING_SUBMIT', earlier ?? null);
    // Validating updates the basket; the failure to report is still the submit's.
    if (this.held.isHeld(basket)) await this.basket.validateBasket().catch(() => {});
    const lateOrder = this.findOrderOf(basket);
    if (lateOrder) return lateOrder;
    throw failure;
  }

  /** A refusal is worth several looks: one that fails would leave the guest without the reason. */
  private findClearOutcome() {
    return findLateChange(async () => {
      const outcome = await this.tracking.findSubmitOutcome();
      if (outcome === 'unknown') return undefined;
      // Once the guest has logged out there is nothing to look for.
      return outcome ?? null;
    });
  }

  /** Reads what the order has changed for its guest, in the background: the order is placed whatever becomes of this. */
  refreshGuest(): void {
    const { authentication, authenticationOauth } = this.state.current;
    const reads: Promise<unknown>[] = [this.session.refreshZenmurUser()];
    if (environment.sessionm && authenticationOauth) reads.push(this.loyalty.getSessionMUser());
    if (environment.punchh && authentication) {
      reads.push(this.loyalty.getWalletRewards(), this.loyalty.getPurchasableRewards());
    }
    Promise.all(reads).catch(logAfterOrder);
  }
}
