import { OpenRecord, RawRecord, withParts } from '../base-model';
import { BasketProduct } from '../basket/basket-product';
import { CategoryProduct } from '../menu/category-product';
import type { AddToBasketSource, BasketOrigin } from '../enums';
import { LastSessionOrder } from '../order/last-session-order';
import { Restaurant } from '../restaurant/restaurant';

/** A basket line beside its product of the menu. */
export class TrackedProduct extends OpenRecord {
  declare categoryProduct: CategoryProduct;
  declare basketProduct: BasketProduct;

  constructor(raw: RawRecord) {
    const { categoryProduct, basketProduct } = raw;
    super({
      ...raw,
      categoryProduct: new CategoryProduct(categoryProduct),
      basketProduct: new BasketProduct(basketProduct),
    });
  }
}

/** The line's quantity is what was added. */
export class AddedToBasketEvent extends TrackedProduct {
  declare addMethod?: `${AddToBasketSource}` | `${BasketOrigin}`;
}

/** The line's quantity is what was removed. */
export class RemovedFromBasketEvent extends TrackedProduct {
  declare cost?: number;
}

/** A product that the guest met in a list. */
abstract class ListedProductEvent extends OpenRecord {
  static readonly CAROUSEL = 'Homepage Featured Carousel';
  static readonly MENU = 'Menu Category Page';
  static readonly RECOMMENDED = 'Cart Recommended Additions';

  declare categoryProduct: CategoryProduct;
  /** One of the names above, or the name of a category. */
  declare list?: string;
  /** Counted from 0. */
  declare position?: number;

  constructor(raw: RawRecord) {
    super({ ...raw, categoryProduct: new CategoryProduct(raw.categoryProduct) });
  }
}

export class ProductImpressionEvent extends ListedProductEvent {
  /** Another name for `list`. */
  declare item_list_name?: string;
}

export class ProductClickedEvent extends ListedProductEvent {
  static readonly FEATURED = 'Featured Item Menu Carousel';
}

/** Its list is the one that the guest came from. */
export class ProductViewedEvent extends ListedProductEvent {}

/** The bag was shown. */
export class CartViewedEvent extends OpenRecord {
  declare products?: TrackedProduct[];

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { products: [TrackedProduct] }));
  }
}

/** The guest went on from the bag to the checkout. */
export class CheckoutClickedEvent extends OpenRecord {
  declare products?: TrackedProduct[];

  constructor(raw?: RawRecord | null) {
    super(withParts(raw, { products: [TrackedProduct] }));
  }
}

/** An order was placed. */
export class CheckoutEvent extends OpenRecord {
  declare location?: Restaurant;
  declare lastSessionOrder?: LastSessionOrder;
  declare products?: TrackedProduct[];
  declare paymentType?: string;

  constructor(raw?: RawRecord | null) {
    super(
      withParts(raw, {
        location: Restaurant,
        lastSessionOrder: LastSessionOrder,
        products: [TrackedProduct],
      }),
    );
  }
}
