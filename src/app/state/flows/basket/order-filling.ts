import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { isRefusedForGood } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import {
  type OrderContents,
  closestMode,
  compareOrders,
  contentsOf,
} from '../../../core/ordering/order-contents';
import { getNow } from '../../../core/time/store-time';
import { HandoffFlow } from './handoff-flow';
import { copyLine } from './line-requests';

interface Filled {
  basket: Basket;
  /** The backend's reasons for the steps that it refused. */
  refusals: unknown[];
  /** Why the filling stopped half-way: nobody answered. */
  failure?: unknown;
}

/** Brings an order's contents onto another basket, which nobody sees until the caller publishes it. */
@Injectable({ providedIn: 'root' })
export class OrderFilling {
  private readonly ordering = inject(OloOrderingService);
  private readonly handoff = inject(HandoffFlow);

  /**
   * Sends what `target` lacks, step by step; what is refused is left out alone. Never fails. The mode decides which times
   * there are, both decide what is sold, and the lines decide whether a discount applies. With `keepsHandoff` the guest has
   * chosen another mode for `target`.
   */
  async fill(target: Basket, contents: OrderContents, { keepsHandoff = false } = {}): Promise<Filled> {
    const { ordering, handoff } = this;
    const { address, timewanted, isHeld, coupon, reward } = contents;
    const filled: Filled = { basket: target, refusals: [] };
    const lost = () => compareOrders(contents, contentsOf(filled.basket));
    const send = async (request: (basket: Basket) => Promise<Basket>) => {
      try {
        const reply = await request(filled.basket);
        filled.basket = reply?.id ? reply : await ordering.getBasket(filled.basket, true);
      } catch (failure) {
        if (!isRefusedForGood(failure)) throw failure;
        filled.refusals.push((failure as { error?: unknown }).error);
      }
    };

    try {
      const mode = closestMode(target.restaurant, contents);
      if (!keepsHandoff && lost().handoff && (address || mode !== target.deliverymode))
        await send((basket) => handoff.sendMode(basket, mode, address));
      const hasPassed = !!timewanted && timewanted < getNow();
      if (lost().time && !hasPassed) {
        const hasTime = timewanted || isHeld;
        await send((basket) =>
          hasTime ? handoff.sendTime(basket, timewanted, isHeld) : ordering.asap(basket),
        );
      }
      const { lines, place } = lost();
      // A line names its product by an id that only its own restaurant knows.
      if (lines.length && !place) await send((basket) => ordering.addToBasket(basket, lines.map(copyLine)));
      if (lost().discount)
        await send((basket) =>
          coupon ? ordering.applyCoupon(basket, coupon) : ordering.applyReward(basket, reward!),
        );
      // Where no tip is taken, one that came along couldn't be taken off any more.
      const tip = filled.basket.allowstip === false ? 0 : contents.tip;
      if (tip !== (filled.basket.tip ?? 0)) await send((basket) => ordering.applyTip(basket, tip));
      for (const answer of lost().answers) await send((basket) => ordering.updateCustomField(answer, basket));
    } catch (failure) {
      filled.failure = failure;
    }
    return filled;
  }
}
