import { reportMissingPlugin } from './bridge/native-plugin';

export interface NativePaymentRequest {
  /** The last one is the total. */
  items: { label: string; amount: number }[];
  shippingMethods: never[];
  merchantIdentifier: string;
  currencyCode: string;
  countryCode: string;
  shippingAddressRequirement: string[];
  billingAddressRequirement: string[];
  supportedNetworks: string[];
  merchantCapabilities: string[];
}

/** A payment that the guest has authorised on the phone. */
export interface NativePayment {
  /** Base64 text. */
  paymentData: string;
  paymentMethodDisplayName?: string;
  paymentMethodNetwork?: string;
  billingNameFirst?: string;
  billingNameLast?: string;
  billingPostalCode?: string;
  shippingEmailAddress?: string;
  shippingPhoneNumber?: string;
}

/** The Cordova plugin ships no types. */
export interface ApplePayPlugin {
  /** Shows the sheet. Rejects with "Payment not completed." when the guest cancels. */
  makePaymentRequest(request: NativePaymentRequest): Promise<NativePayment>;
  /** Closes the sheet. */
  completeLastTransaction(status: 'success' | 'failure'): Promise<unknown>;
}

const shell = globalThis as { ApplePay?: ApplePayPlugin };

/** The phone's wallet. There is no web fallback: a browser has its own Apple Pay session. */
export const applePayPlugin: ApplePayPlugin = {
  async makePaymentRequest(request) {
    if (shell.ApplePay) return shell.ApplePay.makePaymentRequest(request);
    reportMissingPlugin('ApplePay');
    throw new Error('Apple Pay is not available on this device.');
  },
  completeLastTransaction: async (status) => shell.ApplePay?.completeLastTransaction(status),
};
