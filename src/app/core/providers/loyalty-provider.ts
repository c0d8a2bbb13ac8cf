import { InjectionToken } from '@angular/core';
import type { PunchhRedemption, PunchhReward } from '../models/loyalty/punchh-reward';
import type { PurchasableReward, WalletRewardActivation } from '../models/loyalty/purchasable-reward';

/** The one way to the loyalty programme. Without a programme the lists are null, and not even promised. */
export interface ZenmurLoyaltyProvider {
  /** The loyalty profile of the given user, else of the guest who is signed in. */
  getLoyaltyProfile(user?: any): Promise<any>;
  getLoyaltyRewards(): Promise<(PunchhRedemption | PunchhReward)[]> | null;
  /** Stores the list, and gives the action that did. */
  getPurchasableRewards(): Promise<any> | null;
  /** Stores the list, and gives the action that did. */
  getWalletRewards(): Promise<any> | null;
  /** True for this provider's own profile record. */
  checkProfileInstance(value: unknown): boolean;
  purchaseReward(reward: PurchasableReward | WalletRewardActivation): Promise<PunchhRedemption | void>;
  getLoyaltyHistory(): Promise<any> | null;
}

export const ZenmurLoyaltyProvider = new InjectionToken<ZenmurLoyaltyProvider>('ZenmurLoyaltyProvider');
