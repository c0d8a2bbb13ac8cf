/*
 * Changes what the guest pays apart from the lines: tip, coupon and rewards. Each operation is
 * phrased as a `Change`, with `send` for the request and `isDone` to tell from a basket whether it
 * has taken effect, and is handed to `BasketFlow`. When a coupon replaces a reward or the other
 * way round, the old discount is removed before the new one is sent. Reward changes are followed
 * by a validation of the basket.
 */
import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { toUSD } from '../../../core/models/numbers';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import type { Change } from '../basket-change';
import { BasketFlow } from './basket-flow';
import { HeldBasket } from './held-basket';

/** Tip, coupon and rewards. A basket has a coupon or rewards, never both. */
@Injectable({ providedIn: 'root' })
export class PriceFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly held = inject(HeldBasket);
  private readonly basket = inject(BasketFlow);

  /** Marks the guest's choice, and returns the amount to send. An index without an amount is only a choice. */
  chooseTip(index?: number | null, amount?: number | null, isDefault?: boolean): number | undefined {
    // Left undefined, `isDefault` changes neither mark.
    if (isDefault !== undefined) this.state.dispatch(isDefault ? 'SET_DEFAULT_TIP' : 'SET_USER_TIP');
    this.state.dispatch('SET_TIP_INDEX', index);
    // (1) gives undefined, (null, null) gives 0 and (null, 1.016) gives 1.02.
    return index != null && amount == null ? undefined : toUSD(amount ?? 0);
  }

  setTip(tip: number): Promise<void> {
    // A missing tip counts as 0, so clearing the tip of a basket without one sends no request.
    const isDone = (basket: Basket) => (basket.tip ?? 0) === tip;
    return this.basket.applyChange({
      send: (basket) => (isDone(basket) ? basket : this.ordering.applyTip(basket, tip)),
      isDone,
    });
  }

  async applyCoupon(code: string): Promise<void> {
    // Without an applied reward this is undefined, and `replaceDiscount` then skips the removal.
    const [reward] = this.state.requireBasket().appliedrewards ?? [];
    await this.basket.applyChange(
      await this.replaceDiscount(reward && this.withoutReward(reward), {
        send: (basket) => this.ordering.applyCoupon(basket, code),
        // Case and surrounding spaces don't matter: " welcome10 " matches the coupon WELCOME10.
        isDone: ({ coupon }) => coupon?.couponcode.toUpperCase() === code.trim().toUpperCase(),
      }),
    );
  }

  removeCoupon(): Promise<void> {
    return this.basket.applyChange(this.withoutCoupon);
  }

  async applyReward(reward: OloReward): Promise<void> {
    const { coupon } = this.state.requireBasket();
    // Awaited first, so if the coupon can't be taken off, the reward is never sent.
    const change = await this.replaceDiscount(coupon && this.withoutCoupon, {
      send: (basket) => this.ordering.applyReward(basket, reward),
      isDone: (basket) => hasReward(basket, reward),
    });
    await this.sendAndValidate(change);
  }

  removeReward(reward: OloReward): Promise<void> {
    return this.sendAndValidate(this.withoutReward(reward));
  }

  private sendAndValidate(change: Change): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      await this.basket.send(change);
      // Runs only after the change went through; a failure of either step is recorded by the same
      // wrapper.
      await this.basket.validateBasket();
    });
  }

  private readonly withoutCoupon: Change = {
    send: (basket) => this.ordering.removeCoupon(basket),
    isDone: ({ coupon }) => !coupon,
  };

  private withoutReward(reward: OloReward): Change {
    return {
      // The request names the reward by `getId()`, whereas `hasReward` compares references.
      send: (basket) => this.ordering.removeReward(basket, reward.getId()),
      isDone: (basket) => !hasReward(basket, reward),
    };
  }

  /** Takes the former discount off. The basket is published without it only when the new one fails. */
  private async replaceDiscount(removal: Change | undefined | null, change: Change): Promise<Change> {
    const undiscounted = removal && (await this.basket.send(removal, change));
    return {
      ...change,
      send: async (basket) => {
        try {
          return await change.send(basket);
        } catch (failure) {
          // The backend has already dropped the former discount, so the state must show the basket
          // without it. After a reward gives way to a refused code, for example, the guest sees
          // the higher total.
          if (undiscounted) this.held.publishReply(undiscounted, undiscounted);
          // Thrown on, so that the caller still learns that the new discount failed.
          throw failure;
        }
      },
    };
  }
}

/**
 * A basket without a list of rewards has none, and `!!` turns that undefined into false.
 */
const hasReward = ({ appliedrewards }: Basket, { reference }: OloReward) =>
  !!appliedrewards?.some((applied) => sameId(applied.reference, reference));
