import { Basket } from '../../core/models/basket/basket';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { LastSessionOrder } from '../../core/models/order/last-session-order';
import type { Order } from '../../core/models/order/order';
import type { PaymentData } from '../../core/models/payment/payment';
import { environment } from '../../core/settings/environment';
import { atMost } from '../../core/time/at-most';
import { PlacedOrderActions } from './placed-order-actions';

/** Paying for the open order, which makes it a placed one. */
export abstract class CheckoutActions extends PlacedOrderActions {
  private submission?: Promise<Order>;

  /**
   * Places the order, with `submit` where the payment needs its own way. Whoever asks again meanwhile gets the same
   * order. The basket stays: the caller replaces it.
   */
  checkout(paymentData: PaymentData, submit?: () => Promise<Order>): Promise<Order> {
    this.submission ??= this.place(paymentData, submit).finally(() => (this.submission = undefined));
    return this.submission;
  }

  private async place(paymentData: PaymentData, submit?: () => Promise<Order>): Promise<Order> {
    const { basket } = this;
    const { authentication } = this.appState;
    if (authentication) {
      Object.assign(paymentData, { authtoken: authentication.authtoken, usertype: 'user' });
    }
    const order = await this.submitted(
      submit ?? (() => this.oloOrderingService.multiplePayments(basket, paymentData)),
    );
    // The guest has paid: were anything below to fail the order, it would be paid again.
    await this.asyncForEach(
      [
        async () => this.keepOrder(basket, paymentData, order),
        () => atMost(5000, this.refreshZenmurUser()),
        async () => this.reloadLoyalty(),
      ],
      (step) => step().catch((failure) => this.log('After the order was placed: ', failure)),
    );
    return order;
  }

  private async submitted(submit: () => Promise<Order>): Promise<Order> {
    try {
      return await submit();
    } catch (failure) {
      // Brings the basket in line with what the backend makes of it now.
      await this.validateBasket().catch(() => {});
      throw this.record(failure);
    }
  }

  /** For the confirmation page, as the basket is replaced soon. */
  private keepOrder(submitted: Basket, paymentData: PaymentData, orderResponse: Order) {
    const { restaurant: _restaurant, zenmur: _zenmur, products = [], ...rest } = submitted;
    const lines = products.map(({ categoryProduct: _, ...line }) => new BasketProduct(line));
    const basket = { ...rest, products: lines, restaurant: this.appState.selectedLocation };
    // Payment data is what goes out as JSON, so nothing of it is lost here.
    const copy = JSON.parse(JSON.stringify(paymentData));
    this.dispatch(
      'SET_LAST_SESSION_ORDER',
      new LastSessionOrder({ basket, paymentData: copy, orderResponse }),
    );
    this.viewedConfirmationPage(false);
  }

  /** Nobody waits for these. */
  private reloadLoyalty() {
    const { authentication, authenticationOauth } = this.appState;
    const reloads: Promise<unknown>[] = [];
    if (environment.sessionm && authenticationOauth) reloads.push(this.getSessionMUser());
    if (environment.punchh && authentication) {
      reloads.push(this.getWalletRewards(), this.getPurchasableRewards());
    }
    Promise.all(reloads).catch(() => {});
  }
}
