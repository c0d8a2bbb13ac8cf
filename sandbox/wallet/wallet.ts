/** The guest's wallet at the loyalty service: saved cards, the stored-value card, codes to pay in a restaurant. */
import { randomUUID } from 'node:crypto';
import { type Call, Reply, type Routes } from '../server/frame.ts';
import { findGiftCard, type GiftCard, historyOf, issueStoredValueCard, move } from './gift-cards.ts';
import { type Guest, member, type PaymentCard } from '../guests/people.ts';
import { useUp } from '../loyalty/rewards.ts';
import { refuseLoyalty } from '../server/refusals.ts';
import { cardOf, hostedCardPage } from '../outside/vault.ts';

/**
 * Looks only among this guest's own cards, so another guest's uuid is refused like an unknown one.
 * Some callers drop the result and use the call purely as a check.
 */
function savedCard(guest: Guest, uuid: unknown): PaymentCard {
  return guest.cards.find((card) => card.uuid === uuid) ?? refuseLoyalty('Payment card not found.');
}

/**
 * A guest has at most one stored-value card, so the uuid selects nothing; it only has to match. A
 * guest without a card gets the same refusal.
 */
function sameStoredValueCard(guest: Guest, uuid: unknown): GiftCard {
  const card = guest.storedValueCard;
  return card && card.uuid === uuid ? card : refuseLoyalty('Gift Card not found.');
}

export function saveCard(
  guest: Guest,
  card_details: PaymentCard['card_details'],
  preferred: boolean,
): PaymentCard {
  // The card has to be in the list before `prefer` runs, because that function sets the flag by
  // walking the list.
  const card = { uuid: randomUUID(), preferred: false, card_details };
  guest.cards.push(card);
  if (preferred) prefer(guest, card);
  return card;
}

function prefer(guest: Guest, chosen: PaymentCard) {
  // Sets the flag on every card, not just the chosen one, so that at most one stays preferred:
  // choosing B among A, B and C leaves false, true, false.
  for (const card of guest.cards) card.preferred = card === chosen;
}

/** Charges a saved card for the stored-value card, which a guest without one gets first. */
function fund(call: Call, card: (guest: Guest) => GiftCard): GiftCard {
  const guest = member(call);
  if (savedCard(guest, call.body.transaction_token).isDeclined)
    refuseLoyalty('Your card was declined. Please try another one.');
  const dollars = Number(call.body.amount);
  // The negated range also refuses NaN, which fails both comparisons: 'abc' is turned away here,
  // while a test for `dollars <= 0 || dollars > 500` would let it pass. 500 itself is accepted, 0
  // is not.
  if (!(dollars > 0 && dollars <= 500)) refuseLoyalty('Please choose an amount up to $500.');
  // Runs after the checks because it may issue a new stored-value card; a declined card or a bad
  // amount must not leave one behind.
  const funded = card(guest);
  move(funded, dollars, 'Increment', 'Vellani App');
  return funded;
}

/** The guest's stored-value card, made when there is none yet. */
export const storedValueCardOf = (guest: Guest) => (guest.storedValueCard ??= issueStoredValueCard());

function autoReload(call: Call): GiftCard {
  const guest = member(call);
  const card = sameStoredValueCard(guest, call.params['uuid']);
  const { preferred, auto_reload_enabled, payment_card_id, threshold_amount, default_amount } = call.body;
  if (preferred !== undefined) card.preferred = preferred;
  // A body that carries only `preferred` ends here, so the reload settings keep their values.
  if (auto_reload_enabled === undefined) return card;
  if (auto_reload_enabled) savedCard(guest, payment_card_id);
  card.auto_reload_enabled = auto_reload_enabled;
  card.gc_user_auto_reload_preferred_payment = payment_card_id;
  card.gc_user_auto_reload_threshold_amount = Number(threshold_amount);
  card.gc_user_auto_reload_default_amount = Number(default_amount);
  return card;
}

/** What each code redeems that no register has scanned yet. */
const scanCodes = new Map<string, () => void>();

export const walletRoutes: Routes = {
  'GET /api/punchhv2/payment_methods': (call) => {
    // Reading issues nothing: `giftCard` is undefined until a purchase or a merge calls
    // `storedValueCardOf`.
    const { cards, storedValueCard: giftCard } = member(call);
    return { cards, giftCard };
  },
  'GET /api/punchhv2/iframe_payments/new': async ({ origin }) =>
    new Reply(200, await hostedCardPage(origin), { 'content-type': 'text/html; charset=utf-8' }),

  'POST /api/punchhv2/payment_cards': (call) => {
    const guest = member(call);
    const card =
      cardOf(call.body.transaction_token) ??
      refuseLoyalty('Your card could not be saved. Please enter it again.');
    // The expiry is split after two characters, so '0927' gives month '09' and year '27'.
    const details = {
      card_type: card.type,
      cc_4: card.lastFour,
      expiry_month: card.expiry.slice(0, 2),
      expiry_year: card.expiry.slice(2),
    };
    return saveCard(guest, details, call.body.preferred);
  },
  'PUT /api/punchhv2/payment_cards/:uuid': (call) => {
    const guest = member(call);
    const card = savedCard(guest, call.params['uuid']);
    // Switching the flag off names no successor, so a guest can have no preferred card.
    if (call.body.preferred) prefer(guest, card);
    else card.preferred = false;
    return card;
  },
  'DELETE /api/punchhv2/payment_cards/:uuid': (call) => {
    const guest = member(call);
    const card = savedCard(guest, call.params['uuid']);
    if (card.isLocked) refuseLoyalty('This card can’t be removed.');
    guest.cards = guest.cards.filter((other) => other !== card);
    // Auto-reload would otherwise stay on with a payment card that `savedCard` no longer finds.
    // The other reload settings are kept.
    if (guest.storedValueCard?.gc_user_auto_reload_preferred_payment === card.uuid)
      guest.storedValueCard.auto_reload_enabled = false;
    return card;
  },

  'POST /api/punchhv2/gift_cards/purchase': (call) => fund(call, storedValueCardOf),
  'POST /api/punchhv2/gift_cards/:uuid/reload': (call) =>
    fund(call, (guest) => sameStoredValueCard(guest, call.params['uuid'])),
  'POST /api/punchhv2/gift_cards/merge': (call) => {
    const guest = member(call);
    const { card_number, epin, sourceUuid } = call.body;
    // A wrong uuid is refused here, before any money moves. Without a uuid the guest's card is
    // found or issued further down.
    const target = sourceUuid ? sameStoredValueCard(guest, sourceUuid) : undefined;
    const card = findGiftCard(card_number, epin);
    if (!card || card === guest.storedValueCard) refuseLoyalty('Card no or epin is not valid.');
    // Read once, before the card is emptied, so that both moves carry the same sum: a balance of
    // 25 becomes -25 here and +25 on the guest's card.
    const dollars = card.last_fetched_amount;
    if (!dollars) refuseLoyalty('This gift card has no balance left.');
    move(card, -dollars, 'Redeem', 'Vellani App');
    const own = target ?? storedValueCardOf(guest);
    move(own, dollars, 'Increment', 'Gift Card');
    return own;
  },
  'PUT /api/punchhv2/gift_cards/:uuid/auto_reload': autoReload,
  'GET /api/punchhv2/gift_cards/:uuid/history': (call) =>
    historyOf(sameStoredValueCard(member(call), call.params['uuid'])),

  'POST /api/punchhv2/single_scan_tokens': (call) => {
    const guest = member(call);
    const { transaction_token, gift_card_uuid, reward_id, banked_reward_amount } = call.body;
    const dollars = Number(banked_reward_amount ?? 0);
    if (transaction_token) savedCard(guest, transaction_token);
    if (gift_card_uuid) sameStoredValueCard(guest, gift_card_uuid);
    // Ids are compared as text, so 12 and '12' name the same reward.
    if (reward_id && !guest.rewards.some((reward) => String(reward.reward_id) === String(reward_id)))
      refuseLoyalty('This reward has already been used.');
    if (dollars > guest.bankedDollars) refuseLoyalty('These banked rewards have already been used.');
    const single_scan_code = randomUUID().replaceAll('-', '').slice(0, 16).toUpperCase();
    // Nothing is used up yet. The closure keeps the guest, the reward and the dollars until the
    // register sends the code.
    scanCodes.set(single_scan_code, () => useUp(guest, { reward_id, dollars }));
    return { single_scan_code, expires_in: new Date(Date.now() + 5 * 60_000).toISOString() };
  },
  /** The restaurant's register, not the app, sends this: it uses up the reward that the code carries. */
  'POST /api/register/scans/:code': ({ params }) => {
    const redeem = scanCodes.get(params['code']!) ?? refuseLoyalty('This code is not valid.');
    // Deleted before `redeem` runs, so a code works once, even if redeeming throws.
    scanCodes.delete(params['code']!);
    redeem();
    return {};
  },
};
