import { Injectable } from '@angular/core';
import { PunchhBalance, UserRelation } from '../models/loyalty/loyalty';
import { LoyaltyChallenge } from '../models/loyalty/loyalty-challenge';
import { LoyaltyHistoryEvent } from '../models/loyalty/loyalty-history';
import { PunchhRedemption, PunchhReward } from '../models/loyalty/punchh-reward';
import { PurchasableReward, WalletRewardActivation } from '../models/loyalty/purchasable-reward';
import {
  LoyaltyGiftCard,
  MembershipLevelPoints,
  ProfileFieldQuestion,
} from '../models/loyalty/loyalty-records';
import { environment } from '../settings/environment';
import { backend, modelsOf } from './backend';
import { get, post, put, type Ref, remove } from './calls';

const kept = (seconds: number) => ({ cache: { ttl: seconds } });
/** Whoever looks at points, rewards or offers next sees the change. */
const changed = { clear: '1' };

/** The loyalty programme, which the ordering backend passes calls on to for the signed-in guest. */
@Injectable({ providedIn: 'root' })
export class PunchhApi {
  // Version 5 of the backend moved most calls, and each of the two kinds to a place of its own.
  private readonly member = backend(() => below('/punchh/api2/mobile'));
  private readonly programme = backend(() => below('/punchh'));
  private readonly unmoved = backend(() => below('/punchhv2'));

  async getPunchhBalance() {
    const call = environment.supportsAPIv5 ? get`/users/balance` : get`/balance`;
    return new PunchhBalance(await this.member.sender.body(call, kept(300)));
  }

  /** What can be bought with points. */
  async getPunchhRedeemables() {
    return modelsOf(PurchasableReward, await this.programme.sender.body(get`/rewards`, kept(600)));
  }

  async getPunchhUserOffers() {
    const reply = await this.member.sender.body(get`/offers`, kept(600));
    return modelsOf(PunchhReward, reply?.rewards);
  }

  /** Waits for the backend to know which products the offers are good for. */
  getPunchhUserApplicableOffers(_basket?: unknown): Promise<never> {
    return Promise.reject({
      error:
        'applicable_offers endpoint not ready, still awaiting correct olo/punchh products map and zenmur api proxy! ',
    });
  }

  getPunchhChallenges(raw: true): Promise<{ challenges: any[] }>;
  getPunchhChallenges(raw?: false): Promise<LoyaltyChallenge[]>;
  async getPunchhChallenges(raw?: boolean) {
    const reply = await this.member.sender.body(get`/challenges`, kept(600));
    return raw ? reply : modelsOf(LoyaltyChallenge, reply?.challenges);
  }

  getPunchhChallengeById(id: Ref, raw: true): Promise<any>;
  getPunchhChallengeById(id: Ref, raw?: false): Promise<LoyaltyChallenge>;
  async getPunchhChallengeById(id: Ref, raw?: boolean) {
    const reply = await this.member.sender.body(get`/challenges/${id}`, kept(500));
    return raw ? reply : new LoyaltyChallenge(reply);
  }

  getPunchhCheckins() {
    return this.member.http.body(get`/checkins`);
  }

  async createRedemptionFromPunchhVisits(body: object) {
    return new PunchhRedemption(
      await this.member.http.body(post`/redemptions/visits`, { body, cache: changed }),
    );
  }

  punchhpointsConversion() {
    return this.member.http.body(get`/conversions`);
  }

  transferCurrenctyPunchh() {
    return this.member.http.body(get`/loyalty_transfers/currency`);
  }

  getEstimatedPointsPunchh() {
    return this.member.http.body(get`/estimate_points`);
  }

  async createRedemptionFromBankedCurrencyPunchh(amount: number | string) {
    const body = { banked_currency: amount };
    return new PunchhRedemption(
      await this.member.http.body(post`/redemptions/banked_currency`, { body, cache: changed }),
    );
  }

  /** Claims the points of a receipt by its `bar_code`. */
  submitBarcodePunchh(body: object) {
    const call = environment.supportsAPIv5 ? post`/checkins/barcode` : post`/barcode`;
    return this.member.http.body(call, { body, cache: changed });
  }

  submitAppCodePunchh(body: object) {
    return this.member.http.body(post`/coupons`, { body });
  }

  fetchPunchhMessages() {
    return this.member.http.body(get`/messages`);
  }

  markMessagesReadPunchh(messages: unknown[]) {
    return this.member.http.body(post`/message_readerships`, { body: { user_rich_notifications: messages } });
  }

  fetchPunchhNotifications() {
    return this.member.http.body(get`/notifications`);
  }

  markPunchhNotificationsRead(notifications: unknown[]) {
    return this.member.http.body(put`/offers/mark_read`, { body: { user_notifications: notifications } });
  }

  /** Buys a reward with points, or turns one of the guest's wallet into a code. */
  async purchaseRedeemable(reward: PurchasableReward | WalletRewardActivation) {
    const id = reward.getPurchaseId();
    const body = reward instanceof WalletRewardActivation ? { reward_id: id } : { redeemable_id: Number(id) };
    const redemption = await this.programme.http.body(post`/reward`, { body, cache: changed });
    return new PunchhRedemption({ ...redemption, redemption_image_url: reward.getImageUri() });
  }

  async getUserProfileFieldQuestions() {
    return modelsOf(ProfileFieldQuestion, await this.programme.http.body(get`/profile_field_questions`));
  }

  async getPunchhHistory() {
    const call = environment.supportsAPIv5 ? get`/users/account_history` : get`/history`;
    return modelsOf(LoyaltyHistoryEvent, await this.member.http.body(call));
  }

  async createUserRelation(relation: UserRelation) {
    return new UserRelation(await this.member.http.body(post`/user_relations`, { body: relation }));
  }

  async updateUserRelation(relation: UserRelation & { id: string | number }) {
    return new UserRelation(
      await this.member.http.body(put`/user_relations/${relation}`, { body: relation }),
    );
  }

  deleteUserRelation(id: Ref) {
    return this.member.http.body(remove`/user_relations/${id}`);
  }

  async getPunchhMembershipLevelQualificationPoints() {
    return new MembershipLevelPoints(await this.unmoved.http.body(get`/membership_level`));
  }

  async getUserGiftCardInfo(passcode?: string) {
    const query = { passcode: passcode || undefined };
    return modelsOf(LoyaltyGiftCard, await this.unmoved.http.body(get`/gift_cards`, { query }));
  }
}

const below = (inVersion5: string) =>
  environment.apiBaseUrl + (environment.supportsAPIv5 ? inVersion5 : '/punchhv2');
