import { Injectable, inject, signal } from '@angular/core';
import type { Basket } from '../../core/models/basket/basket';
import { ApplePayServiceDIToken } from '../../core/providers/apple-pay';
import type { PaymentSubmitHandler } from '../../core/providers/payment-provider';
import type { PaymentMethod } from '../payment/methods/payment-method';
import { PrepaidMethod } from '../payment/methods/prepaid';
import { OrderSubmission } from './order-submission';

/** How the phone's wallet and the browser's say that the guest has closed the sheet. */
const isCancellation = (failure: unknown) =>
  failure === 'Payment not completed.' || (failure as Event | null)?.type === 'cancel';

/** Opens a wallet's sheet, which submits the order once the guest has authorised the payment. */
@Injectable()
export class WalletStart {
  private readonly applePay = inject(ApplePayServiceDIToken);
  private readonly submission = inject(OrderSubmission);

  readonly isSheetOpen = signal(false);

  /** Never fails. Nothing is awaited before the sheet opens: browsers allow that only shortly after a tap. */
  async submitMethod(method: PaymentMethod, basket: Basket): Promise<void> {
    if (this.isSheetOpen()) return;
    if (!this.submission.admitsWallet()) return method.deselect();

    const { total } = basket;
    let hasSubmitted = false;
    const submit: PaymentSubmitHandler = (token, contact) => {
      hasSubmitted = true;
      return this.submission.submit({ method, token, total, contact });
    };
    const wallet = method instanceof PrepaidMethod ? method.prepaidRef : this.applePay;
    this.isSheetOpen.set(true);
    try {
      await wallet.checkout(basket, method, submit);
      if (!hasSubmitted) method.deselect();
    } catch (failure) {
      method.deselect();
      // A failed submit has been shown already.
      if (!hasSubmitted && !isCancellation(failure)) this.submission.showFailure(failure);
    } finally {
      this.isSheetOpen.set(false);
    }
  }
}
