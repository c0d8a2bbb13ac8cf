import { BaseModel, RawRecord, withParts } from '../base-model';
import type { PaymentType } from '../enums';
import type { BillingAccount, BillingScheme } from './payment';

/** A field that the guest fills in for a way of paying. */
export class BillingField extends BaseModel {
  name: string | null = null;
  type: string | null = null;
  label: string | null = null;
  minlength = 0;
  maxlength = 0;
  isMandatory = true;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class BillingSetting extends BaseModel {
  name: string | null = null;
  value: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class BillingFieldValue extends BaseModel {
  name: string | null = null;
  value: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class GiftCardBalance extends BaseModel {
  success = false;
  balance = 0;
  message = '';

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class SavedAccountBalance extends BaseModel {
  balance: number | null = null;
  success: boolean | null = null;
  message: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** Opens the hosted card form for a limited time, counted from its arrival on the device. */
export class CheckoutPaymentToken extends BaseModel {
  ttlInHours = 2;
  accesstoken: string | null = null;
  createdAt: Date;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
    this.createdAt = new Date();
  }

  isValid(): boolean {
    const hours = Math.trunc((Date.now() - this.createdAt.getTime()) / 3_600_000);
    return hours < this.ttlInHours;
  }
}

export class CardVaultToken extends BaseModel {
  transactionId: string | null = null;
  aliasCC: string | null = null;
  aliasCVV: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class WorldpayIds extends BaseModel {
  transactionId: string | null = null;
  orderId: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class CardInfo extends BaseModel {
  brand: string | null = null;
  issuer: string | null = null;
  type: string | null = null;
  distinction: string | null = null;
  country: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class CardValidationResult extends BaseModel {
  result: string | null = null;
  transactionId: string | null = null;
  cardInfo: CardInfo | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { cardInfo: CardInfo }));
  }
}

/** The payer, and the card, of a wallet payment. */
export class GuestContact extends BaseModel {
  firstname: string | null = null;
  lastname: string | null = null;
  emailaddress: string | null = null;
  declare usertype?: string;
  declare authtoken?: string | null;
  declare contactnumber?: string | null;
  declare cardnumber?: string;
  declare billingmethod?: string;
  declare digitalwallet?: any;
  declare billingschemeid?: number | string;
  declare zip?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** One way of paying on the checkout page: the chosen one, and those that share the total. */
export class PaymentContainer extends BaseModel {
  selected = false;
  added = false;
  /** A way of paying, or a saved account's own type. */
  declare type?: PaymentType | string;
  declare billingScheme?: BillingScheme;
  declare billingSchemeAccount?: BillingAccount | null;
  /** Its state on the page: a `PaymentMethod`. */
  declare instance?: any;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

// The platform's interface: nothing in this app uses what follows.

/** Tells the ways of paying on the checkout page that one of them changed. */
export class PaymentContainerChange extends BaseModel {
  /** The component that changed, and all of them. */
  changed: any = null;
  list: any[] = [];

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}
