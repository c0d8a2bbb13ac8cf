import { PaymentType } from '../../../core/models/enums';
import { toUSD } from '../../../core/models/numbers';

/** What the rules need to know of a payment method. */
export interface Payer {
  readonly type: PaymentType;
  /** A gift card's balance in dollars; null until it is known, and for every other type. */
  balance(): number | null;
}

/** What one method pays, in dollars. The tip is part of the amount. */
export interface Share {
  amount: number;
  tipportion: number;
}

/** The gift cards with a known balance, smallest balance first; equal balances keep their order. */
export function giftCardsAmong<T extends Payer>(selected: readonly T[]): T[] {
  return selected
    .filter((payer) => payer.type === PaymentType.GiftCard && payer.balance() !== null)
    .sort((one, other) => one.balance()! - other.balance()!);
}

export function giftCardTotal(selected: readonly Payer[]): number {
  return toUSD(giftCardsAmong(selected).reduce((sum, card) => sum + card.balance()!, 0));
}

/** Shares out total and tip: gift cards pay first and one other method the rest. A wallet pays the whole order. */
export function splitPayments<T extends Payer>(
  selected: readonly T[],
  { total, tip }: { total: number; tip: number },
): Map<T, Share> {
  const shares = new Map<T, Share>();
  let open: Share = { amount: toUSD(total), tipportion: toUSD(tip) };

  for (const card of giftCardsAmong(selected)) {
    const balance = toUSD(card.balance()!);
    const share = { amount: Math.min(balance, open.amount), tipportion: Math.min(balance, open.tipportion) };
    shares.set(card, share);
    open = {
      amount: toUSD(open.amount - share.amount),
      tipportion: toUSD(open.tipportion - share.tipportion),
    };
  }

  const paysRest =
    selected.find(({ type }) => type === PaymentType.CreditCard) ??
    selected.find(({ type }) => type === PaymentType.PayInStore);
  if (paysRest) shares.set(paysRest, open);

  for (const wallet of selected.filter(isWallet)) shares.set(wallet, { amount: toUSD(total), tipportion: 0 });
  return shares;
}

export const isWallet = ({ type }: Payer) => type === PaymentType.External || type === PaymentType.Prepaid;
