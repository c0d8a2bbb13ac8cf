import { BaseModel, OpenRecord, RawRecord, withParts } from '../base-model';

/** A key and value that the menu's owners attach to a category, product, group or option. */
export class MetadataEntry extends BaseModel {
  key: string | null = null;
  value: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** What the guest is told about a product that can only be ordered on its own terms. */
export class ExclusiveInfo extends OpenRecord {
  declare description?: string;
  declare timeInfo?: string;
}

export class ProductCost extends BaseModel {
  cost = 0;
  baseCalories = 0;
  maxCalories = 0;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class DisclaimerImage extends BaseModel {
  groupname: string | null = null;
  description: string | null = null;
  isdefault = true;
  filename: string | null = null;
  url: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

export class Disclaimer extends BaseModel {
  code: string | null = null;
  name: string | null = null;
  disclaimer: string | null = null;
  images: DisclaimerImage[] = [];

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { images: [DisclaimerImage] }));
  }
}

export class MenuDisclaimers extends BaseModel {
  imagepath: string | null = null;
  disclaimers: Disclaimer[] = [];

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { disclaimers: [Disclaimer] }));
  }
}

/** A link that takes the place of a token in a disclaimer's text. */
export class DisclaimerLinkReplacement extends OpenRecord {
  declare token: string;
  declare replacementValue: string;
  declare altText?: string;
}

export class SavedProductChoice extends BaseModel {
  name: string | null = null;
  chainchoiceid: number | string | null = null;
  choices: SavedProductChoice[] | null = null;

  constructor(raw: RawRecord) {
    super();
    this.initialize(withParts(raw, { choices: [SavedProductChoice] }));
  }
}

export class SavedProductItem extends BaseModel {
  name: string | null = null;
  chainproductid: number | string | null = null;
  recipient: string | null = null;
  specialinstructions: string | null = null;
  quantity = 1;
  choices: SavedProductChoice[] | null = null;

  constructor(raw: RawRecord) {
    super();
    this.initialize(withParts(raw, { choices: [SavedProductChoice] }));
  }
}

/** A product that the guest saved with its choices. */
export class SavedProduct extends BaseModel {
  name: string | null = null;
  datecreated: string | null = null;
  id: number | string | null = null;
  product: SavedProductItem | null = null;

  constructor(raw: RawRecord) {
    super();
    this.initialize(withParts(raw, { product: SavedProductItem }));
  }
}

/** The product to open once a restaurant is chosen. */
export class ProductRedirect extends BaseModel {
  category_slug: string | null = null;
  product_slug: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

// The platform's interface: nothing in this app uses what follows.

export class NutritionEntry extends OpenRecord {}
