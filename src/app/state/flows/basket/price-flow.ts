import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { Basket } from '../../../core/models/basket/basket';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { toUSD } from '../../../core/models/numbers';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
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
    if (isDefault !== undefined) this.state.dispatch(isDefault ? 'SET_DEFAULT_TIP' : 'SET_USER_TIP');
    this.state.dispatch('SET_TIP_INDEX', index);
    return index != null && amount == null ? undefined : toUSD(amount ?? 0);
  }

  setTip(tip: number): Promise<void> {
    return this.basket.applyChange((basket) =>
      basket.tip === tip ? basket : this.ordering.applyTip(basket, tip),
    );
  }

  async applyCoupon(code: string): Promise<void> {
    const reward = this.state.requireBasket().appliedrewards?.[0];
    const undiscounted =
      reward && (await this.basket.send((basket) => this.ordering.removeReward(basket, reward.getId())));
    await this.basket.applyChange((basket) =>
      this.replaceDiscount(undiscounted, () => this.ordering.applyCoupon(basket, code)),
    );
  }

  removeCoupon(): Promise<void> {
    return this.basket.applyChange((basket) => this.ordering.removeCoupon(basket));
  }

  async applyReward(reward: OloReward): Promise<void> {
    const undiscounted =
      this.state.requireBasket().coupon &&
      (await this.basket.send((basket) => this.ordering.removeCoupon(basket)));
    await this.failures.recordOnFailure(async () => {
      await this.basket.send((basket) =>
        this.replaceDiscount(undiscounted, () => this.ordering.applyReward(basket, reward)),
      );
      await this.basket.validateBasket();
    });
  }

  removeReward(reward: OloReward): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      await this.basket.send((basket) => this.ordering.removeReward(basket, reward.getId()));
      await this.basket.validateBasket();
    });
  }

  /** The former discount is already removed, so the basket is published without it when the new one is refused. */
  private async replaceDiscount(undiscounted: Basket | undefined, apply: () => Promise<Basket>) {
    try {
      return await apply();
    } catch (failure) {
      if (undiscounted) this.held.publishReply(undiscounted, undiscounted);
      throw failure;
    }
  }
}
