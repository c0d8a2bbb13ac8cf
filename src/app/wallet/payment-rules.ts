import type { PunchhGiftCard } from '../core/models/loyalty/loyalty';
import { PaymentCard } from '../core/models/payment/wallet';

/** A saved card or the stored-value card. */
export type WalletPayment = PaymentCard | PunchhGiftCard;

/** The balance in dollars; the backend may send it as text, or not at all. */
export const balanceOf = (card: PunchhGiftCard | null | undefined): number =>
  Number(card?.last_fetched_amount) || 0;

/** A saved card pays any amount, stored value as long as it lasts. */
export const canPay = (payment: WalletPayment | null): boolean =>
  payment instanceof PaymentCard || !!balanceOf(payment);

/** Whether the balance is below the auto-reload threshold, also with auto-reload off. False when either is unknown. */
export function isBalanceLow(card: PunchhGiftCard): boolean {
  const { last_fetched_amount, gc_user_auto_reload_threshold_amount } = card;
  return Number(last_fetched_amount ?? NaN) < Number(gc_user_auto_reload_threshold_amount ?? NaN);
}

/** A sorted copy; cards of the same rank keep their order. */
export const preferredFirst = (cards: PaymentCard[]): PaymentCard[] =>
  [...cards].sort((a, b) => Number(!!b.preferred) - Number(!!a.preferred));

/** The saved card that reloads the stored-value card, while auto-reload is on. */
export function reloadCardOf(card: PunchhGiftCard | null, saved: PaymentCard[]): PaymentCard | undefined {
  if (!card?.auto_reload_enabled) return undefined;
  return saved.find(({ uuid }) => uuid === card.gc_user_auto_reload_preferred_payment);
}

/** The parameters of the texts that explain auto-reload. */
export const reloadTerms = (card: PunchhGiftCard) => ({
  amount: card.gc_user_auto_reload_default_amount,
  threshold: card.gc_user_auto_reload_threshold_amount,
});

/** Guests copy a gift card's number with the blanks that the card prints. */
export const withoutBlanks = (number: string) => number.replace(/\s/g, '');

/** The first text in a refusal of the wallet, whose `errors` are a list or hold one as `base`. */
export function firstError(body: unknown): string | undefined {
  const { errors } = (body ?? {}) as { errors?: unknown[] | { base?: unknown } };
  const list = Array.isArray(errors) ? errors : errors?.base;
  return Array.isArray(list) && typeof list[0] === 'string' ? list[0] : undefined;
}
