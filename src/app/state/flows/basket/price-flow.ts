import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { Basket } from '../../../core/models/basket/basket';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { toUSD } from '../../../core/models/numbers';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { BasketFlow } from './basket-flow';

/** Tip, coupon and rewards. A basket has a coupon or rewards, never both. */
@Injectable({ providedIn: 'root' })
export class PriceFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly basket = inject(BasketFlow);

  /** Without an index and an amount there is no tip. An index alone only marks the choice. */
  applyTip(index?: number | null, amount?: number | null, isDefault?: boolean): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      if (isDefault !== undefined) this.state.dispatch(isDefault ? 'SET_DEFAULT_TIP' : 'SET_USER_TIP');
      this.state.dispatch('SET_TIP_INDEX', index);
      const isChoiceOnly = index != null && amount == null;
      const tip = toUSD(amount ?? 0);
      if (isChoiceOnly || this.state.requireBasket().tip === tip) return;
      this.state.dispatch('SET_BASKET', await this.ordering.applyTip(this.state.requireBasket(), tip));
    });
  }

  async applyCoupon(code: string): Promise<void> {
    const reward = this.state.requireBasket().appliedrewards?.[0];
    const undiscounted =
      reward && (await this.ordering.removeReward(this.state.requireBasket(), reward.getId()));
    await this.basket.applyChange((basket) =>
      this.replaceDiscount(undiscounted, () => this.ordering.applyCoupon(basket, code)),
    );
  }

  removeCoupon(): Promise<void> {
    return this.basket.applyChange((basket) => this.ordering.removeCoupon(basket));
  }

  async applyReward(reward: OloReward): Promise<void> {
    const undiscounted =
      this.state.requireBasket().coupon && (await this.ordering.removeCoupon(this.state.requireBasket()));
    await this.failures.recordOnFailure(async () => {
      await this.replaceDiscount(undiscounted, () =>
        this.ordering.applyReward(this.state.requireBasket(), reward),
      );
      await this.basket.validateBasket();
    });
  }

  removeReward(reward: OloReward): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      await this.ordering.removeReward(this.state.requireBasket(), reward.getId());
      await this.basket.validateBasket();
    });
  }

  /** The former discount is already removed, so the basket is published without it when the new one is refused. */
  private async replaceDiscount(undiscounted: Basket | undefined, apply: () => Promise<Basket>) {
    try {
      return await apply();
    } catch (failure) {
      if (undiscounted) this.state.dispatch('SET_BASKET', undiscounted);
      throw failure;
    }
  }
}
