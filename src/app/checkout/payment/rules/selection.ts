import { PaymentType } from '../../../core/models/enums';
import { toUSD } from '../../../core/models/numbers';
import { type Payer, giftCardTotal, giftCardsAmong, isWallet } from './split';

/** True also without any gift card when there is nothing to pay. */
const giftCardsCover = (selected: readonly Payer[], total: number) => giftCardTotal(selected) >= toUSD(total);

/** While the selected gift cards cover the total, nothing else can be selected, except paying in the store. */
export function isShutOut(payer: Payer, selected: readonly Payer[], total: number): boolean {
  if (payer.type === PaymentType.PayInStore) return false;
  return giftCardsCover(selected, total) && !giftCardsAmong(selected).includes(payer);
}

/** What is selected once the guest has chosen `chosen` as well. Only gift cards combine: with a card, and each other. */
export function selectionWith<T extends Payer>(
  chosen: T,
  selected: readonly T[],
  { total, allowsSplit }: { total: number; allowsSplit: boolean },
): T[] {
  const others = allowsSplit ? selected.filter((payer) => payer !== chosen) : [];
  switch (chosen.type) {
    case PaymentType.GiftCard:
      return [...others.filter((payer) => payer.type !== PaymentType.PayInStore && !isWallet(payer)), chosen];
    case PaymentType.CreditCard:
      if (giftCardsCover(others, total)) return [chosen];
      return [...others.filter(({ type }) => type === PaymentType.GiftCard), chosen];
    default:
      return [chosen];
  }
}
