import { InjectionToken } from '@angular/core';
import type { PunchhUser } from '../models/loyalty/loyalty';
import type { LoyaltyHistoryEvent } from '../models/loyalty/loyalty-history';
import type { PunchhRedemption, PunchhReward } from '../models/loyalty/punchh-reward';
import type { PurchasableReward, WalletRewardActivation } from '../models/loyalty/purchasable-reward';
import type { SsoProfile } from '../models/account/sso-profile';

/** An entry of the guest's wallet: a code that is ready to use, or a reward that has no code yet. */
export type WalletReward = PunchhRedemption | PunchhReward;

export interface PurchasableRewardsAction {
  type: 'PURCHASABLE_REWARDS';
  payload: PurchasableReward[];
}

export interface WalletRewardsAction {
  type: 'WALLET_REWARDS';
  payload: WalletReward[];
}

/** The one way to the loyalty programme. Without a programme, the list methods return null instead of a promise. */
export interface ZenmurLoyaltyProvider {
  /** The loyalty profile of the given user, else of the guest who is signed in. Null without a programme. */
  getLoyaltyProfile(user?: SsoProfile | null): Promise<PunchhUser | null>;
  getLoyaltyRewards(): Promise<WalletReward[]> | null;
  /** Stores the catalogue and returns the dispatched action. */
  getPurchasableRewards(): Promise<PurchasableRewardsAction> | null;
  /** Stores the wallet and returns the dispatched action. */
  getWalletRewards(): Promise<WalletRewardsAction> | null;
  /** True for this provider's own profile model. */
  checkProfileInstance(value: unknown): boolean;
  purchaseReward(reward: PurchasableReward | WalletRewardActivation): Promise<PunchhRedemption | void>;
  getLoyaltyHistory(): Promise<LoyaltyHistoryEvent[]> | null;
}

export const ZenmurLoyaltyProvider = new InjectionToken<ZenmurLoyaltyProvider>('ZenmurLoyaltyProvider');
