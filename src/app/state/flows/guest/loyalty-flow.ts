import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { sameId } from '../../../core/models/ids';
import type {
  PurchasableReward,
  WalletRewardActivation,
} from '../../../core/models/loyalty/purchasable-reward';
import { ZenmurLoyaltyProvider } from '../../../core/providers/loyalty-provider';
import type { SsoProfile } from '../../../core/models/account/sso-profile';
import { logFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';

/** Rewards, history and loyalty profiles, read through the loyalty provider. */
@Injectable({ providedIn: 'root' })
export class LoyaltyFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly loyaltyProvider = inject(ZenmurLoyaltyProvider);

  /** Reads which rewards the basket can use. */
  async getRewards(): Promise<void> {
    const { basket, authentication: guest } = this.state.current;
    if (!basket || !guest) return;
    await this.failures.loadForGuest('LOYALTY_SCHEME', () => this.ordering.loyaltySchemes(guest, basket));
    // Brings the provider's own lists up to date; the basket's rewards don't depend on them.
    this.getLoyaltyRewards().catch((failure) => logFailure('The wallet could not be read: ', failure));
    await this.failures.loadForGuest('LIST_REWARDS', async () => {
      const rewards = await this.ordering.qualifyingRewards(guest, basket.vendorid);
      return rewards.filter(
        ({ reference }, i) => !rewards.slice(0, i).some((earlier) => sameId(earlier.reference, reference)),
      );
    });
  }

  async getLoyaltyRewards() {
    return this.loyaltyProvider.getLoyaltyRewards();
  }

  async getWalletRewards() {
    return this.state.storeForGuest('WALLET_REWARDS', () => this.getLoyaltyRewards());
  }

  async getPurchasableRewards() {
    return this.loyaltyProvider.getPurchasableRewards();
  }

  async getLoyaltyHistory() {
    return this.loyaltyProvider.getLoyaltyHistory();
  }

  /** Without a user the provider reads the one who is signed in. */
  async getPunchhUser(user?: SsoProfile | null) {
    return this.loyaltyProvider.getLoyaltyProfile(user);
  }

  async getSessionMUser(user?: SsoProfile | null) {
    return this.loyaltyProvider.getLoyaltyProfile(user);
  }

  // The platform's interface: nothing in this app uses what follows.

  async purchaseReward(reward: PurchasableReward | WalletRewardActivation) {
    return this.loyaltyProvider.purchaseReward(reward);
  }
}
