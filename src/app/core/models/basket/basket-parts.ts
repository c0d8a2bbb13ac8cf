import { BaseModel, OpenRecord, RawRecord, withParts } from '../base-model';

/** One chosen option of a line. */
export class BasketChoice extends OpenRecord {
  declare choiceid: number | string | null;
  declare optionid?: number | string;
  declare name?: string;
  declare quantity?: number;
  declare cost?: number;
  declare price?: number;

  constructor(raw?: RawRecord | null) {
    super(raw && { ...raw, choiceid: raw.choiceid ?? raw.optionid });
  }
}

export class Discount extends BaseModel {
  description: string | null = null;
  amount = 0;
  type: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class Fee extends OpenRecord {
  declare description?: string;
  declare amount: number;
  declare note?: string;
}

export class Donation extends OpenRecord {
  declare id?: number | string;
  declare description?: string;
  declare amount?: number;
}

export class Tax extends BaseModel {
  label: string | null = null;
  tax: number | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** The guest's answer to a field that the restaurant asks for. */
export class CustomField extends BaseModel {
  isrequired = true;
  scope: string | null = null;
  validationregex: string | null = null;
  value: string | null = null;
  label: string | null = null;
  id: number | string = 0;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** A field that a restaurant asks for at checkout. */
export class CustomFieldDefinition extends BaseModel {
  required = false;
  validationregex: string | null = null;
  qualificationcriteria: string | null = null;
  label: string | null = null;
  id: number | string = 0;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class DeliveryAddress extends BaseModel {
  id: number | string = 0;
  building: string | null = null;
  streetaddress: string | null = null;
  city: string | null = null;
  state: string | null = null;
  zipcode: string | null = null;
  phonenumber: string | null = null;
  specialinstructions: string | null = null;
  isdefault = true;
  declare latitude?: number;
  declare longitude?: number;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class DeliveryStatus extends BaseModel {
  id: number | string = 0;
  status: string | null = null;
  drivername: string | null = null;
  driverphonenumber: string | null = null;
  deliveryservice: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** One tip to choose from. */
export class TipAmount extends BaseModel {
  key: string | null = null;
  value: number | string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class BatchChoice extends BaseModel {
  choiceid: number | string | null = null;
  chainchoiceid: number | string | null = null;
  quantity: number | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** A product that goes into the basket together with another one. */
export class BatchProduct extends BaseModel {
  chainproductid: number | string | null = null;
  productid: number | string | null = null;
  quantity: number | null = null;
  declare choices?: BatchChoice[];

  constructor(raw: RawRecord) {
    super();
    this.initialize(withParts(raw, { choices: [BatchChoice] }));
  }
}
