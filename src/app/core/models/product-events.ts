/*
 * Describes events about products and the bag: adding, removing, showing, clicking and viewing a
 * product, then opening the bag, going to the checkout and placing an order. Events about one
 * product rebuild their categoryProduct, and a basketProduct where they have one, as model
 * instances. The bag and checkout events do the same for each pair in products through
 * withTrackedProducts. Every constructor hands the finished record to initialize once super() has
 * run.
 */
import { BaseModel, RawRecord, withParts } from './base-model';
import { BasketProduct } from './basket-product';
import { CategoryProduct } from './category-product';
import type { AddToBasketSource, BasketOrigin } from './enums';
import { LastSessionOrder } from './last-session-order';
import { Restaurant } from './restaurant';

/** A basket line beside its product of the menu. */
export interface TrackedProduct {
  categoryProduct: CategoryProduct;
  basketProduct: BasketProduct;
}

/**
 * Needs a record, since it reads keys from it. The two instances come after the spread so that
 * they replace the plain values; other keys, such as cost or addMethod, stay as they are.
 */
function tracked(raw: RawRecord): RawRecord {
  return {
    ...raw,
    categoryProduct: new CategoryProduct(raw['categoryProduct']),
    basketProduct: new BasketProduct(raw['basketProduct']),
  };
}

/**
 * Swaps in a new array and leaves the caller's record and list untouched. An empty list stays an
 * empty list; a record without products, null and undefined come back as they are.
 */
function withTrackedProducts(raw?: RawRecord | null) {
  return raw?.['products'] ? { ...raw, products: raw['products'].map(tracked) } : raw;
}

export class AddedToBasketEvent extends BaseModel {
  declare categoryProduct: CategoryProduct;
  /** Its quantity is what was added. */
  declare basketProduct: BasketProduct;
  declare addMethod?: `${AddToBasketSource}` | `${BasketOrigin}`;

  constructor(raw: RawRecord) {
    super();
    this.initialize(tracked(raw));
  }
}

export class RemovedFromBasketEvent extends BaseModel {
  declare categoryProduct: CategoryProduct;
  /** Its quantity is what was removed. */
  declare basketProduct: BasketProduct;
  declare cost?: number;

  constructor(raw: RawRecord) {
    super();
    this.initialize(tracked(raw));
  }
}

/** A list showed a product to the guest. */
export class ProductImpressionEvent extends BaseModel {
  static readonly CAROUSEL = 'Homepage Featured Carousel';
  static readonly MENU = 'Menu Category Page';
  static readonly RECOMMENDED = 'Cart Recommended Additions';

  declare categoryProduct: CategoryProduct;
  /** One of the names above, or the name of a category. */
  declare list?: string;
  /** Counted from 0. */
  declare position?: number;

  constructor(raw: RawRecord) {
    super();
    this.initialize({ ...raw, categoryProduct: new CategoryProduct(raw['categoryProduct']) });
  }
}

export class ProductClickedEvent extends BaseModel {
  /**
   * The first three names repeat those of the impression event; a change to one belongs in both,
   * or the showing and the click of one list go by different names.
   */
  static readonly CAROUSEL = 'Homepage Featured Carousel';
  static readonly MENU = 'Menu Category Page';
  static readonly RECOMMENDED = 'Cart Recommended Additions';
  static readonly FEATURED = 'Featured Item Menu Carousel';

  declare categoryProduct: CategoryProduct;
  declare list?: string;
  declare position?: number;

  constructor(raw: RawRecord) {
    super();
    this.initialize({ ...raw, categoryProduct: new CategoryProduct(raw['categoryProduct']) });
  }
}

export class ProductViewedEvent extends BaseModel {
  declare categoryProduct: CategoryProduct;
  /** The list that the guest came from. */
  declare list?: string;

  constructor(raw: RawRecord) {
    super();
    this.initialize({ ...raw, categoryProduct: new CategoryProduct(raw['categoryProduct']) });
  }
}

/** The bag was shown. */
export class CartViewedEvent extends BaseModel {
  declare products?: TrackedProduct[];

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withTrackedProducts(raw));
  }
}

/** The guest went on from the bag to the checkout. */
export class CheckoutClickedEvent extends BaseModel {
  declare products?: TrackedProduct[];

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withTrackedProducts(raw));
  }
}

/** An order was placed. */
export class CheckoutEvent extends BaseModel {
  declare location?: Restaurant;
  declare lastSessionOrder?: LastSessionOrder;
  declare products?: TrackedProduct[];
  declare paymentType?: string;

  constructor(raw?: RawRecord | null) {
    super();
    // An entry of products is a plain pair of models, not an instance of one class, so it is built
    // here and withParts gets only the two single parts.
    const record = withTrackedProducts(raw);
    this.initialize(withParts(record, { location: Restaurant, lastSessionOrder: LastSessionOrder }));
  }
}
