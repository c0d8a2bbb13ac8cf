import { Injectable, inject } from '@angular/core';
import { type Observable, firstValueFrom } from 'rxjs';
import { type Call, type Ref, get, post, put, remove } from '../../core/clients/calls';
import { ApiHelper, type ZenmurRequest } from '../../core/http/api-helper';
import { createUnanswered, requireRecord } from '../../core/http/failures';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { Order } from '../../core/models/order/order';
import { PaymentCard, PaymentMethods, ScanPaymentType, ScanToken } from '../../core/models/payment/wallet';
import type { WalletToken } from '../../core/providers/payment-provider';
import { environment } from '../../core/settings/environment';
import { RootStore } from '../root-state';

/** The body of a request for a code that pays in the restaurant. */
export interface ScanRequest {
  client?: string;
  /** Absent when the code only redeems a reward. */
  payment_type?: ScanPaymentType;
  /** The saved card that pays. */
  transaction_token?: string;
  gift_card_uuid?: string;
  reward_id?: number | string;
  banked_reward_amount?: number | string;
  tip?: number | string;
}

/** The answer of `loginUser` and `migrateUser`. Neither starts a session in the app. */
export interface LoyaltyLoginReply {
  user: { email_verified?: boolean };
  access_token: { token: string };
}

/** One entry of the stored-value card's history. */
export interface GlimmetsTransaction {
  transactionType: string;
  storeName: string;
  localDate: string;
  localTime: string;
  /** Formatted by the backend; a debit has a minus sign. */
  amount: string;
}

const cacheHeaders: [string, string][] = [
  ['ui-cache-ttl', '600'],
  ['ui-cache-key', 'ppm'],
];
const refreshHeaders: [string, string][] = [...cacheHeaders, ['ui-update-cache', '1']];
/** The ordering backend lists the same cards. */
const changeHeaders: [string, string][] = [...refreshHeaders, ['ui-cache-clear', 'billing-accounts']];

/** The guest's wallet: saved cards, the stored-value card and codes that pay in the restaurant. */
@Injectable({ providedIn: 'root' })
export class LocalApiHelperService {
  private readonly api = inject(ApiHelper);
  private readonly store = inject(RootStore);

  async retrievePayments({ skipCache = false } = {}) {
    const reply = await this.body<object | null>(get`/punchhv2/payment_methods`, {
      headers: this.api.createHeaders(skipCache ? refreshHeaders : cacheHeaders),
    });
    if (!reply) throw createUnanswered();
    return new PaymentMethods(reply);
  }

  /** The page in which a guest types a new card, as a document or as JSON with its `url`. */
  getNewCreditCardIFrame(): Promise<string> {
    const { authentication, basket } = this.store.getValue().appState;
    const vendorId = authentication ? null : basket?.vendorid;
    return this.body(get`/punchhv2/iframe_payments/new`, {
      params: this.api.createParams(vendorId ? [['vendorId', vendorId]] : []),
      responseType: 'text',
    });
  }

  /** Moves a gift card's money to the stored-value card. */
  async mergeGiftCardBalance(
    cardNumber?: string | null,
    pin?: string | null,
    storedValueCard?: string | null,
  ) {
    const body = { card_number: cardNumber || '', epin: pin || '', sourceUuid: storedValueCard || undefined };
    return new PunchhGiftCard(await this.writeRecord(post`/punchhv2/gift_cards/merge`, body));
  }

  async generateScanToken(body: ScanRequest) {
    const token = await this.body<object>(post`/punchhv2/single_scan_tokens`, { body });
    return new ScanToken({ ...token, type: body.payment_type ?? ScanPaymentType.BANKED_CURRENCY });
  }

  /** Saves the card behind the vault's one-time token. */
  async addNewCreditCard(oneTimeToken: string, holder: string, preferred: boolean) {
    const body = { transaction_token: oneTimeToken, billing_info: { name: holder }, preferred };
    return new PaymentCard(await this.writeRecord(post`/punchhv2/payment_cards`, body));
  }

  deleteCreditCard(uuid: string) {
    return this.write(remove`/punchhv2/payment_cards/${uuid}`);
  }

  /** Charges a saved card for the stored-value card; a guest who has none gets one. */
  async fundGlimmets(payingCard: Pick<PaymentCard, 'uuid'>, amount: string, storedValueCard?: string | null) {
    const call = storedValueCard
      ? post`/punchhv2/gift_cards/${storedValueCard}/reload`
      : post`/punchhv2/gift_cards/purchase`;
    return new PunchhGiftCard(await this.writeRecord(call, { transaction_token: payingCard.uuid, amount }));
  }

  async updatePayment(payment: PaymentCard | PunchhGiftCard, preferred: boolean) {
    const call =
      payment instanceof PaymentCard
        ? put`/punchhv2/payment_cards/${payment.uuid}`
        : put`/punchhv2/gift_cards/${payment.uuid}/auto_reload`;
    const updated = await this.write<{ card_details?: object } | null>(call, { preferred });
    return updated?.card_details ? new PaymentCard(updated) : new PunchhGiftCard(updated);
  }

  /** Turns auto-reload on with the given saved card, or off without one. */
  async toggleAutoReload(card: PunchhGiftCard, payingCard?: string | null) {
    const body = {
      auto_reload_enabled: !!payingCard,
      payment_card_id: payingCard || null,
      threshold_amount: card.gc_user_auto_reload_threshold_amount,
      default_amount: card.gc_user_auto_reload_default_amount,
    };
    return new PunchhGiftCard(
      await this.writeRecord(put`/punchhv2/gift_cards/${card.uuid}/auto_reload`, body),
    );
  }

  async submitBasketAurus(basket: Ref, body: object) {
    const token = this.store.getValue().appState.authenticationOauth?.access_token;
    // An order also changes what the lists of orders, rewards and addresses answer.
    const headers = this.api.createHeaders([...refreshHeaders, ['ui-cache-clear', '1'], ...bearer(token)]);
    return new Order(await this.body(post`/baskets/${basket}/submit`, { body, headers }));
  }

  loginUser(user: { email: string; password: string }): Observable<LoyaltyLoginReply> {
    return this.request(post`/punchhv2/login-user`, { body: { user } });
  }

  /** Moves an account from the brand's former app. */
  migrateUser(user: {
    email: string;
    password: string;
    terms_and_conditions: boolean;
    marketing_email_subscription: boolean;
    marketing_pn_subscription: boolean;
  }): Observable<LoyaltyLoginReply> {
    return this.request(post`/punchhv2/user/migrate`, { body: { user } });
  }

  sendVerificationEmail(token?: string | null): Observable<unknown> {
    const headers = this.api.createHeaders(bearer(token));
    return this.request(post`/punchhv2/users/send_verification_email`, { headers });
  }

  /** Exchanges an Apple Pay payment for the token that pays the order. */
  async createApplePayToken(
    payment: WalletToken,
    restaurantId: number | string,
  ): Promise<{ token?: string } | null> {
    // The phone's wallet hands over its data as Base64 text.
    const token = environment.isMobileApp
      ? { ...payment, paymentData: JSON.parse(atob(payment.paymentData as string)) as unknown }
      : payment;
    const body = { vendorId: restaurantId, paymentToken: { token } };
    return this.body(post`/apple/create-token`, { body });
  }

  /** The stored-value card's transactions: loads and payments. */
  getGlimmetsHistory(storedValueCard: string): Observable<GlimmetsTransaction[]> {
    return this.request(get`/punchhv2/gift_cards/${storedValueCard}/history`);
  }

  /** Sends a change and drops the cached cards, so that the next read asks the backend. */
  private write<T = unknown>(call: Call, body?: object) {
    return this.body<T>(call, { body, headers: this.api.createHeaders(changeHeaders) });
  }

  /** `write` for a change that is answered with the card as it is now. */
  private async writeRecord(call: Call, body: object): Promise<object> {
    return requireRecord(await this.write<object | null>(call, body), 'uuid');
  }

  private body<T>(call: Call, details?: Partial<ZenmurRequest>) {
    return firstValueFrom(this.request<T>(call, details));
  }

  // The body, not the model: the wallet's answers share one cache key, so the model may be another call's.
  private request<T>({ method, path }: Call, details: Partial<ZenmurRequest> = {}): Observable<T> {
    return this.api.zenmurRequest<T>({ method, url: environment.apiBaseUrl + path, ...details });
  }
}

const bearer = (token?: string | null): [string, string][] =>
  token ? [['Authorization', `Bearer ${token}`]] : [];
