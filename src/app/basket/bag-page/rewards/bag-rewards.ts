import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { DiscountAddedEvent } from '../../../core/models/events/events';
import type { LoyaltyReward } from '../../../core/models/loyalty/loyalty-reward';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { EventStateActions } from '../../../state/events/event-state-actions';
import { SingleRequest } from '../../../widgets/busy/single-request';
import { PageVisit } from '../../../widgets/page/page-visit';
import { RewardSwitch, findAppliedReward } from '../../promos/reward-switch';
import { arrangeRewards } from './reward-texts';

/** The rewards that the signed-in guest can use on the basket, and the switch between them. */
@Injectable()
export class BagRewards {
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly events = inject(EventStateActions);
  private readonly rewardSwitch = inject(RewardSwitch);
  private readonly visit = inject(PageVisit);

  private readonly basket = toSignal(this.selectors.basket);
  private readonly qualifying = toSignal(this.selectors.rewards);
  /** The loyalty programme's own records, which know when a reward expires. */
  private readonly wallet = signal<LoyaltyReward[]>([]);
  private readonly request = new SingleRequest();

  readonly rewards = computed(() => arrangeRewards((this.qualifying() ?? []) as OloReward[], this.wallet()));
  readonly isSwitching = this.request.isPending;

  /** For one visit of the page. Without an answer the list, or its dates, stay as they were. */
  followGuest(): void {
    const ignore = () => {};
    this.visit.follow(this.selectors.authentication.pipe(filter(Boolean)), () => {
      this.actions.getRewards().catch(ignore);
    });
    this.visit.follow(this.selectors.rewards, (rewards) => {
      if (rewards?.length) this.actions.getLoyaltyRewards().then((all) => this.wallet.set(all ?? []), ignore);
    });
  }

  findReward(reward: OloReward): OloReward | undefined {
    return findAppliedReward(this.basket(), reward);
  }

  rewardIsApplied(reward: OloReward): boolean {
    return !!this.findReward(reward);
  }

  /** Whether another reward of the list is applied. */
  isRewardDisabled(reward: OloReward): boolean {
    const applied = this.rewards().find((listed) => this.rewardIsApplied(listed));
    return !!applied && applied !== reward;
  }

  /** Applies, removes or replaces; a press during an earlier one does nothing. */
  async selectReward(reward: OloReward): Promise<void> {
    await this.request.run(() => this.rewardSwitch.choose(reward, () => this.apply(reward)));
  }

  private async apply(reward: OloReward): Promise<void> {
    if (await this.rewardSwitch.add(reward, /reward|one product|unable/i)) this.rewardAppliedSuccess(reward);
  }

  private rewardAppliedSuccess(reward: OloReward): void {
    this.rewardAppliedEvent(reward);
    this.actions.setBasketWasValidated(false);
  }

  private rewardAppliedEvent(reward: OloReward): void {
    this.events.discountAdded(
      new DiscountAddedEvent({
        discount_event: 'reward_applied',
        discount_name: reward.getName(),
        discount_amount: this.basket()?.discount,
        loyalty_value: reward.getMetaData(),
      }),
    );
  }

  // The platform's interface: nothing in this app uses what follows.

  async removeReward(reward: OloReward): Promise<void> {
    await this.request.run(() => this.rewardSwitch.remove(reward));
  }
}
