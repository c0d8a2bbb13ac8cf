/** Ways to pay for a basket, and the check that what was sent covers it. */
import { randomUUID } from 'node:crypto';
import { totalsOf } from './basket-totals.ts';
import { type Basket, basketOf } from './baskets.ts';
import type { Routes } from '../server/frame.ts';
import { findGiftCard, move, needsPin, pay } from '../wallet/gift-cards.ts';
import { sum } from '../server/money.ts';
import type { PaymentCard } from '../guests/people.ts';
import { refuse } from '../server/refusals.ts';
import { cardOf } from '../outside/vault.ts';
import type { RequestBody } from '../server/request-body.ts';

/** One payment of an order, whichever way the app wrote it. */
interface Account {
  type: 'GiftCard' | 'SavedCreditCard' | 'OneTimeCreditCard' | 'ApplePay' | 'other';
  id?: unknown;
  pin?: unknown;
  amount: number;
}

/** A payment in the ordering backend's form. */
interface BillingAccount {
  billingmethod: string;
  billingaccountid?: string | number;
  billingfields?: { name: string; value: string }[];
  amount: number | string;
}

/** A payment in the card vault's form. */
interface PaymentAccount {
  accountType: Account['type'];
  accountId?: string | null;
  pin?: string;
  amount: number | string;
}

const applePayTokens = new Set<string>();

export const savedAccount = ({ uuid, preferred, card_details }: PaymentCard) => ({
  accountid: uuid,
  accountidstring: uuid,
  accounttype: 'creditcard',
  cardtype: card_details.card_type,
  cardsuffix: card_details.cc_4,
  description: `Credit Card x-${card_details.cc_4}`,
  expiration: card_details.expiry_month + card_details.expiry_year,
  isdefault: preferred,
  removable: true,
  balance: null,
});

function fromBillingAccount(account: BillingAccount): Account {
  const amount = Number(account.amount);
  const field = (name: string) =>
    account.billingfields?.find((found) => found.name.toLowerCase().includes(name))?.value;
  switch (account.billingmethod) {
    case 'storedvalue':
      return { type: 'GiftCard', id: field('number'), pin: field('pin'), amount };
    case 'billingaccount':
      return { type: 'SavedCreditCard', id: account.billingaccountid, amount };
    default:
      return { type: 'other', amount };
  }
}

function accountsOf(body: RequestBody, total: number): Account[] {
  const accounts = body['zenmur']?.paymentAccounts as PaymentAccount[] | undefined;
  if (accounts) {
    return accounts.map(({ accountType, accountId, pin, amount }) => ({
      type: accountType,
      id: accountId,
      pin,
      amount: Number(amount),
    }));
  }
  // A wallet pays the whole order and sends no list.
  if (!body['billingaccounts']) return total ? [{ type: 'other', amount: total }] : [];
  return body['billingaccounts'].map(fromBillingAccount);
}

/** Takes the money for a basket; gives what pays it back. */
export function takePayment(basket: Basket, body: RequestBody) {
  const { total } = totalsOf(basket);
  const accounts = accountsOf(body, total);
  if (sum(accounts.map(({ amount }) => amount)) !== total)
    refuse(`The payments don't add up to the order total of $${total.toFixed(2)}.`);

  const giftCards = accounts.flatMap(({ type, id, pin, amount }) => {
    if (type === 'SavedCreditCard' && !basket.guest?.cards.some(({ uuid }) => uuid === id))
      refuse('This card is no longer saved. Please choose another payment.');
    if (type === 'OneTimeCreditCard' && !cardOf(id))
      refuse('Your card could not be charged. Please enter it again.');
    if (type === 'ApplePay' && !applePayTokens.has(String(id))) refuse('Apple Pay could not be charged.');
    if (type !== 'GiftCard') return [];
    const card = findGiftCard(id, pin) ?? refuse('Invalid gift card number or PIN.');
    if (card.last_fetched_amount < amount) refuse("Your gift card's balance doesn't cover its part.");
    return [{ card, amount }];
  });
  const { name } = basket.restaurant;
  for (const { card, amount } of giftCards) pay(card, amount, name);
  return () => giftCards.forEach(({ card, amount }) => move(card, amount, 'Merchandise Credit', name));
}

const field = (name: string, label: string, type: string, isMandatory: boolean, maxlength: number) => ({
  name,
  label,
  type,
  isMandatory,
  minlength: 1,
  maxlength,
});

export const paymentRoutes: Routes = {
  'GET /api/baskets/:id/billingschemes': (call) => {
    const { guest, mode } = basketOf(call);
    return {
      billingschemes: [
        {
          id: 1,
          name: 'Credit Card',
          type: 'creditcard',
          fields: [],
          accounts: guest?.cards.map(savedAccount) ?? [],
          supportsfulladdresscollection: false,
          supportssaveonfile: true,
        },
        {
          id: 378,
          name: 'Vellani Gift Card',
          type: 'giftcard',
          fields: [
            field('number', 'Gift Card Number', 'number', true, 22),
            field('pin', 'Gift Card PIN', 'password', false, 16),
          ],
          accounts: [],
          cancheckbalance: true,
          supportsfulladdresscollection: false,
          supportssaveonfile: false,
        },
        { id: 240, name: 'Apple Pay', type: 'external', fields: [], accounts: null },
        // Cash changes hands at the drive-thru window only.
        ...(mode === 'drivethru'
          ? [{ id: 2, name: 'Pay In Store', type: 'payinstore', fields: [], accounts: [] }]
          : []),
      ],
    };
  },
  'POST /api/baskets/:id/billingschemes/:scheme/retrievebalance': ({ body }) => {
    const card = findGiftCard(body.cardnumber, body.pin);
    return card
      ? { success: true, balance: card.last_fetched_amount, message: null }
      : { success: false, balance: 0, message: 'Invalid gift card number or PIN.' };
  },
  'POST /api/billingschemes/:id/binvalidation': ({ body }) => ({ ispinrequired: needsPin(body.cardnumber) }),
  'POST /api/baskets/:id/checkout': (call) => ({ accesstoken: `${basketOf(call).id}.${randomUUID()}` }),
  'GET /api/pci/tokens/:id': ({ params }) => {
    const card = cardOf(params['id']) ?? refuse('Transaction not found.', 0, 404);
    return [{ transactionId: params['id'], aliasCC: card.alias, aliasCVV: 'a1b2c3' }];
  },
  'GET /api/transactionId': () => ({ transactionId: randomUUID(), orderId: randomUUID() }),

  'POST /api/apple-pay/create-session': ({ body }) => ({
    epochTimestamp: Date.now(),
    expiresAt: Date.now() + 5 * 60_000,
    merchantSessionIdentifier: randomUUID(),
    nonce: randomUUID(),
    domainName: new URL(body.validationUrl).hostname,
    displayName: 'Vellani',
  }),
  'POST /api/apple/create-token': () => {
    const token = randomUUID();
    applePayTokens.add(token);
    return { token };
  },
};
