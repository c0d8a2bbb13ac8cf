/*
 * Builds the payment entry that charges one gift card for its share of the order, with number and
 * PIN passed as named billing fields.
 */
import { type BillingScheme, PaymentEntry } from '../../../core/models/payment/payment';
import type { Share } from './split';

/** What a gift card is charged by. */
export interface GiftCardCredentials {
  number: string;
  pin: string;
}

export function giftCardEntry(
  { number, pin }: GiftCardCredentials,
  share: Share,
  scheme: BillingScheme,
  saveonfile = false,
): PaymentEntry {
  // Fields after the spread share override any it has of the same name.
  return new PaymentEntry({
    billingfields: [
      { name: 'number', value: number },
      { name: 'pin', value: pin },
    ],
    ...share,
    saveonfile,
    billingmethod: 'storedvalue',
    billingschemeid: scheme.id,
  });
}
