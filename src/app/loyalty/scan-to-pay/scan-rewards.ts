import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { PunchhApi } from '../../core/clients/loyalty-client';
import { HttpCache } from '../../core/http/cache/http-cache';
import { sameId } from '../../core/models/ids';
import type { LoyaltyAccountBalance } from '../../core/models/loyalty/loyalty';
import { PunchhReward } from '../../core/models/loyalty/punchh-reward';
import { AppStateActions } from '../../state/app/app-state-actions';
import { PunchhLoyaltyService } from '../../state/loyalty/punchh-loyalty.service';

/** What a scan code can redeem: a reward of the wallet, or the guest's banked dollars. */
export type ScanReward = PunchhReward | LoyaltyAccountBalance;

export interface ScanRewardList {
  rewards: ScanReward[];
  /** False when the wallet or the balance couldn't be read. */
  isComplete: boolean;
}

/** Compares by value, since every load of the list makes new records. There is only one entry of banked dollars. */
export const isSameReward = (one: ScanReward, other: ScanReward | null): boolean =>
  one.constructor === other?.constructor &&
  (!(one instanceof PunchhReward) || JSON.stringify(one) === JSON.stringify(other));

/** Banked dollars that have become fewer don't hold the chosen amount any more. */
function holds(offered: ScanReward, chosen: ScanReward): boolean {
  if (chosen instanceof PunchhReward)
    return offered instanceof PunchhReward && sameId(offered.reward_id, chosen.reward_id);
  return (
    !(offered instanceof PunchhReward) && Number(offered.banked_currency) >= Number(chosen.banked_currency)
  );
}

/** The rewards that the scan page and its picker offer. */
@Injectable({ providedIn: 'root' })
export class ScanRewards {
  private readonly actions = inject(AppStateActions);
  private readonly api = inject(PunchhApi);
  private readonly loyalty = inject(PunchhLoyaltyService);
  private readonly cache = inject(HttpCache);
  private readonly translate = inject(TranslateService);

  /** The banked dollars first. Never fails: without an answer the `known` rewards stay, or else the missing part is left out. */
  async load(known: ScanReward[] = []): Promise<ScanRewardList> {
    const [wallet, balance] = await Promise.all([
      this.actions.getWalletRewards().catch(() => null),
      this.api.getPunchhBalance().catch(() => null),
    ]);
    const isComplete = !!wallet && !!balance;
    if (!isComplete && known.length) return { rewards: known, isComplete };
    // An activated reward has its own code, and no id that a token could carry.
    const rewards = wallet?.payload?.filter((reward) => reward instanceof PunchhReward) ?? [];
    const banked = balance?.account_balance;
    return {
      rewards: banked && Number(banked.banked_currency) ? [banked, ...rewards] : rewards,
      isComplete,
    };
  }

  /** Asks the backend, since a register redeems rewards past the app. False when the rewards can't be read. */
  async isUsedUp(reward: ScanReward): Promise<boolean> {
    this.cache.expireAll();
    const profile = await this.loyalty.getLoyaltyProfile().catch(() => null);
    if (!profile) return false;
    const { rewards, isComplete } = await this.load();
    return isComplete && !rewards.some((offered) => holds(offered, reward));
  }

  getName(reward: ScanReward): string {
    return reward instanceof PunchhReward
      ? reward.getName()
      : this.translate.instant('Loyalty_Info.banked_reward', { amount: reward.banked_currency });
  }
}
