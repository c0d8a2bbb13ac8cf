type CardEntryProduct = 'AURUS' | 'OLO_CHECKOUT_JS' | 'PCI_PROXY';

/** Card entry, wallets, billing schemes and tips. */
export const paymentSettings = {
  /** Card numbers are typed into hosted fields only. */
  requirePCI: true,
  activePciCheckoutProduct: 'AURUS' as CardEntryProduct,
  /** Takes over when the hosted checkout frame fails. */
  fallbackPciCheckoutProduct: 'PCI_PROXY' as CardEntryProduct,
  pciProxyJs: '',
  pciProxyMerchantId: '',
  oloCheckoutJs: '',
  oloCheckoutBrandAccessId: '',
  /** Only messages from these origins count in the card dialog. */
  cardVaultOrigins: [] as string[],
  /** Apple Pay. */
  merchantIdentifier: '',
  /** Account types that count as saved gift cards. */
  giftCardTypes: [
    'giftcard',
    'Vellani Test Gift Card',
    'Vellani Gift Cards',
    'Vellani Mock Gift Card',
    'Vellani Branded Gift Cards',
    'Generic Mock Gift Card',
    'Glimmets',
  ],
  excludeBillingSchemesById: [] as (number | string)[],
  excludeBillingSchemesByName: ['Vellani LevelUp'],
  /** When off, the first payment slot is selected at once. */
  addCreditCardViaButton: true,
  /** A refused order shows our own message instead of the backend's. */
  oloOrderFailureOverride: false,
  alertCouponError: false,
  tipAmountDollars: [3, 2, 1, 0],
  tipAmountPercents: [0, 10, 15, 20],
  /** From `tipThreshold` on, tips are offered in percent instead of dollars. */
  tipThresholdEnabled: false,
  tipThreshold: 0,
  /** Past the last choice: no tip until the guest chooses one. */
  tipIndexDefault: 4,
  /** The default tip applies as soon as the basket is worth something. */
  tipAuto: false,
  tipResetOnThresholdChange: false,
  resetTipAfterCheckout: true,
  /** Typed digits are cents. */
  autoFormatCurrencyInput: true,
};
