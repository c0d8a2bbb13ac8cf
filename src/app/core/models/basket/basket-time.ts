import type { Environment } from '../../settings/environment';
import { DateTime } from '../../time/date-time';
import { atOffset, readStoreTime, type UtcOffset } from '../../time/store-time';
import { RawRecord, startupUtcOffset } from '../base-model';

interface Store {
  utcoffset?: UtcOffset;
}

/** The restaurant's hours from UTC; the device's when the restaurant gives none. */
const offsetOf = (store?: Store | null): number => Number(store?.utcoffset) || startupUtcOffset / 60;

/** Times that went through a model before: the backend itself never sends this form. */
const isBuilt = (time: unknown): time is DateTime | string =>
  time instanceof DateTime || (typeof time === 'string' && time.includes('T'));

/**
 * A time of the basket on the restaurant's clock. A date-time keeps its wall clock, also at another restaurant;
 * without a restaurant, one that was built or kept before stays on the clock that it has.
 */
export function basketTime(time: DateTime | string, store?: Store | null): DateTime | undefined {
  const keepsClock = isBuilt(time) && !Number(store?.utcoffset);
  if (!keepsClock) return readStoreTime(time, offsetOf(store)) ?? undefined;
  const kept = typeof time === 'string' ? DateTime.fromISO(time) : time;
  return kept.isValid ? kept : undefined;
}

/** The present on the restaurant's clock; the device's when the restaurant gives no offset. */
export function currentTimeAt(store: Store | null | undefined, now: DateTime): DateTime {
  return atOffset(now, Number(store?.utcoffset) || now.offset / 60).startOf('second');
}

/**
 * When the order can be ready at the earliest, with the lead time that goes with it.
 * An empty basket gets some minutes on top, because its order is still to be made.
 */
export function earliestReady(basket: RawRecord, rules: Environment): RawRecord {
  const { restaurant, earliestreadytime, products, deliverymode } = basket;
  // These minutes are in it already.
  if (isBuilt(earliestreadytime)) return { earliestreadytime: basketTime(earliestreadytime, restaurant) };

  const startsAtReadyTime = basket.timemode === 'asap' && basket.readytime;
  const start = startsAtReadyTime ? basket.readytime : earliestreadytime;
  if (!start) return {};
  const lead = Number(basket.leadtimeestimateminutes ?? NaN);
  const forEmpty = products?.length ? 0 : lead < 15 ? 16 : 1;
  const isRaised =
    rules.offsetOrderTime &&
    lead < rules.orderTimeOffsetMinutes &&
    (deliverymode === 'pickup' || deliverymode === 'curbside');
  const raise = isRaised ? rules.orderTimeOffsetMinutes - lead : 0;
  return {
    earliestreadytime: basketTime(start, restaurant)?.plus({ minutes: forEmpty + raise }),
    ...(isRaised && { leadtimeestimateminutes: lead + raise }),
  };
}
