/*
 * Shapes payment data on both sides of the checkout: the accounts and schemes that a basket can be
 * paid with, and the body of the order's submit request. Each constructor has withParts turn
 * nested records into their own classes, then passes the result to initialize. An account record
 * goes through withTextId before that. A scheme holds its settings, fields and accounts; a
 * PaymentData holds PaymentEntry items, which in turn hold the billing field values.
 */
import { BaseModel, RawRecord, withParts } from '../base-model';
import {
  BillingField,
  BillingFieldValue,
  BillingSetting,
  GiftCardBalance,
  SavedAccountBalance,
} from './payment-parts';

/** The backend sends an account's id as number and as text; the text keeps leading zeros. */
function withTextId(raw?: RawRecord | null) {
  // The text wins over the number: accountid 12 with accountidstring "0012" becomes "0012". The
  // record is copied, so the caller's object keeps its number. A missing or empty text, or no
  // record at all, goes through unchanged.
  return raw?.accountidstring ? { ...raw, accountid: raw.accountidstring } : raw;
}

/** A payment account offered for a basket. */
export class BillingAccount extends BaseModel {
  accountid: number | string | null = null;
  accounttype: string | null = null;
  cardtype: string | null = null;
  cardsuffix: string | null = null;
  description: string | null = null;
  removable = true;
  expiration: string | null = null;
  isdefault = true;
  balance: GiftCardBalance | null = null;
  accountidstring: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    // This has to follow super(): the field defaults above are set when super() returns, so values
    // filled in by the base constructor would be overwritten by them.
    this.initialize(withParts(withTextId(raw), { balance: GiftCardBalance }));
  }
}

/** A payment account that a signed-in guest keeps. */
export class SavedBillingAccount extends BaseModel {
  accountid: number | string | null = null;
  accounttype: string | null = null;
  cardtype: string | null = null;
  cardsuffix: string | null = null;
  description: string | null = null;
  removable: boolean | null = null;
  expiration: string | null = null;
  /**
   * Starts as false, unlike the basket's account, which counts as the default unless its record
   * says otherwise.
   */
  isdefault = false;
  balance: SavedAccountBalance | null = null;
  accountidstring: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(withTextId(raw), { balance: SavedAccountBalance }));
  }
}

/** One way of paying a basket. */
export class BillingScheme extends BaseModel {
  id: number | string | null = null;
  name: string | null = null;
  type: string | null = null;
  cancheckbalance = true;
  supportsfulladdresscollection = true;
  supportssaveonfile = true;
  billingsettings: BillingSetting[] = [];
  fields: BillingField[] = [];
  accounts: BillingAccount[] = [];

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(
      withParts(raw, {
        billingsettings: [BillingSetting],
        fields: [BillingField],
        accounts: [BillingAccount],
      }),
    );
  }
}

/** One payment inside the order's submit request. */
export class PaymentEntry extends BaseModel {
  cardnumber: string | null = null;
  expiryyear: number | string | null = null;
  expirymonth: number | string | null = null;
  saveonfile = false;
  amount: number | null = null;
  tipportion = 0;
  streetaddress = '';
  streetaddress2 = '';
  city = '';
  state = '';
  zip: string | null = null;
  cvv: string | null = null;
  country: string | null = null;
  transactionid: string | null = null;
  billingmethod = 'creditcard';
  billingfields: BillingFieldValue[] = [];
  billingschemeid: number | string | null = null;
  /**
   * Declared without a value, so this key and the four below don't exist on an entry until
   * something sets them, while the fields above start with a value.
   */
  declare billingaccountid?: number | string | null;
  declare token?: string;
  declare cardtype?: string;
  declare cardlastfour?: string;
  declare digitalwallet?: { cardtype: string; cardlastfour: string };

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { billingfields: [BillingFieldValue] }));
  }
}

/** Body of the order's submit request; the keys go out in this order. */
export class PaymentData extends BaseModel {
  firstname: string | null = null;
  lastname: string | null = null;
  emailaddress: string | null = null;
  contactnumber: string | null = null;
  reference = '';
  orderref = '';
  usertype = 'guest';
  billingaccounts: PaymentEntry[] = [];
  saveonfile = false;
  authtoken: string | null = null;
  guestoptin = false;
  token = '';
  billingmethod = '';
  billingschemeid: number | string | null = null;
  cardtype = '';
  cardlastfour = '';
  expiryyear: number | string | null = null;
  expirymonth: number | string | null = null;
  zip = '';

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { billingaccounts: [PaymentEntry] }));
  }
}
