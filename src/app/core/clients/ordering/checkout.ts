/*
 * Builds the calls that take a basket through payment to an order. Two backends are in play:
 * `multiplePayments` and the lookup of tokenized transactions go to `cardVault`, the rest to the
 * ordinary `http`. The submitting calls resolve to an `Order` and clear cached answers on the way,
 * while the lookups leave the cache's other entries alone.
 */
import { Order } from '../../models/order/order';
import { BillingScheme, type PaymentData } from '../../models/payment/payment';
import {
  CardVaultToken,
  CheckoutPaymentToken,
  GiftCardBalance,
  WorldpayIds,
} from '../../models/payment/payment-parts';
import { environment } from '../../settings/environment';
import { type Backend, type ListReply, modelsOf } from '../backend';
import { get, post, type Ref, safe } from '../calls';
import { type Guest, queryToken } from './guest';

/** An order changes what restaurants, rewards and lists answer. */
const clearAll = { clear: '1' };

export const checkoutCalls = ({ http }: Backend, cardVault: Backend) => {
  const submitBasket = async (basket: Ref, body: object) =>
    new Order(await http.body(post`/baskets/${basket}/submit`, { body, cache: clearAll }));

  return {
    submitBasket,
    makeBasketPayment: submitBasket,

    multiplePayments: async (basket: Ref, payment: PaymentData) =>
      new Order(await cardVault.http.body(post`/pci/submit/${basket}`, { body: payment, cache: clearAll })),

    async getTokenizedTransaction(transactionId: string) {
      return modelsOf(CardVaultToken, await cardVault.http.body(get`/pci/tokens/${transactionId}`));
    },

    async getBillingSchemes(basket: Ref) {
      // The basket is part of the key, so the schemes kept for one basket are not served for
      // another.
      const reply = await http.body<ListReply<'billingschemes'>>(get`/baskets/${basket}/billingschemes`, {
        cache: { ttl: 300, key: safe`billing-schemes-${basket}` },
      });
      return modelsOf(BillingScheme, reply?.billingschemes);
    },

    async giftCardBalance(
      basket: Ref,
      cardnumber: string,
      pin: string | null | undefined,
      scheme: Ref,
      user?: Guest | null,
      challengeResponse?: string,
    ) {
      // Only a guest record adds its token to the query; a bare token string does not. `typeof
      // null` is 'object' as well, but `queryToken` answers null with undefined. An empty
      // challenge response becomes undefined too.
      const reply = await http.body<object>(
        post`/baskets/${basket}/billingschemes/${scheme}/retrievebalance`,
        {
          query: {
            authtoken: typeof user === 'object' ? queryToken(user) : undefined,
            challenge_response: challengeResponse || undefined,
          },
          body: { cardnumber, pin },
        },
      );
      return new GiftCardBalance(reply);
    },

    /** True when the gift card asks for its PIN. */
    async binValidation(cardnumber: string, schemeId: Ref): Promise<boolean> {
      const reply = await http.body<{ ispinrequired?: boolean } | null>(
        post`/billingschemes/${schemeId}/binvalidation`,
        {
          body: { cardnumber },
        },
      );
      // An empty reply, or one without the flag, counts as "no PIN needed".
      return reply?.ispinrequired ?? false;
    },

    // A missing token goes out as an explicit null, because JSON would drop a field that is
    // undefined.
    getOloCheckoutPaymentToken: async (basket: Ref, authtoken?: string | null) =>
      new CheckoutPaymentToken(
        await http.body(post`/baskets/${basket}/checkout`, { body: { authtoken: authtoken ?? null } }),
      ),

    getWorldpayIds: async () => new WorldpayIds(await http.body(get`/transactionId`)),

    getApplePaySession: ({ validationUrl }: { validationUrl: string }) =>
      http.body(post`/apple-pay/create-session`, {
        query: { clientid: environment.apiClientId },
        body: { validationUrl },
      }),
  };
};
