/**
 * The earliest `expiration_date` first. The present loyalty service calls it `expiring_at`, so its rewards keep the order
 * in which they came, as all rewards without a date do: they count as expiring now.
 */
export function sortRewards<T extends object>(
  rewards: (T & { expiration_date?: string })[],
  now: number,
): T[] {
  const expiryOf = ({ expiration_date = '' }) => Date.parse(expiration_date) || now;
  return rewards.toSorted((a, b) => expiryOf(a) - expiryOf(b));
}
