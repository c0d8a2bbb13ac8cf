import { DateTime } from '../../core/time/date-time';
import { readDate } from '../../core/time/read-date';
import type { GlimmetsTransaction } from '../../state/wallet/local-api-helper.service';
import type { HistoryEntry } from '../../widgets/history/paged-history';

export enum GlimmetsTransactionType {
  Redeem = 'Redeem',
  Activate = 'Activate',
  Increment = 'Increment',
  MerchandiseCredit = 'Merchandise Credit',
}

/** Every other type is shown as the backend names it. */
const typeKeys = new Map<string, string>([
  [GlimmetsTransactionType.Redeem, 'Account.glimmets.transaction-type.redeem'],
  [GlimmetsTransactionType.Increment, 'Account.glimmets.transaction-type.increment'],
]);

/** A transaction of the stored-value card as a line of its history. */
export function toHistoryEntry(
  { transactionType, storeName, localDate, amount }: GlimmetsTransaction,
  translate: (key: string) => string,
): HistoryEntry {
  const key = typeKeys.get(transactionType);
  const type = key ? translate(key) : transactionType;
  return {
    description: storeName ? `${type} (${storeName})` : type,
    date: readLocalDate(localDate),
    value: amount,
    sign: String(amount).includes('-') ? 'negative' : 'positive',
  };
}

/** The day at the restaurant, which no time zone may shift. */
function readLocalDate(text: string): DateTime | undefined {
  const date = DateTime.fromISO(text);
  return date.isValid ? date : (readDate(text, 'MM/DD/YYYY') ?? undefined);
}
