/*
 * Supplements the backend's schemes with ones defined here, and fills schemes with the loyalty
 * wallet's accounts. What is added or replaced depends on the card mode, which is read from the
 * environment at each call. Both exported scheme functions return new arrays or schemes where
 * something changes and leave their input as it was.
 */
import { PaymentType } from '../../../core/models/enums';
import { type BillingAccount, BillingScheme } from '../../../core/models/payment/payment';
import { environment } from '../../../core/settings/environment';
import { applePayName } from './billing-schemes';

/** In this card mode the loyalty wallet keeps the cards, and new ones are entered in its dialogs. */
export const isAurusMode = () => environment.activePciCheckoutProduct.includes('AURUS');

/**
 * Spread first in each scheme below, so that a scheme's own values win.
 */
const schemeDefaults = {
  accounts: [],
  billingsettings: [],
  fields: [],
  cancheckbalance: false,
  supportsfulladdresscollection: false,
  supportsolopay: false,
  supportssaveonfile: false,
  supportstokens: false,
};

const applePayScheme = {
  ...schemeDefaults,
  id: 240,
  name: applePayName,
  type: PaymentType.External,
  accounts: null,
  billingsettings: [
    { name: 'service', value: 'ApplePay' },
    { name: 'WalletType', value: 'EncryptedPayload' },
  ],
};

const giftCardScheme = {
  ...schemeDefaults,
  id: 378,
  name: 'Vellani Gift Card',
  type: PaymentType.GiftCard,
  cancheckbalance: true,
  fields: [
    {
      name: 'number',
      type: 'number',
      label: 'Vellani Gift Card Number',
      isMandatory: true,
      minlength: 1,
      maxlength: 22,
    },
    {
      name: 'pin',
      type: 'password',
      label: 'Vellani Gift Card PIN',
      isMandatory: false,
      minlength: 1,
      maxlength: 16,
    },
  ],
};

const creditCardScheme = {
  ...schemeDefaults,
  id: 1,
  name: 'Credit Card',
  type: PaymentType.CreditCard,
  supportssaveonfile: true,
  supportstokens: true,
};

/** Adds the schemes that the brand serves without the ordering backend offering them. */
export function withBrandSchemes(schemes: BillingScheme[]): BillingScheme[] {
  // Looks only at the schemes passed in, by type and not by name.
  const offers = (type: PaymentType) => schemes.some((scheme) => scheme.type === type);
  // Apple Pay depends on a prepaid scheme in either mode; the card schemes need the card mode and
  // a type not yet offered. In that mode, a lone gift card scheme gains just "Credit Card".
  const added = [
    ...(offers(PaymentType.Prepaid) ? [applePayScheme] : []),
    ...(isAurusMode() ? [giftCardScheme, creditCardScheme].filter(({ type }) => !offers(type)) : []),
  ];
  return [...schemes, ...added.map((scheme) => new BillingScheme(scheme))];
}

/** Puts the loyalty wallet's stored-value card and saved cards into the scheme that they belong to. */
export function withWalletAccounts(
  scheme: BillingScheme,
  { storedValue, cards }: { storedValue: BillingAccount | null; cards: BillingAccount[] },
): BillingScheme {
  const own = scheme.accounts ?? [];
  const having = (accounts: BillingAccount[]) => new BillingScheme({ ...scheme, accounts });

  // Matches on part of the type, so a longer type that contains the gift card's also qualifies.
  if (storedValue && scheme.type?.includes(PaymentType.GiftCard)) {
    // A listed id that merely contains the stored one counts as the same card: "00123" covers
    // "123", and no second entry is added.
    const isListed = own.some(({ accountid }) => String(accountid).includes(String(storedValue.accountid)));
    if (!isListed) return having(isAurusMode() ? [storedValue] : [...own, storedValue]);
  }
  // In the card mode the wallet's cards replace the scheme's accounts, even when there are none.
  // Otherwise the very same scheme object comes back.
  return isAurusMode() && scheme.type?.includes(PaymentType.CreditCard) ? having(cards) : scheme;
}
