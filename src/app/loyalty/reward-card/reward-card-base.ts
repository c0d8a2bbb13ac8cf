import { Directive, inject, input, model, signal } from '@angular/core';
import { WalletRewardActivation } from '../../core/models/loyalty/purchasable-reward';
import type { WalletReward } from '../../core/providers/loyalty-provider';
import { environment } from '../../core/settings/environment';
import { type FakePromise, UtilService } from '../../core/util.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { PunchhService } from '../punchh.service';

/** One reward of the guest's wallet. */
@Directive()
export abstract class RewardCardBase {
  /** Once the reward is activated, the card holds its redemption. */
  readonly reward = model<WalletReward | null>(null);

  private readonly punchhService = inject(PunchhService);

  getRewardImage(): string {
    return this.punchhService.getRewardImage(this.reward());
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly loyaltyPoints = input(0);
  protected readonly actions = inject(AppStateActions);

  private readonly utilService = inject(UtilService);

  readonly loadingPromise = signal<FakePromise | undefined>(undefined);

  /** The first call begins the card's busy state, and the second one ends it for good. */
  setLoading(): void {
    const loading = this.loadingPromise();
    if (loading) loading.resolve();
    else this.loadingPromise.set(this.utilService.fakePromise());
  }

  /** Shows the reward's code for the restaurant. A reward without a code is activated first. */
  async openScanReward(): Promise<void> {
    const held = this.reward();
    if (!held) return;
    const reward = environment.punchh && !held.getBarcode() ? await this.activate(held) : held;
    this.reward.set(reward);
    await this.punchhService.openScanReward(reward, this.loyaltyPoints());
  }

  private async activate(reward: WalletReward): Promise<WalletReward> {
    const activation = new WalletRewardActivation({ ...reward, redeemable_id: reward.getId() });
    this.setLoading();
    try {
      return (await this.actions.purchaseReward(activation)) || reward;
    } finally {
      this.setLoading();
    }
  }
}
