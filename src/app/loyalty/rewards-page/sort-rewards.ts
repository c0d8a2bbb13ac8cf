/** The earliest `expiration_date` first. Rewards without one count as expiring now, and so keep their order. */
export function sortRewards<T extends object>(
  rewards: (T & { expiration_date?: string })[],
  now: number,
): T[] {
  const expiryOf = ({ expiration_date = '' }) => Date.parse(expiration_date) || now;
  return rewards.toSorted((a, b) => expiryOf(a) - expiryOf(b));
}
