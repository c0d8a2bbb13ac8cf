import { BaseModel, RawRecord, withParts } from '../base-model';
import type { Basket } from '../basket/basket';
import { BasketProduct } from '../basket/basket-product';
import { sameId } from '../ids';
import type { Restaurant } from '../restaurant/restaurant';

/** A basket that the guest saved to order again. */
export class FavoriteOrder extends BaseModel {
  id: number | string | null = null;
  name: string | null = null;
  vendorid: number | string | null = null;
  vendorname: string | null = null;
  disabled = true;
  online = true;
  products: BasketProduct[] = [];
  error: any = null;
  success: any = null;
  restaurant: Restaurant | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(withParts(raw, { products: [BasketProduct] }));
  }

  // The platform's interface: nothing in this app uses what follows.

  /** Whether a basket holds the same products. Favourites spell the id `productid`, baskets `productId`. */
  equals(basket: Pick<Basket, 'products'>): boolean {
    const lines = basket.products ?? [];
    return (
      lines.length === this.products.length &&
      lines.every((line) => this.products.some((product) => sameId(product.productid, line.productId)))
    );
  }
}
