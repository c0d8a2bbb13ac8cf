/// <reference types="applepayjs" />
import type { WalletContact } from '../../core/providers/payment-provider';
import type { NativePayment } from '../../native/apple-pay';

/**
 * Name and zip come from the billing address, email and phone from the shipping one, just as the
 * phone's request asks for them.
 */
export const contactOfNativePayment = (payment: NativePayment): WalletContact => ({
  firstname: payment.billingNameFirst,
  lastname: payment.billingNameLast,
  emailaddress: payment.shippingEmailAddress,
  contactnumber: payment.shippingPhoneNumber,
  zip: payment.billingPostalCode,
});

/**
 * The same split as above; a contact that the sheet leaves out gives undefined fields, not an
 * error.
 */
export const contactOfWebPayment = ({
  billingContact,
  shippingContact,
}: ApplePayJS.ApplePayPayment): WalletContact => ({
  firstname: billingContact?.givenName,
  lastname: billingContact?.familyName,
  emailaddress: shippingContact?.emailAddress,
  contactnumber: shippingContact?.phoneNumber,
  zip: billingContact?.postalCode,
});
