import type { Restaurant } from '../../models/restaurant/restaurant';
import type { Clients } from './converter';

/** The restaurant of a basket or an order; undefined when the backend doesn't know it. */
export async function restaurantOf(
  { vendorid }: { vendorid?: string | number | null },
  { locations }: Clients,
  anew = false,
): Promise<Restaurant | undefined> {
  if (vendorid == null) return undefined;
  const found = await locations.location(vendorid, false, anew);
  return Array.isArray(found) ? undefined : found;
}
