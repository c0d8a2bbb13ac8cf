import { Injectable, inject } from '@angular/core';
import type { Basket } from '../../../core/models/basket/basket';
import type { Store } from '../../app/order-inputs';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { BasketFlow } from './basket-flow';
import { HandoffFlow } from './handoff-flow';
import { copyLine } from './line-requests';
import { PriceFlow } from './price-flow';
import { carryOverAnswers, findClosestMode } from './renewal-rules';

type Step = () => Promise<unknown>;

/** Copies the open basket into a new one, for `OrderStartFlow`. */
@Injectable({ providedIn: 'root' })
export class BasketRenewal {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly basket = inject(BasketFlow);
  private readonly handoff = inject(HandoffFlow);
  private readonly price = inject(PriceFlow);

  /** `createBasket` opens the empty basket. A refused step is recorded, and the remaining steps still run. */
  async renew(createBasket: (store: Store) => Promise<void>): Promise<void> {
    const { basket: held, lastSessionOrder } = this.state.current;
    if (!held || held.id === lastSessionOrder?.basket?.id) return;
    // A basket restored from storage has no lines yet.
    if (!held.products) await this.basket.getBasket(true);
    const { basket: old } = this.state.current;
    if (!old?.products) return;
    const refusals: unknown[] = [];
    for (const step of [() => createBasket(old.vendorid), ...this.listCopySteps(old)]) {
      await step().catch((failure) => refusals.push(...[failure].flat()));
      const { basket } = this.state.current;
      if (!basket || basket === old) break;
    }
    // When no line could be copied, the old basket is kept so that the guest doesn't lose them.
    if (old.products.length && !this.state.current.basket?.products?.length)
      this.state.dispatch('SET_BASKET', old);
    if (refusals.length) this.failures.errors(refusals);
  }

  private listCopySteps(old: Basket): Step[] {
    const lines = old.products!.map(copyLine);
    return [
      async () => old.timewanted && this.handoff.setTimeWanted(old.timewanted),
      () => this.handoff.applyMode(findClosestMode(old), old.deliveryaddress),
      async () => old.inManualFireMode() && this.handoff.setTimeWanted(null, true),
      async () => lines.length && this.basket.addLines(lines),
      async () => old.coupon && this.price.applyCoupon(old.coupon.couponcode),
      () => this.copyAnswers(old),
    ];
  }

  private async copyAnswers(old: Basket): Promise<void> {
    const basket = this.state.requireBasket();
    for (const field of carryOverAnswers(old, basket)) await this.handoff.setCustomField(field, basket.id);
  }
}
