import { InjectionToken } from '@angular/core';
import type { Basket } from '../models/basket/basket';
import type { PaymentComponent, PaymentSubmitHandler } from './payment-provider';

export interface ApplePay {
  isAvailableForIOS(): boolean;
  isAvailableForWEB(): boolean;
  /**
   * Opens the payment sheet; `submit` places the order and decides whether the sheet shows success.
   * Returns undefined where Apple Pay is not available.
   */
  checkout(
    basket: Basket,
    paymentComponent: PaymentComponent,
    submit: PaymentSubmitHandler,
  ): Promise<unknown> | undefined;
}

/** The checkout area binds its Apple Pay service to this token. */
export const ApplePayServiceDIToken = new InjectionToken<ApplePay>('ApplePayServiceDIToken');
