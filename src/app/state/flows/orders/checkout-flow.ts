import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { Basket } from '../../../core/models/basket/basket';
import { BasketProduct } from '../../../core/models/basket/basket-product';
import { LastSessionOrder } from '../../../core/models/order/last-session-order';
import type { Order } from '../../../core/models/order/order';
import type { PaymentData } from '../../../core/models/payment/payment';
import { environment } from '../../../core/settings/environment';
import { atMost } from '../../../core/time/at-most';
import { BasketFlow } from '../basket/basket-flow';
import { logFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LoyaltyFlow } from '../guest/loyalty-flow';
import { SessionFlow } from '../guest/session-flow';
import { asyncForEach } from '../in-sequence';

/** Paying for the open order, which makes it a placed one. */
@Injectable({ providedIn: 'root' })
export class CheckoutFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly loyalty = inject(LoyaltyFlow);
  private readonly basket = inject(BasketFlow);
  private readonly session = inject(SessionFlow);

  private submission?: Promise<Order>;

  /**
   * Places the order, with `submit` where the payment needs its own way. A second call meanwhile gets the same
   * order. The basket stays: the caller replaces it.
   */
  checkout(paymentData: PaymentData, submit?: () => Promise<Order>): Promise<Order> {
    this.submission ??= this.placeOrder(paymentData, submit).finally(() => (this.submission = undefined));
    return this.submission;
  }

  private async placeOrder(paymentData: PaymentData, submit?: () => Promise<Order>): Promise<Order> {
    const basket = this.state.requireBasket();
    const { authentication } = this.state.current;
    if (authentication) {
      Object.assign(paymentData, { authtoken: authentication.authtoken, usertype: 'user' });
    }
    const order = await this.submitOrder(
      submit ?? (() => this.ordering.multiplePayments(basket, paymentData)),
    );
    // The guest has paid. A failure below must not fail the checkout, or the guest would pay again.
    await asyncForEach(
      [
        async () => this.keepOrder(basket, paymentData, order),
        () => atMost(5000, this.session.refreshZenmurUser()),
        async () => this.reloadLoyalty(),
      ],
      (step) => step().catch((failure) => logFailure('After the order was placed: ', failure)),
    );
    return order;
  }

  private async submitOrder(submit: () => Promise<Order>): Promise<Order> {
    try {
      return await submit();
    } catch (failure) {
      // Validating updates the basket; the failure to report is still the submit's.
      await this.basket.validateBasket().catch(() => {});
      throw this.failures.record(failure);
    }
  }

  /** Keeps a copy for the confirmation page, since the basket is replaced soon. */
  private keepOrder(submitted: Basket, paymentData: PaymentData, orderResponse: Order) {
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
