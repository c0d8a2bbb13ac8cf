import { Injectable, inject } from '@angular/core';
import { extractErrorMessage } from '../../core/http/failures';
import type { Basket } from '../../core/models/basket/basket';
import { sameId } from '../../core/models/ids';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { BagService } from '../bag.service';

export const findAppliedReward = (basket: Basket | null | undefined, reward: OloReward) =>
  basket?.appliedrewards?.find(({ reference }) => sameId(reference, reward.reference));

/**
 * Puts rewards on the basket and takes them off, and tells the guest when that fails. The store validates the basket
 * after either write, so a failure doesn't mean that nothing has changed: the stored basket tells.
 */
@Injectable({ providedIn: 'root' })
export class RewardSwitch {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly bagService = inject(BagService);

  private get basket() {
    return this.store.getValue().appState.basket;
  }

  /**
   * One reward at most is on a basket: choosing the applied one takes it off, choosing another replaces it through
   * `apply`, and a basket with a coupon takes none.
   */
  async choose(reward: OloReward, apply: () => Promise<void>): Promise<void> {
    const { basket } = this;
    if (!basket || basket.coupon) return;
    const [applied] = basket.appliedrewards ?? [];
    if (applied && !(await this.remove(applied))) return;
    if (!findAppliedReward(basket, reward)) await apply();
  }

  /** True when the basket has the reward now. `aboutRewards` matches the messages that blame the reward itself. */
  async add(reward: OloReward, aboutRewards: RegExp): Promise<boolean> {
    try {
      await this.actions.applyReward(reward);
      return true;
    } catch (failure) {
      return this.processRewardsError(failure, reward, aboutRewards);
    }
  }

  /** True when the basket is without the reward now. */
  async remove(reward: OloReward): Promise<boolean> {
    try {
      await this.actions.removeReward(reward);
    } catch (failure) {
      if (!findAppliedReward(this.basket, reward)) return true;
      this.bagService.showFailure(failure);
      return false;
    }
    return true;
  }

  private async processRewardsError(failure: unknown, reward: OloReward, aboutRewards: RegExp) {
    const message = extractErrorMessage(failure);
    if (message && aboutRewards.test(message)) {
      this.bagService.showError(message);
      const [applied] = this.basket?.appliedrewards ?? [];
      // The guest has an alert already, and the card goes on offering "Remove".
      if (applied) await this.actions.removeReward(applied).catch(() => {});
      return false;
    }
    if (findAppliedReward(this.basket, reward)) return true;
    this.bagService.showFailure(failure);
    return false;
  }
}
