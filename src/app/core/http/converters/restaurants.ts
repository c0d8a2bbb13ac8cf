/*
 * Turns backend answers about restaurants into Restaurant models, either straight from the body or
 * after further reads through the clients passed in. A missing body gives undefined, or null for a
 * city's summary, so callers must allow for both.
 */
import { Restaurant } from '../../models/restaurant/restaurant';
import { environment } from '../../settings/environment';
import type { Converter } from './converter';

const isNothing = (body: any) => !body || (Array.isArray(body) && !body.length);

/** One restaurant with its menu. */
export const restaurant: Converter = async (body, { ordering }) =>
  !body || Array.isArray(body) ? undefined : new Restaurant({ ...body, menu: await ordering.menu(body.id) });

export const restaurantByRef: Converter = (body) => {
  // The answer may be a list or the record itself. Of a list only the first entry counts, and an
  // empty list gives undefined.
  const found = body?.restaurants ? body.restaurants[0] : body;
  return isNothing(found) ? undefined : new Restaurant(found);
};

/** The restaurants that guests may see. */
export const restaurants: Converter = (body) => {
  if (isNothing(body)) return undefined;
  const hidden = environment.hiddenLocationExtRefs;
  // A body with neither list gives an empty array, not undefined. The reference is compared as
  // text, so a numeric 12 is hidden by the entry '12'.
  return (body.restaurants ?? body.favelocations ?? [])
    .filter((entry: any) => !entry.hideFromSearch && !hidden.includes(String(entry.extref)))
    .map((entry: any) => new Restaurant(entry));
};

/** The first record of a city's summary, with its restaurants read in full. */
export const locationExtra: Converter = async (body, { locations }) => {
  const summary = body?.data?.[0];
  if (!summary?.restaurants?.length) return null;
  // The reads run side by side, and a single one that fails rejects the whole result.
  const found = summary.restaurants.map(({ id }: { id: string | number }) => locations.location(id));
  return { ...summary, restaurants: await Promise.all(found) };
};
