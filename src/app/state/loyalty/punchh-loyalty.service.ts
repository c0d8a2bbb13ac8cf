import { Injectable, inject } from '@angular/core';
import { PunchhApi } from '../../core/clients/loyalty-client';
import { loggable } from '../../core/http/without-tokens';
import { LoyaltyProvider } from '../../core/models/enums';
import {
  LoyaltyChallenge,
  LoyaltyPointsSummary,
  type PunchhRedemption,
  type PunchhReward,
  PunchhUser,
  type PurchasableReward,
  type WalletRewardActivation,
} from '../../core/models/loyalty';
import type { ZenmurLoyaltyProvider } from '../../core/providers/loyalty-provider';
import { ZenmurSSOProvider } from '../../core/providers/sso-provider';
import { environment } from '../../core/settings/environment';
import { merge } from '../merge';
import { RootStore } from '../root-state';
import { sameGuest } from '../same-guest';
import { walletOf } from './wallet-of';

/** The guest's points and rewards: reads them, spends them and keeps the store up to date. */
@Injectable({ providedIn: 'root' })
export class PunchhLoyaltyService implements ZenmurLoyaltyProvider {
  readonly provider = LoyaltyProvider.PUNCHH;

  private readonly sso = inject(ZenmurSSOProvider);
  private readonly store = inject(RootStore);
  private readonly api = inject(PunchhApi);

  async getLoyaltyProfile(user?: any): Promise<PunchhUser> {
    const isSameGuest = sameGuest(this.store);
    const profile = this.profileOf(user ?? (await this.sso.getUser()));
    const balance = await this.getPunchhBalance().catch(() => {
      console.error('unable to retrieve user balance in punchh');
      return undefined;
    });
    if (balance) profile.balance = balance;
    if (isSameGuest()) {
      const { redeemable_points = 0, lifetime_points = 0 } = balance?.account_balance ?? {};
      const points = { currentPoints: redeemable_points, lifetimePoints: lifetime_points };
      this.store.dispatch('PUNCHH_USER', profile);
      this.store.dispatch('LOYALTY_POINTS', new LoyaltyPointsSummary(points));
    }
    return profile;
  }

  getPunchhBalance() {
    return this.api.getPunchhBalance();
  }

  /** The wallet. Its pictures come from the catalogue, which is stored on the way, and from the offers. */
  async getLoyaltyRewards(): Promise<(PunchhRedemption | PunchhReward)[]> {
    const balance = this.store.getValue().appState.punchhUser?.balance;
    if (!balance) return [];
    const [catalogue, offers] = await Promise.all([
      this.getPurchasableRewards(),
      this.api.getPunchhUserOffers(),
    ]);
    return walletOf(balance, catalogue.payload, offers);
  }

  getPurchasableRewards() {
    return this.readInto('PURCHASABLE_REWARDS', () => this.api.getPunchhRedeemables());
  }

  getWalletRewards() {
    return this.readInto('WALLET_REWARDS', () => this.getLoyaltyRewards());
  }

  checkProfileInstance(value: unknown) {
    return this.sso.checkProfileInstance(value);
  }

  async purchaseReward(reward: PurchasableReward | WalletRewardActivation): Promise<PunchhRedemption> {
    const redemption = await this.api.purchaseRedeemable(reward);
    // The points are spent: were a failed reload to fail the purchase, the guest would buy again.
    try {
      await this.getLoyaltyProfile();
      Promise.all([this.getWalletRewards(), this.getPurchasableRewards()]).catch(() => {});
    } catch (failure) {
      console.error('The rewards could not be read after a purchase: ', loggable(failure));
    }
    return redemption;
  }

  async createPunchhRedemptionFromBankedCurrency(amount: number | string) {
    const redemption = await this.api.createRedemptionFromBankedCurrencyPunchh(amount);
    const wallet = await this.getLoyaltyRewards();
    return wallet.find((entry) => entry.getId() === redemption.getId()) ?? redemption;
  }

  /** The challenges with their details, in the order in which those arrive. */
  async fetchPunchhChallenges(): Promise<LoyaltyChallenge[]> {
    const { payload } = await this.readInto('SET_PUNCHH_CHALLENGES', async () => {
      const { challenges } = await this.api.getPunchhChallenges(true);
      const detailed: LoyaltyChallenge[] = [];
      await Promise.all(
        challenges.map(async (challenge) => {
          const details = await this.api.getPunchhChallengeById(challenge, true);
          detailed.push(new LoyaltyChallenge(merge(challenge, details)));
        }),
      );
      return detailed;
    });
    return payload;
  }

  getLoyaltyHistory() {
    return this.api.getPunchhHistory();
  }

  fetchPunchhMembershipLevelQualificationPoints() {
    return this.api.getPunchhMembershipLevelQualificationPoints();
  }

  /** Where the loyalty service isn't the one that signs guests in, its profile is a part of the guest's record. */
  private profileOf(user: any): PunchhUser {
    if (!this.checkProfileInstance(user)) {
      const profile = new PunchhUser(user);
      if (environment.supportsAPIv5 || environment.ssoProvider !== 'PUNCHH') user.loyaltyProfile = profile;
      else user = profile;
    }
    return user.loyaltyProfile ?? user;
  }

  /** Stores what was read and gives the action that did, unless another guest has come meanwhile. */
  private async readInto<T>(type: string, read: () => Promise<T>): Promise<{ type: string; payload: T }> {
    const isSameGuest = sameGuest(this.store);
    const action = { type, payload: await read() };
    if (isSameGuest()) this.store.dispatch(type, action.payload);
    return action;
  }
}
