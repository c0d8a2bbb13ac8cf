/*
 * Pays with Apple Pay in two steps. First buildEntry turns the wallet's token into a payment
 * entry, in one shape for tokens from a phone and from the web. Later the checkout override finds
 * that entry again among the billing accounts of the payment data and submits the basket with it,
 * joined to the guest's contact fields. The entry's billing method and wallet description are what
 * the second step recognises it by, so both must stay in step.
 */
import { inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { PaymentType } from '../../../core/models/enums';
import { type PaymentData, PaymentEntry } from '../../../core/models/payment/payment';
import { GuestContact } from '../../../core/models/payment/payment-parts';
import { ApplePayServiceDIToken } from '../../../core/providers/apple-pay';
import type { WalletContact, WalletToken } from '../../../core/providers/payment-provider';
import { type CheckoutOverride, PaymentMethod } from './payment-method';

/**
 * Here paymentData is Base64 of a JSON text, and the card's description lies beside it.
 */
interface PhoneToken {
  paymentData: string;
  paymentMethodDisplayName?: string;
  paymentMethodNetwork?: string;
}

/**
 * Here the card's description is nested in paymentMethod.
 */
interface WebToken extends WalletToken {
  paymentMethod?: { displayName?: string; network?: string };
}

/** Pays the whole order with the token that the guest has authorised in the wallet's sheet. */
export class ApplePayMethod extends PaymentMethod {
  readonly type = PaymentType.External;

  private readonly ordering = inject(OloOrderingService);
  private readonly applePay = inject(ApplePayServiceDIToken);

  override getCheckoutOverrideFunc(paymentData: PaymentData): CheckoutOverride {
    // The payment data is read late: the store adds a member's token just before the call.
    return async () => this.ordering.makeBasketPayment(this.requireBasket(), getApplePayData(paymentData));
  }

  /**
   * Without payment data in the token there is nothing to charge, and no entry is built.
   */
  protected buildEntry(token?: WalletToken, contact?: WalletContact | null): PaymentEntry | null {
    if (!token?.paymentData) return null;
    return new PaymentEntry({
      ...(this.applePay.isAvailableForIOS() ? cardFromPhone(token as PhoneToken) : cardFromWeb(token)),
      amount: this.share().amount,
      billingmethod: 'digitalwallet',
      saveonfile: 'false',
      billingschemeid: this.billingScheme.id,
      zip: contact?.zip,
    });
  }
}

/**
 * The payment data is decoded and wrapped again, so that the encoded object has paymentData at its
 * top level, as a web token has. For the display name "Visa 1234" and the network "Visa",
 * describeCard cuts 5 characters and keeps "1234".
 */
const cardFromPhone = (token: PhoneToken) => ({
  cardnumber: encode({ paymentData: JSON.parse(atob(token.paymentData)) }),
  digitalwallet: describeCard(token.paymentMethodDisplayName, token.paymentMethodNetwork),
});

/**
 * The web token is encoded whole, with no decoding before it.
 */
const cardFromWeb = (token: WebToken) => ({
  cardnumber: encode(token),
  digitalwallet: describeCard(token.paymentMethod?.displayName, token.paymentMethod?.network),
});

/** The wallet names a card by its network and last digits: "Visa 1234". */
const describeCard = (displayName = '', network = '') => ({
  cardtype: network,
  cardlastfour: displayName.slice(network.length + 1),
});

/** JSON as Base64, by way of UTF-8: `btoa` alone throws on a card's name beyond Latin-1. */
const encode = (value: object) =>
  btoa(
    Array.from(new TextEncoder().encode(JSON.stringify(value)), (byte) => String.fromCharCode(byte)).join(''),
  );

/**
 * The billing method alone isn't enough: the entry must also carry the description of the wallet's
 * card.
 */
const findApplePayBillingAccount = (entries: PaymentEntry[]) =>
  entries.find(({ billingmethod, digitalwallet }) => billingmethod === 'digitalwallet' && digitalwallet);

function getApplePayData(paymentData: PaymentData): GuestContact {
  const { usertype, authtoken, contactnumber, firstname, lastname, emailaddress } = paymentData;
  const wallet = findApplePayBillingAccount(paymentData.billingaccounts);
  // This runs before makeBasketPayment is called, so nothing is sent without a wallet entry.
  // Inside the async override the error reaches the caller as a rejected promise.
  if (!wallet) throw new Error('The payment was not authorized.');
  const { cardnumber, billingmethod, digitalwallet, billingschemeid, zip } = wallet;
  return new GuestContact({
    ...{ usertype, authtoken, contactnumber, firstname, lastname, emailaddress },
    ...{ cardnumber, billingmethod, digitalwallet, billingschemeid, zip },
  });
}
