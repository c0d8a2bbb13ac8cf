import type { Basket } from '../../core/models/basket/basket';
import { toUSD } from '../../core/models/numbers';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import { BasketActions } from './basket-actions';

/** What goes on top of the order's price or comes off it. A basket has a coupon or rewards, never both. */
export abstract class PriceActions extends BasketActions {
  /** Without an index and an amount there is no tip. An index alone only marks the choice. */
  applyTip(index?: number | null, amount?: number | null, isDefault?: boolean): Promise<void> {
    return this.recorded(async () => {
      if (isDefault !== undefined) this.dispatch(isDefault ? 'SET_DEFAULT_TIP' : 'SET_USER_TIP');
      this.dispatch('SET_TIP_INDEX', index);
      const isChoiceOnly = index != null && amount == null;
      const tip = toUSD(amount ?? 0);
      if (isChoiceOnly || this.basket.tip === tip) return;
      this.dispatch('SET_BASKET', await this.oloOrderingService.applyTip(this.basket, tip));
    });
  }

  async applyCoupon(code: string): Promise<void> {
    const reward = this.basket.appliedrewards?.[0];
    const freed = reward && (await this.oloOrderingService.removeReward(this.basket, reward.getId()));
    await this.changed((basket) =>
      this.inPlaceOf(freed, () => this.oloOrderingService.applyCoupon(basket, code)),
    );
  }

  removeCoupon(): Promise<void> {
    return this.changed((basket) => this.oloOrderingService.removeCoupon(basket));
  }

  async applyReward(reward: OloReward): Promise<void> {
    const freed = this.basket.coupon && (await this.oloOrderingService.removeCoupon(this.basket));
    await this.recorded(async () => {
      await this.inPlaceOf(freed, () => this.oloOrderingService.applyReward(this.basket, reward));
      await this.validateBasket();
    });
  }

  removeReward(reward: OloReward): Promise<void> {
    return this.recorded(async () => {
      await this.oloOrderingService.removeReward(this.basket, reward.getId());
      await this.validateBasket();
    });
  }

  /** When nothing takes the place of what was taken off the order, the guest sees the order without it. */
  private async inPlaceOf(freed: Basket | undefined, apply: () => Promise<Basket>) {
    try {
      return await apply();
    } catch (failure) {
      if (freed) this.setBasket(freed);
      throw failure;
    }
  }
}
