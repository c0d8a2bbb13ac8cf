/** Ways to pay for a basket, and the check that what was sent covers it. */
import { randomUUID } from 'node:crypto';
import { totalsOf } from './basket-totals.ts';
import { type Basket, basketOf } from './baskets.ts';
import { paymentOptions } from '../catalogue/restaurants.ts';
import type { Routes } from '../server/frame.ts';
import { findGiftCard, type GiftCard, move, needsPin, pay } from '../wallet/gift-cards.ts';
import { cents, sum } from '../server/money.ts';
import type { Guest, PaymentCard } from '../guests/people.ts';
import { refuse } from '../server/refusals.ts';
import { cardOf, isDeclined } from '../outside/vault.ts';
import type { RequestBody } from '../server/request-body.ts';

/** One payment of an order, whichever way the app wrote it. */
interface Account {
  /**
   * An 'other' payment is known only by the digits that came with the request, and creditCardOf
   * hands those on without a look-up.
   */
  type: 'GiftCard' | 'SavedCreditCard' | 'OneTimeCreditCard' | 'ApplePay' | 'other';
  /**
   * What this holds depends on the type: a gift card's number, the uuid of a saved card, an id
   * that the vault knows, or an Apple Pay token. A saved gift card arrives here by its account id.
   */
  id?: unknown;
  pin?: unknown;
  /** The end of the number, or the alias, of a card that was typed into a script's fields or came from a wallet. */
  card?: unknown;
  /**
   * Both request forms may write the amount as text, so accountsOf and fromBillingAccount convert
   * it before takePayment compares the sum with the total.
   */
  amount: number;
}

/** A payment in the ordering backend's form. */
interface BillingAccount {
  billingmethod: string;
  billingaccountid?: string | number;
  cardnumber?: string | null;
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

/** The last four digits of the card behind each token. */
const applePayTokens = new Map<string, unknown>();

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

/**
 * The accountid given out here comes back as the id of a payment, and takePayment finds the
 * guest's gift card by it.
 */
export const savedGiftAccount = ({ id, number, balance }: Guest['giftCardAccounts'][number]) => ({
  accountid: id,
  accountidstring: String(id),
  accounttype: 'giftcard',
  cardtype: null,
  cardsuffix: number.slice(-4),
  description: `Gift Card x-${number.slice(-4)}`,
  expiration: null,
  isdefault: false,
  removable: true,
  balance: { success: true, balance, message: null },
});

/**
 * Brings a payment of the ordering backend into the common form, so that takePayment needs to know
 * only one.
 */
function fromBillingAccount(account: BillingAccount): Account {
  const amount = Number(account.amount);
  // Takes the first field whose name contains the word in any case, so both "number" and "Gift
  // Card Number" match. Without a list of fields the result is undefined.
  const field = (name: string) =>
    account.billingfields?.find((found) => found.name.toLowerCase().includes(name))?.value;
  switch (account.billingmethod) {
    case 'storedvalue':
      return { type: 'GiftCard', id: field('number'), pin: field('pin'), amount };
    // Saved gift cards arrive under this method too and are also typed as credit cards here;
    // takePayment tells them apart by looking among the guest's gift accounts first.
    case 'billingaccount':
      return { type: 'SavedCreditCard', id: account.billingaccountid, amount };
    default:
      return { type: 'other', card: account.cardnumber, amount };
  }
}

/**
 * Three forms are tried in turn: the vault's list, then no usable list, which means one payment
 * for the whole total, and last the ordering backend's list.
 */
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
  // The hosted checkout and a wallet name their card beside the list.
  const card = body['digitalwallet']?.cardlastfour || body['cardlastfour'];
  // A wallet pays the whole order and sends no list.
  if (!body['billingaccounts'] || body['billingmethod'] === 'prepaid') {
    // An order that costs nothing gives no payments at all, so no card is looked up for it.
    return total ? [{ type: 'other', card, amount: total }] : [];
  }
  // A payment's own card number wins, and the one beside the list only fills in where it is null
  // or missing. Gift cards and saved cards are left alone, as they are found by id.
  return (body['billingaccounts'] as BillingAccount[])
    .map(fromBillingAccount)
    .map((account) => (account.type === 'other' ? { ...account, card: account.card ?? card } : account));
}

/** The number's end of the credit card that pays; refuses a card that is not known. */
function creditCardOf({ type, id, card }: Account, guest?: Guest): unknown {
  switch (type) {
    case 'SavedCreditCard':
      // Without a signed-in guest the look-up also ends in undefined, so a saved card is refused
      // then as well.
      return (
        guest?.cards.find(({ uuid }) => uuid === id)?.card_details.cc_4 ??
        refuse('This card is no longer saved. Please choose another payment.')
      );
    case 'OneTimeCreditCard':
      return cardOf(id)?.lastFour ?? refuse('Your card could not be charged. Please enter it again.');
    case 'ApplePay':
      // Asks has() before get(), because a token may be stored with undefined when its payment
      // data held no digits. Such a token is still known, whereas one that was not issued is
      // refused.
      return applePayTokens.has(String(id))
        ? applePayTokens.get(String(id))
        : refuse('Apple Pay could not be charged.');
    default:
      return card;
  }
}

/** Takes the money for a basket, all of it or none; gives what pays it back. */
export function takePayment(basket: Basket, body: RequestBody) {
  const { total } = totalsOf(basket);
  const accounts = accountsOf(body, total);
  // The sum must match exactly, neither less nor more: for a total of 20, payments of 12.50 and
  // 7.50 pass, while 12.50 and 7 are refused. The code after each refusal here relies on refuse
  // not returning.
  if (sum(accounts.map(({ amount }) => amount)) !== total)
    refuse(`The payments don't add up to the order total of $${total.toFixed(2)}.`);

  // Shares are only noted down while the payments are checked. Balances change after the loop, so
  // a refusal of the third payment leaves the first two untaken.
  const giftCards = new Map<GiftCard, number>();
  const giftAccounts = new Map<{ balance: number }, number>();
  for (const account of accounts) {
    const { type, id, pin, amount } = account;
    // Compared as text, since the id may come from the request as a number or as a string.
    const giftAccount = basket.guest?.giftCardAccounts.find((saved) => String(saved.id) === String(id));
    if (type === 'GiftCard') {
      const card = findGiftCard(id, pin) ?? refuse('Invalid gift card number or PIN.');
      addShare(giftCards, card, card.last_fetched_amount, amount);
    } else if (giftAccount) {
      // A saved gift card needs no PIN here, because it is found among the accounts of the
      // basket's own guest.
      addShare(giftAccounts, giftAccount, giftAccount.balance, amount);
    } else if (isDeclined(creditCardOf(account, basket.guest))) {
      refuse('Your card was declined. Please try another one.');
    }
  }

  const { name } = basket.restaurant;
  for (const [card, amount] of giftCards) pay(card, amount, name);
  for (const [account, amount] of giftAccounts) account.balance = cents(account.balance - amount);
  // Credit cards have no entry in either map, so only gift cards are paid back. A saved balance of
  // 25 with a share of 10 falls to 15 and returns to 25; a second call would add the 10 again, so
  // call this at most once.
  return () => {
    for (const [card, amount] of giftCards) move(card, amount, 'Merchandise Credit', name);
    for (const [account, amount] of giftAccounts) account.balance = cents(account.balance + amount);
  };
}

/**
 * Notes a gift card's part of the order. Each share is measured against the full balance, so the
 * check for a repeated card has to stay: two shares of 15 would each pass on a card that holds 20.
 * A balance equal to the share is enough.
 */
function addShare<Card>(shares: Map<Card, number>, card: Card, balance: number, amount: number) {
  if (shares.has(card)) refuse('A gift card can be used only once in an order.');
  if (balance < amount) refuse("Your gift card's balance doesn't cover its part.");
  shares.set(card, amount);
}

/**
 * The names given to this helper are the words that fromBillingAccount searches for, so a renamed
 * field must be changed there as well.
 */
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
    const { guest, mode, restaurant } = basketOf(call);
    // For a restaurant without such settings both values are missing: no billing address is asked
    // for, and the prepaid scheme is left out.
    const { billingAddress = false, prepaid } = paymentOptions(restaurant.id);
    return {
      billingschemes: [
        {
          id: 1,
          name: 'Credit Card',
          type: 'creditcard',
          fields: [],
          accounts: guest?.cards.map(savedAccount) ?? [],
          supportsfulladdresscollection: billingAddress,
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
          accounts: guest?.giftCardAccounts.map(savedGiftAccount) ?? [],
          cancheckbalance: true,
          supportsfulladdresscollection: false,
          supportssaveonfile: false,
        },
        { id: 240, name: 'Apple Pay', type: 'external', fields: [], accounts: null },
        ...(prepaid ? [{ id: 3, name: 'Prepaid', type: 'prepaid', fields: [], accounts: [] }] : []),
        // Cash changes hands at the drive-thru window only.
        ...(mode === 'drivethru'
          ? [{ id: 2, name: 'Pay In Store', type: 'payinstore', fields: [], accounts: [] }]
          : []),
      ],
    };
  },
  'POST /api/baskets/:id/billingschemes/:scheme/retrievebalance': ({ body }) => {
    const card = findGiftCard(body.cardnumber, body.pin);
    // An unknown card is an ordinary answer here with success false, whereas the same failed
    // look-up in takePayment refuses the order.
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
  'POST /api/apple/create-token': ({ body }) => {
    const token = randomUUID();
    // Only the digits are kept, for creditCardOf to find when the order is paid. The map lives in
    // memory, so a token issued before a restart is refused afterwards.
    applePayTokens.set(token, body.paymentToken?.token?.paymentData?.lastFour);
    return { token };
  },
};
