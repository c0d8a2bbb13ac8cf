import type { Basket } from '../core/models/basket/basket';

/** The range of minutes that bag and checkout name for an ASAP order. */
export function asapMinutes({ leadtimeestimateminutes }: Basket): { from: number; to: number } {
  const from = Number(leadtimeestimateminutes ?? 0);
  return { from, to: from + 5 };
}
