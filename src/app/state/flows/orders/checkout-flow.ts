import { Injectable, inject } from '@angular/core';
import { defer, firstValueFrom } from 'rxjs';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { failUnansweredAfter, timeLimits } from '../../../core/http/time-limits';
import type { Basket } from '../../../core/models/basket/basket';
import { BasketProduct } from '../../../core/models/basket/basket-product';
import { sameId } from '../../../core/models/ids';
import { LastSessionOrder } from '../../../core/models/order/last-session-order';
import type { Order } from '../../../core/models/order/order';
import type { PaymentData } from '../../../core/models/payment/payment';
import { environment } from '../../../core/settings/environment';
import { atMost } from '../../../core/time/at-most';
import { BasketFlow } from '../basket/basket-flow';
import { BasketSuccession, basketChanged } from '../basket/basket-succession';
import { BasketTurns } from '../basket/basket-turns';
import { HeldBasket } from '../basket/held-basket';
import { logFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LoyaltyFlow } from '../guest/loyalty-flow';
import { SessionFlow } from '../guest/session-flow';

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

  private submission?: Promise<Order>;

  /**
   * Places the order after the writes before it, with `submit` where the payment needs its own way. `submit` runs
   * inside the turn, so it must not await a basket operation. A second call, meanwhile or for the paid basket, gets the
   * same order. The basket stays: the caller replaces it.
   */
  checkout(paymentData: PaymentData, submit?: Submit): Promise<Order> {
    this.submission ??= this.placeOrder(paymentData, submit).finally(() => (this.submission = undefined));
    return this.submission;
  }

  private async placeOrder(paymentData: PaymentData, submit?: Submit): Promise<Order> {
    const seen = this.state.requireBasket();
    const paidOrder = this.findOrderOf(seen);
    if (paidOrder) return paidOrder;
    if (this.held.belongsToFormerGuest(seen)) throw basketChanged();

    const order = await this.turns.take(
      async () =>
        this.findOrderOf(seen) ?? this.submitOrder(this.requirePayable(seen, submit), paymentData, submit),
    );
    // The guest has paid. A failure below must not fail the checkout, or the guest would pay again.
    await atMost(5000, this.session.refreshZenmurUser()).catch(logAfterOrder);
    this.reloadLoyalty();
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
      throw basketChanged();
    return basket;
  }

  private submitOrder(basket: Basket, paymentData: PaymentData, submit?: Submit): Promise<Order> {
    const { authentication } = this.state.current;
    if (authentication) {
      Object.assign(paymentData, { authtoken: authentication.authtoken, usertype: 'user' });
    }
    // An order that a hosted frame reports after the time limit is still kept, so that it isn't paid again.
    const submitAndKeep = async () => {
      const order = await (submit ? submit() : this.ordering.multiplePayments(basket, paymentData));
      await this.keepOrder(basket, paymentData, order).catch(logAfterOrder);
      return order;
    };
    return this.failures.recordOnFailure(async () => {
      try {
        return await firstValueFrom(defer(submitAndKeep).pipe(failUnansweredAfter(timeLimits.payment)));
      } catch (failure) {
        // Validating updates the basket; the failure to report is still the submit's.
        if (this.held.isHeld(basket)) await this.basket.validateBasket().catch(() => {});
        const lateOrder = this.findOrderOf(basket);
        if (lateOrder) return lateOrder;
        throw failure;
      }
    });
  }

  /** Keeps a copy for the confirmation page, since the basket is replaced soon. */
  private async keepOrder(submitted: Basket, paymentData: PaymentData, orderResponse: Order) {
    const { restaurant: _restaurant, zenmur: _zenmur, products = [], ...rest } = submitted;
    const lines = products.map(({ categoryProduct: _, ...line }) => new BasketProduct(line));
    const basket = { ...rest, products: lines, restaurant: this.state.current.selectedLocation };
    // Payment data is sent as JSON, so a JSON copy loses nothing.
    const copy = JSON.parse(JSON.stringify(paymentData));
    this.state.dispatch(
      'SET_LAST_SESSION_ORDER',
      new LastSessionOrder({ basket, paymentData: copy, orderResponse }),
    );
    this.state.dispatch('CONFIRMATION_PAGE_VIEWED', false);
  }

  /** Runs in the background; the loyalty pages read these again, so a failure is ignored. */
  private reloadLoyalty() {
    const { authentication, authenticationOauth } = this.state.current;
    const reloads: Promise<unknown>[] = [];
    if (environment.sessionm && authenticationOauth) reloads.push(this.loyalty.getSessionMUser());
    if (environment.punchh && authentication) {
      reloads.push(this.loyalty.getWalletRewards(), this.loyalty.getPurchasableRewards());
    }
    Promise.all(reloads).catch(() => {});
  }
}
