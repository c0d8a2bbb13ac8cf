/// <reference types="applepayjs" />
import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { extractErrorMessage } from '../../core/http/failures';
import { loggable, withoutTokens } from '../../core/http/without-tokens';
import type { Basket } from '../../core/models/basket/basket';
import type { ApplePay } from '../../core/providers/apple-pay';
import type { PaymentComponent, PaymentSubmitHandler } from '../../core/providers/payment-provider';
import { environment } from '../../core/settings/environment';
import { applePayPlugin } from '../../native/apple-pay';
import { checkoutCostRows } from '../page/summary/cost-rows';
import { MerchantCapabilities, SupportedNetworks, TotalPaymentLabel } from './apple-pay-config';
import { contactOfNativePayment, contactOfWebPayment } from './wallet-contact';

/**
 * The search for a version starts here and goes down, so no higher version is requested even where
 * the browser has one.
 */
export const LATEST_APPLE_PAY_WEB_API_VERSION = 10;

/** A line of the sheet, in dollars. */
interface OrderItem {
  label: string;
  /**
   * Negative for a deduction such as a coupon.
   */
  amount: number;
}

const market = { countryCode: 'US', currencyCode: 'USD' };

/** Runs the Apple Pay sheet: the phone's in the app on iOS, the browser's on the web. */
@Injectable()
export class ApplePayService implements ApplePay {
  private readonly platform = inject(Platform);
  private readonly ordering = inject(OloOrderingService);
  private readonly translate = inject(TranslateService);
  private readonly supportedNetworks = inject(SupportedNetworks);
  private readonly totalPaymentLabel = inject(TotalPaymentLabel);
  private readonly merchantCapabilities = inject(MerchantCapabilities);

  isAvailableForIOS(): boolean {
    return environment.isMobileApp && this.platform.is('ios');
  }

  /**
   * The `typeof` test has to precede any other use of `ApplePaySession`, since naming an
   * undeclared global directly would throw. A true answer also means that
   * `getNewestSupportedVersion` found a version, on which the web checkout relies.
   */
  isAvailableForWEB(): boolean {
    if (environment.isMobileApp || typeof ApplePaySession === 'undefined') return false;
    try {
      return ApplePaySession.canMakePayments() && !!this.getNewestSupportedVersion();
    } catch {
      // Safari throws on a page that is not served securely.
      return false;
    }
  }

  /** Opens the sheet before it returns: browsers allow that only shortly after a tap. */
  checkout(
    basket: Basket,
    component: PaymentComponent,
    submit: PaymentSubmitHandler,
  ): Promise<unknown> | undefined {
    // The two checks exclude each other through `isMobileApp`; where neither holds, the caller
    // gets undefined at once rather than a promise.
    if (this.isAvailableForIOS()) return this.checkoutWithApplePayForIOS(basket, component, submit);
    if (this.isAvailableForWEB()) return this.checkoutWithApplePayForWEB(basket, component, submit);
    return undefined;
  }

  /**
   * Needs `ApplePaySession` to exist. With a browser that supports up to 3, versions 10 to 4 are
   * turned down and 3 is returned.
   */
  getNewestSupportedVersion(): number | undefined {
    for (let version = LATEST_APPLE_PAY_WEB_API_VERSION; version > 0; version--) {
      if (ApplePaySession.supportsVersion(version)) return version;
    }
    return undefined;
  }

  private async checkoutWithApplePayForIOS(
    basket: Basket,
    component: PaymentComponent,
    submit: PaymentSubmitHandler,
  ): Promise<void> {
    // The sheet and the order share one `try`, so a failed sheet request and a refused order take
    // the same path: logged, sheet closed as failed, failure passed on.
    try {
      const payment = await applePayPlugin.makePaymentRequest({
        ...market,
        items: [...this.getOrderItems(basket), this.getTotalOrderItem(component)],
        shippingMethods: [],
        merchantIdentifier: environment.merchantIdentifier,
        shippingAddressRequirement: ['name', 'email', 'phone'],
        billingAddressRequirement: ['name', 'postcode'],
        supportedNetworks: this.supportedNetworks,
        merchantCapabilities: this.merchantCapabilities,
      });
      // Awaited so that a refusal lands in the `catch` below; the order's result is dropped, and
      // the caller gets a promise of nothing.
      await submit(payment, contactOfNativePayment(payment));
    } catch (failure) {
      if (!environment.production) {
        alert(
          `(this message will not be shown in production) error with apple pay: ${withoutTokens(JSON.stringify(failure) ?? '')}`,
        );
      }
      logFailure(failure);
      closeNativeSheet('failure');
      throw failure;
    }
    // Outside the `try`, so trouble at this point can't mark a placed order as failed.
    closeNativeSheet('success');
  }

  private checkoutWithApplePayForWEB(
    basket: Basket,
    component: PaymentComponent,
    submit: PaymentSubmitHandler,
  ): Promise<unknown> {
    // The executor runs at once, so the session is created and begun before this method returns.
    // If the constructor throws, the promise rejects.
    return new Promise((resolve, reject) => {
      const session = new ApplePaySession(this.getNewestSupportedVersion()!, {
        ...market,
        merchantCapabilities: ['supports3DS'],
        supportedNetworks: this.supportedNetworks,
        requiredBillingContactFields: ['postalAddress', 'name'],
        requiredShippingContactFields: ['name', 'email', 'phone'],
        lineItems: this.getOrderItems(basket).map(toWebItem),
        total: toWebItem(this.getTotalOrderItem(component)),
      });
      const fail = (failure: unknown) => {
        logFailure(failure);
        reject(failure);
      };

      // The sheet can't go on until it is given the merchant session; a failed request ends the
      // checkout through `fail`.
      session.onvalidatemerchant = ({ validationURL }) =>
        void this.ordering
          .getApplePaySession({ validationUrl: validationURL })
          .then((merchantSession) => session.completeMerchantValidation(merchantSession))
          .catch(fail);
      // Rejects with the cancel event itself, unlogged.
      session.oncancel = reject;
      session.onpaymentauthorized = ({ payment }) => {
        // The sheet gives up on a slow order by itself. From here on, only the order says how the payment ended.
        session.oncancel = () => {};
        // Both callbacks go into one `then`, so an error thrown while handling success would not
        // be reported to the sheet as a failed payment.
        submit(payment.token, contactOfWebPayment(payment)).then(
          (result) => {
            closeWebSheet(session, ApplePaySession.STATUS_SUCCESS);
            resolve(result);
          },
          (failure) => {
            closeWebSheet(session, ApplePaySession.STATUS_FAILURE);
            fail(failure);
          },
        );
      };
      // Comes last, when the handlers are in place, so that no event of the sheet is missed.
      session.begin();
    });
  }

  /** The lines above the sheet's total: the same as in the checkout's summary. */
  private getOrderItems(basket: Basket): OrderItem[] {
    // `sign` marks a deduction: a coupon row of 5 becomes -5. The total's row is dropped because
    // each sheet gets its total from `getTotalOrderItem`.
    return checkoutCostRows(basket, (key) => this.translate.instant(key))
      .filter(({ isTotal }) => !isTotal)
      .map(({ label, amount, sign }) => ({ label, amount: Number(amount) * (sign ? -1 : 1) }));
  }

  private getTotalOrderItem({ paymentForm }: PaymentComponent): OrderItem {
    return { label: this.totalPaymentLabel, amount: Number(paymentForm.value.amount) };
  }
}

/**
 * The browser takes amounts as decimal text: 1.1 becomes "1.10" and -5 becomes "-5.00".
 */
const toWebItem = ({ label, amount }: OrderItem) => ({ label, amount: amount.toFixed(2) });

const logFailure = (failure: unknown) => console.error(extractErrorMessage(failure) ?? loggable(failure));

/** Not awaited: the plugin doesn't answer when its sheet has gone, and the order's outcome stands either way. */
function closeNativeSheet(status: 'success' | 'failure'): void {
  // The `catch` keeps a rejected answer from surfacing as an unhandled rejection.
  applePayPlugin.completeLastTransaction(status).catch(logFailure);
}

/**
 * Must not throw, since its callers settle the checkout's promise right after it.
 */
function closeWebSheet(session: ApplePaySession, status: number): void {
  try {
    session.completePayment(status);
  } catch {
    // The sheet has closed by itself; the order's outcome stands.
  }
}
