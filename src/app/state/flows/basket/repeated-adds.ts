import { Injectable, inject } from '@angular/core';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { sameId } from '../../../core/models/ids';
import { findProductInstancesInBasket } from '../../../core/ordering/basket-lines';
import { atMost } from '../../../core/time/at-most';
import { FlowState } from '../flow-state';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';

const readMs = 5000;

/**
 * Remembers the adds that failed in the guest's eyes although their line may be in the basket. The guest's next add of the
 * same product, perhaps in another size, then changes that line and doesn't buy a second one.
 */
@Injectable({ providedIn: 'root' })
export class RepeatedAdds {
  private readonly state = inject(FlowState);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);

  /** Each with the lines that are known to be others. */
  private expected: { basketId: string; line: BasketProduct; others: BasketProduct[] }[] = [];

  /**
   * Notes adds that count as failed. The lines that the bag shows by now are others, or their add would have proved done.
   * Only a line with an id is there already, and lacks what belongs to it.
   */
  expect(lines: BasketProduct[]): void {
    const { basket } = this.state.current;
    // Of a basket whose lines aren't read, nobody knows which are new.
    if (!basket?.products) return;
    const others = basket.products.filter(({ id }) => !lines.some((line) => sameId(line.id, id)));
    this.expected.push(...lines.map((line) => ({ basketId: basket.id, line, others })));
  }

  /** The line that an earlier add of the product has left in the basket, which is read for it. */
  async findArrived(line: BasketProduct): Promise<BasketProduct | undefined> {
    const { basket } = this.state.current;
    const earlier = this.expected.find(
      (add) => this.succession.presentBasketId(add.basketId) === basket?.id && add.line.equals(line),
    );
    if (!earlier) return undefined;
    const isRead = await atMost(readMs, this.reads.getBasket(true));
    // Without a look at the bag, the dish might be bought twice.
    if (!isRead && this.state.current.basket) throw new Error('');
    this.expected = this.expected.filter((add) => add !== earlier);
    const product = { id: line.productid ?? line.productId };
    const instances = findProductInstancesInBasket(product, this.state.current.basket);
    return this.succession.findNewLines(earlier.others, instances)[0];
  }

  /** Once the guest has seen in the bag what has arrived, another add of the product is wanted. */
  async forget(): Promise<void> {
    if (this.expected.length && (await this.reads.getBasket(true))) this.expected = [];
  }
}
