import { OpenRecord, RawRecord, withParts } from '../base-model';
import { PunchhGiftCard } from '../loyalty/loyalty';
import { BillingAccount } from './payment';

/** How a payment method is drawn. */
export enum PaymentCardDisplayMode {
  /** An entry of a list to choose from. */
  selection = 'selection',
  /** Opens the payment selection. */
  modalControl = 'modalControl',
  default = 'default',
}

/** What a code for the restaurant's scanner pays with. */
export enum ScanPaymentType {
  CREDIT_CARD = 'recurring',
  GIFT_CARD = 'GiftCard',
  /** Nothing is paid: the code only redeems a reward. */
  BANKED_CURRENCY = 'banked_currency',
}

/** A code that pays once in the restaurant. */
export class ScanToken extends OpenRecord {
  declare single_scan_code: string;
  /** The moment from which the code is no longer valid. */
  declare expires_in: string;
  declare type: ScanPaymentType;
}

export class CardDetails extends OpenRecord {
  /** The card vault's code: "VIC", "MCC", "AXC", "DCC", "NVC", "JCB Card" or "GCC". */
  declare card_type: string;
  /** The last four digits. */
  declare cc_4: string;
  /** Two digits, like the year. */
  declare expiry_month: string;
  declare expiry_year: string;
}

/** A card that the vault keeps for the guest; screens tell it from the stored-value card by its class. */
export class PaymentCard extends OpenRecord {
  declare uuid: string;
  declare preferred?: boolean;
  declare card_details?: CardDetails;

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { card_details: CardDetails }));
  }

  /** The card as the checkout shows it. */
  convertToBillingSchemeAccount(): BillingAccount {
    const { card_type = '', cc_4 = '', expiry_month = '', expiry_year = '' } = this.card_details ?? {};
    return new BillingAccount({
      accountid: this.uuid,
      accounttype: 'creditcard',
      cardtype: card_type,
      cardsuffix: cc_4,
      description: `Credit Card ${card_type.toUpperCase()} x-${cc_4}`,
      removable: false,
      expiration: expiry_month + expiry_year,
      isdefault: this.preferred ?? false,
      accountidstring: this.uuid,
      balance: {},
    });
  }
}

/** All that the guest can pay with. */
export class PaymentMethods extends OpenRecord {
  declare cards?: PaymentCard[];
  declare giftCard?: PunchhGiftCard | null;

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { cards: [PaymentCard], giftCard: PunchhGiftCard }));
  }
}
