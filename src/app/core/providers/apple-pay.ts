import { InjectionToken } from '@angular/core';
import type { Basket } from '../models/basket/basket';

/** Who pays with Apple's wallet, as the guest gave it there. */
export interface WalletContact {
  firstname?: string;
  lastname?: string;
  emailaddress?: string;
  contactnumber?: string;
  zip?: string;
}

export interface ApplePay {
  isAvailableForIOS(): boolean;
  isAvailableForWEB(): boolean;
  /** Runs the wallet's sheet; `submit` places the order and decides whether the sheet shows success. */
  checkout(
    basket: Basket,
    paymentComponent: any,
    submit: (token: any, contact: WalletContact) => Promise<any>,
  ): Promise<any> | undefined;
}

/** Bound by the checkout, which brings the service. */
export const ApplePayServiceDIToken = new InjectionToken<ApplePay>('ApplePayServiceDIToken');
