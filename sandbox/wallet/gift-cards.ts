/**
 * Gift cards and stored-value cards.
 *
 * A printed gift card has 16 digits that begin with 6006 and the PIN 1234; the last four are its value in cents.
 * So every test has cards of its own: 6006 1111 2222 2500 holds $25. A card that begins with 6007 has no PIN.
 */
import { randomUUID } from 'node:crypto';
import { cents } from '../server/money.ts';

export interface GiftCard {
  uuid: string;
  card_number: string;
  epin: string;
  /** The balance in dollars. */
  last_fetched_amount: number;
  preferred: boolean;
  auto_reload_enabled: boolean;
  gc_user_auto_reload_threshold_amount: number;
  gc_user_auto_reload_default_amount: number;
  /** The saved card that reloads it. */
  gc_user_auto_reload_preferred_payment: string | null;
}

type Kind = 'Redeem' | 'Activate' | 'Increment' | 'Merchandise Credit';

const cards = new Map<string, GiftCard>();
const transactions = new Map<GiftCard, Record<string, string>[]>();

function issue(card_number: string, epin: string, last_fetched_amount: number): GiftCard {
  const card = {
    uuid: randomUUID(),
    card_number,
    epin,
    last_fetched_amount,
    preferred: false,
    auto_reload_enabled: false,
    gc_user_auto_reload_threshold_amount: 10,
    gc_user_auto_reload_default_amount: 25,
    gc_user_auto_reload_preferred_payment: null,
  };
  cards.set(card_number, card);
  transactions.set(card, []);
  return card;
}

/** A guest's new stored-value card, empty. */
export const issueStoredValueCard = () =>
  issue(`6008${String(cards.size).padStart(12, '0')}`, String(1000 + (cards.size % 9000)), 0);

export const needsPin = (number: unknown) => !String(number).startsWith('6007');

/** The card with this number and PIN, when there is one. */
export function findGiftCard(number: unknown, pin: unknown): GiftCard | undefined {
  const digits = String(number).replace(/\s/g, '');
  if (/^600[67]\d{12}$/.test(digits) && !cards.has(digits)) {
    issue(digits, needsPin(digits) ? '1234' : '', Number(digits.slice(-4)) / 100);
  }
  const card = cards.get(digits);
  return card && (card.epin === String(pin ?? '') || !needsPin(digits)) ? card : undefined;
}

/** Adds to the balance, or takes from it, and writes it into the card's history. */
export function move(card: GiftCard, dollars: number, kind: Kind, storeName: string, when = new Date()) {
  card.last_fetched_amount = cents(card.last_fetched_amount + dollars);
  const [localDate, time] = when.toISOString().split('T');
  transactions.get(card)?.unshift({
    transactionType: kind,
    storeName,
    localDate,
    localTime: time.slice(0, 8),
    amount: `${dollars < 0 ? '-' : ''}$${Math.abs(dollars).toFixed(2)}`,
  });
}

/** Pays with the card, which reloads itself when the guest wants that and it runs low. */
export function pay(card: GiftCard, dollars: number, storeName: string) {
  move(card, -dollars, 'Redeem', storeName);
  const low = card.last_fetched_amount < card.gc_user_auto_reload_threshold_amount;
  if (card.auto_reload_enabled && low) {
    move(card, card.gc_user_auto_reload_default_amount, 'Increment', 'Auto-reload');
  }
}

export const historyOf = (card: GiftCard) => transactions.get(card) ?? [];
