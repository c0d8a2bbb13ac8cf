/*
 * Sends loyalty calls to the ordering backend and turns the replies into models, or hands the body
 * on as it came. The base addresses `member` and `programme` depend on
 * `environment.supportsAPIv5`, and a few methods also change their path with it. Reads that may be
 * cached go through `sender` with a lifetime in seconds, the other calls through `http`. Claiming
 * a receipt, redeeming and buying pass `clearAll`, since cached reads could otherwise go on
 * showing the old points and rewards.
 */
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
import { backend, type ListReply, modelsOf } from './backend';
import { get, post, put, type Ref, remove } from './calls';

/** A challenge as the loyalty service sends it, before it becomes a `LoyaltyChallenge`. */
export interface RawChallenge {
  id: string | number;
  /**
   * Left open because raw challenges are handed on without being checked or converted.
   */
  [field: string]: unknown;
}

export interface BarcodeClaim {
  points_earned?: number;
}

const cachedFor = (seconds: number) => ({ cache: { ttl: seconds } });
/** Empties the cache, so that the next read of points, rewards or offers sees the change. */
const clearAll = { clear: '1' };

/** The loyalty programme, which the ordering backend passes calls on to for the signed-in guest. */
@Injectable({ providedIn: 'root' })
export class PunchhApi {
  // Version 5 of the backend moved most calls, and each of the two kinds to a place of its own.
  private readonly member = backend(() => baseUrl('/punchh/api2/mobile'));
  /**
   * With version 5, `/rewards` is asked under `/punchh`; without it, both kinds go to `/punchhv2`.
   */
  private readonly programme = backend(() => baseUrl('/punchh'));

  async getPunchhBalance() {
    // With version 5 the balance is at `/punchh/api2/mobile/users/balance`, otherwise at
    // `/punchhv2/balance`.
    const call = environment.supportsAPIv5 ? get`/users/balance` : get`/balance`;
    return new PunchhBalance(await this.member.sender.body(call, cachedFor(300)));
  }

  /** What can be bought with points. */
  async getPunchhRedeemables() {
    // This reply is the list itself, while offers and challenges come wrapped in an object.
    return modelsOf(PurchasableReward, await this.programme.sender.body(get`/rewards`, cachedFor(600)));
  }

  async getPunchhUserOffers() {
    const reply = await this.member.sender.body<ListReply<'rewards'>>(get`/offers`, cachedFor(600));
    return modelsOf(PunchhReward, reply?.rewards);
  }

  /**
   * The literal types of `raw` tie the argument to the result: `true` gives the reply as sent,
   * leaving it out gives models.
   */
  getPunchhChallenges(raw: true): Promise<{ challenges: RawChallenge[] }>;
  getPunchhChallenges(raw?: false): Promise<LoyaltyChallenge[]>;
  async getPunchhChallenges(raw?: boolean) {
    const reply = await this.member.sender.body<ListReply<'challenges'>>(get`/challenges`, cachedFor(600));
    // Raw callers get the whole reply with its `challenges` field, not the bare list.
    return raw ? reply : modelsOf(LoyaltyChallenge, reply?.challenges);
  }

  getPunchhChallengeById(id: Ref, raw: true): Promise<RawChallenge>;
  getPunchhChallengeById(id: Ref, raw?: false): Promise<LoyaltyChallenge>;
  async getPunchhChallengeById(id: Ref, raw?: boolean) {
    const reply = await this.member.sender.body<RawChallenge>(get`/challenges/${id}`, cachedFor(500));
    return raw ? reply : new LoyaltyChallenge(reply);
  }

  /** Claims the points of a receipt by its `bar_code`. */
  submitBarcodePunchh(body: { bar_code: string }) {
    const call = environment.supportsAPIv5 ? post`/checkins/barcode` : post`/barcode`;
    return this.member.http.body<BarcodeClaim>(call, { body, cache: clearAll });
  }

  async getPunchhHistory() {
    const call = environment.supportsAPIv5 ? get`/users/account_history` : get`/history`;
    // No cache lifetime is given here, unlike for the balance, rewards and offers.
    return modelsOf(LoyaltyHistoryEvent, await this.member.http.body(call));
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly unmoved = backend(() => baseUrl('/punchhv2'));

  /** Always rejects: the backend can't yet tell which products an offer applies to. */
  getPunchhUserApplicableOffers(_basket?: unknown): Promise<never> {
    // Rejects with a plain object, so a caller finds the text under `error` and not under
    // `message`.
    return Promise.reject({
      error:
        'applicable_offers endpoint not ready, still awaiting correct olo/punchh products map and zenmur api proxy! ',
    });
  }

  getPunchhCheckins() {
    return this.member.http.body(get`/checkins`);
  }

  async createRedemptionFromPunchhVisits(body: object) {
    return new PunchhRedemption(
      await this.member.http.body(post`/redemptions/visits`, { body, cache: clearAll }),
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
      await this.member.http.body(post`/redemptions/banked_currency`, { body, cache: clearAll }),
    );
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
    // The class decides the field: a `WalletRewardActivation` sends its id unchanged as
    // `reward_id`, while a `PurchasableReward` sends a number as `redeemable_id`, so `'42'` goes
    // out as 42. A plain object with the same methods would be treated as the second kind.
    const body = reward instanceof WalletRewardActivation ? { reward_id: id } : { redeemable_id: Number(id) };
    const redemption = await this.programme.http.body<object>(post`/reward`, { body, cache: clearAll });
    // Spreading null or undefined adds nothing, so an empty reply still leaves an object with the
    // picture. The picture comes last and replaces one in the reply.
    return new PunchhRedemption({ ...redemption, redemption_image_url: reward.getImageUri() });
  }

  async getUserProfileFieldQuestions() {
    return modelsOf(ProfileFieldQuestion, await this.programme.http.body(get`/profile_field_questions`));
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
    // `unmoved` leads to `/punchhv2` with and without version 5, as both choices in `baseUrl` are
    // then the same.
    return new MembershipLevelPoints(await this.unmoved.http.body(get`/membership_level`));
  }

  async getUserGiftCardInfo(passcode?: string) {
    // An empty passcode becomes undefined, the same as none given.
    const query = { passcode: passcode || undefined };
    return modelsOf(LoyaltyGiftCard, await this.unmoved.http.body(get`/gift_cards`, { query }));
  }
}

/**
 * Reads the settings on each call. The class above can use it although it is declared later,
 * because the fields there are set only when an instance is made, after this module has run.
 */
const baseUrl = (version5Path: string) =>
  environment.apiBaseUrl + (environment.supportsAPIv5 ? version5Path : '/punchhv2');
