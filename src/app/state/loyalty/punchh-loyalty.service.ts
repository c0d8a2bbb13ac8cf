import { Injectable, inject } from '@angular/core';
import { loggable } from '../../core/http/without-tokens';
import { injectPart } from '../../core/load-part';
import { LoyaltyProvider } from '../../core/models/enums';
import { LoyaltyPointsSummary, PunchhUser } from '../../core/models/loyalty/loyalty';
import { LoyaltyChallenge } from '../../core/models/loyalty/loyalty-challenge';
import type { PunchhRedemption } from '../../core/models/loyalty/punchh-reward';
import type { PurchasableReward, WalletRewardActivation } from '../../core/models/loyalty/purchasable-reward';
import type { WalletReward, ZenmurLoyaltyProvider } from '../../core/providers/loyalty-provider';
import type { SsoProfile } from '../../core/models/account/sso-profile';
import { ZenmurSSOProvider } from '../../core/providers/sso-provider';
import { environment } from '../../core/settings/environment';
import { merge } from '../persistence/merge';
import { RootStore } from '../root-state';
import { sameGuest } from '../app/same-guest';
import type { ActionType, PayloadOf } from '../store-actions';
import { walletOf } from './wallet-of';

/** The guest's points and rewards: reads them, spends them and keeps the store up to date. */
@Injectable({ providedIn: 'root' })
export class PunchhLoyaltyService implements ZenmurLoyaltyProvider {
  private readonly sso = inject(ZenmurSSOProvider);
  private readonly store = inject(RootStore);
  private readonly api = injectPart(
    () => import('../../core/clients/loyalty-client'),
    (part) => part.PunchhApi,
  );

  async getLoyaltyProfile(user?: SsoProfile | null): Promise<PunchhUser> {
    const isSameGuest = sameGuest(this.store);
    // Loads the client while the profile is fetched. A failed load shows in the balance request below.
    this.api().catch(() => {});
    const profile = this.profileOf(user ?? (await this.sso.getUser()));
    const balance = await this.getPunchhBalance().catch(() => {
      console.error('unable to retrieve user balance in punchh');
      return undefined;
    });
    if (balance) profile.balance = balance;
    if (!isSameGuest()) return profile;
    // A balance that can't be read stays as it was.
    profile.balance ??= this.store.getValue().appState.punchhUser?.balance;
    this.store.dispatch('PUNCHH_USER', profile);
    if (balance) {
      const { redeemable_points = 0, lifetime_points = 0 } = balance.account_balance ?? {};
      const points = { currentPoints: redeemable_points, lifetimePoints: lifetime_points };
      this.store.dispatch('LOYALTY_POINTS', new LoyaltyPointsSummary(points));
    }
    return profile;
  }

  async getPunchhBalance() {
    return (await this.api()).getPunchhBalance();
  }

  /** The wallet. Its pictures come from the catalogue, which is stored on the way, and from the offers. */
  async getLoyaltyRewards(): Promise<WalletReward[]> {
    const { authentication, punchhUser } = this.store.getValue().appState;
    if (!authentication && !punchhUser) return [];
    const api = await this.api();
    const balance = punchhUser?.balance ?? (await api.getPunchhBalance());
    const [catalogue, offers] = await Promise.all([this.getPurchasableRewards(), api.getPunchhUserOffers()]);
    return walletOf(balance, catalogue.payload, offers);
  }

  getPurchasableRewards() {
    return this.readAndStore('PURCHASABLE_REWARDS', async () => (await this.api()).getPunchhRedeemables());
  }

  checkProfileInstance(value: unknown) {
    return this.sso.checkProfileInstance(value);
  }

  /** The challenges with their details, in the order in which those arrive. */
  async fetchPunchhChallenges(): Promise<LoyaltyChallenge[]> {
    const { payload } = await this.readAndStore('SET_PUNCHH_CHALLENGES', async () => {
      const api = await this.api();
      const { challenges } = await api.getPunchhChallenges(true);
      const detailed: LoyaltyChallenge[] = [];
      await Promise.all(
        challenges.map(async (challenge) => {
          const details = await api.getPunchhChallengeById(challenge, true);
          detailed.push(new LoyaltyChallenge(merge(challenge, details)));
        }),
      );
      return detailed;
    });
    return payload;
  }

  async getLoyaltyHistory() {
    return (await this.api()).getPunchhHistory();
  }

  /** Where the loyalty service isn't the one that signs guests in, its profile is a part of the guest's record. */
  private profileOf(user: SsoProfile): PunchhUser {
    if (!this.checkProfileInstance(user)) {
      const profile = new PunchhUser(user);
      if (environment.supportsAPIv5 || environment.ssoProvider !== 'PUNCHH') user.loyaltyProfile = profile;
      else user = profile;
    }
    return user.loyaltyProfile ?? user;
  }

  /** Reads a list and returns its action, which is dispatched unless the guest has changed meanwhile. */
  private async readAndStore<Type extends ActionType, Payload extends PayloadOf<Type>>(
    type: Type,
    read: () => Promise<Payload>,
  ): Promise<{ type: Type; payload: Payload }> {
    const isSameGuest = sameGuest(this.store);
    const action = { type, payload: await read() };
    if (isSameGuest()) this.store.dispatch(type, action.payload);
    return action;
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly provider = LoyaltyProvider.PUNCHH;

  getWalletRewards() {
    return this.readAndStore('WALLET_REWARDS', () => this.getLoyaltyRewards());
  }

  async purchaseReward(reward: PurchasableReward | WalletRewardActivation): Promise<PunchhRedemption> {
    const api = await this.api();
    const redemption = await api.purchaseRedeemable(reward);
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
    const api = await this.api();
    const redemption = await api.createRedemptionFromBankedCurrencyPunchh(amount);
    // The money is spent, also when the wallet can't be read.
    const wallet = await this.getLoyaltyRewards().catch(() => []);
    return wallet.find((entry) => entry.getId() === redemption.getId()) ?? redemption;
  }

  async fetchPunchhMembershipLevelQualificationPoints() {
    return (await this.api()).getPunchhMembershipLevelQualificationPoints();
  }
}
