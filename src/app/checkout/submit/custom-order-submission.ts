import { Injectable, inject } from '@angular/core';
import { loggable } from '../../core/http/without-tokens';
import type { Basket } from '../../core/models/basket/basket';
import type { PaymentData } from '../../core/models/payment/payment';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import type { CheckoutOverride } from '../payment/methods/payment-method';
import { isAurusMode } from '../payment/rules/custom-billing-schemes';
import { toPaymentAccount } from './custom-payment-accounts';
import { OrderSubmission, type WalletAuthorization } from './order-submission';

/** In the card mode "AURUS" every order goes through the brand's payments API, which wants payments in its own form. */
@Injectable()
export class CustomOrderSubmission extends OrderSubmission {
  private readonly api = inject(LocalApiHelperService);

  protected override async prepareSending(
    paymentData: PaymentData,
    basket: Basket,
    wallet?: WalletAuthorization,
  ): Promise<CheckoutOverride | null> {
    if (!isAurusMode()) return super.prepareSending(paymentData, basket, wallet);
    // The API understands the payments in their first form too.
    await this.transformAurusSubmission(paymentData, basket, wallet).catch((failure) =>
      console.error('failed to prepare submission', loggable(failure)),
    );
    return () => this.api.submitBasketAurus(basket, paymentData);
  }

  /** Changes `paymentData` only once every payment has its new form. */
  private async transformAurusSubmission(
    paymentData: Partial<PaymentData>,
    { restaurant, vendorid }: Basket,
    wallet?: WalletAuthorization,
  ): Promise<void> {
    const createWalletToken = async () => {
      if (!wallet) throw new Error('No wallet has authorized this payment.');
      return (await this.api.createApplePayToken(wallet.token, restaurant?.id ?? vendorid!))?.token ?? null;
    };
    const entries = paymentData.billingaccounts ?? [];
    const paymentAccounts = await Promise.all(
      entries.map((entry) => toPaymentAccount(entry, createWalletToken)),
    );
    Object.assign(paymentData, { zenmur: { paymentAccounts } });
    delete paymentData.billingaccounts;
  }
}
