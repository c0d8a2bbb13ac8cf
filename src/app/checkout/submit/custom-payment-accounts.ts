import type { PaymentEntry } from '../../core/models/payment/payment';

/** One payment of an order in the form of the brand's payments API. */
export interface PaymentAccount {
  accountType: 'GiftCard' | 'SavedCreditCard' | 'OneTimeCreditCard' | 'ApplePay';
  accountId?: number | string | null;
  pin?: string | null;
  amount: number | null;
  tipportion: number;
}

/** Every entry that is neither a gift card nor a card is the wallet's, and needs a token made for this order. */
export async function toPaymentAccount(
  { billingmethod, billingfields, billingaccountid, amount, tipportion }: PaymentEntry,
  createWalletToken: () => Promise<string | null>,
): Promise<PaymentAccount> {
  if (billingmethod.includes('storedvalue')) {
    const field = (word: string) =>
      billingfields.find(({ name }) => name?.toLowerCase().includes(word))?.value;
    return { accountType: 'GiftCard', accountId: field('number'), pin: field('pin'), amount, tipportion };
  }
  if (/billingaccount|creditcard/.test(billingmethod)) {
    const accountType = billingmethod.includes('bill') ? 'SavedCreditCard' : 'OneTimeCreditCard';
    return { accountType, accountId: billingaccountid, amount, tipportion };
  }
  return { accountType: 'ApplePay', accountId: await createWalletToken(), amount, tipportion };
}
