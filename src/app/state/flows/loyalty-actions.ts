import { inject } from '@angular/core';
import { sameId } from '../../core/models/ids';
import type { PurchasableReward, WalletRewardActivation } from '../../core/models/loyalty/purchasable-reward';
import { ZenmurLoyaltyProvider } from '../../core/providers/loyalty-provider';
import type { SsoProfile } from '../../core/providers/sso-provider';
import { AlertActions } from './alert-actions';

/** Rewards and the loyalty programme, which is behind a provider. */
export abstract class LoyaltyActions extends AlertActions {
  protected readonly zenmurLoyaltyProvider = inject(ZenmurLoyaltyProvider);

  /** Reads which rewards the basket can use. */
  async getRewards(): Promise<void> {
    const { basket, authentication: guest } = this.appState;
    if (!basket || !guest) return;
    await this.readForGuest('LOYALTY_SCHEME', () => this.oloOrderingService.loyaltySchemes(guest, basket));
    // Brings the provider's own lists up to date; the basket's rewards don't depend on them.
    this.getLoyaltyRewards().catch((failure) => this.log('The wallet could not be read: ', failure));
    await this.readForGuest('LIST_REWARDS', async () => {
      const rewards = await this.oloOrderingService.qualifyingRewards(guest, basket.vendorid);
      return rewards.filter(
        ({ reference }, i) => !rewards.slice(0, i).some((earlier) => sameId(earlier.reference, reference)),
      );
    });
  }

  async getLoyaltyRewards() {
    return this.zenmurLoyaltyProvider.getLoyaltyRewards();
  }

  async getWalletRewards() {
    return this.storeForGuest('WALLET_REWARDS', () => this.getLoyaltyRewards());
  }

  async getPurchasableRewards() {
    return this.zenmurLoyaltyProvider.getPurchasableRewards();
  }

  async getLoyaltyHistory() {
    return this.zenmurLoyaltyProvider.getLoyaltyHistory();
  }

  async purchaseReward(reward: PurchasableReward | WalletRewardActivation) {
    return this.zenmurLoyaltyProvider.purchaseReward(reward);
  }

  /** Without a user the provider reads the one who is signed in. */
  async getPunchhUser(user?: SsoProfile | null) {
    return this.zenmurLoyaltyProvider.getLoyaltyProfile(user);
  }

  async getSessionMUser(user?: SsoProfile | null) {
    return this.zenmurLoyaltyProvider.getLoyaltyProfile(user);
  }
}
