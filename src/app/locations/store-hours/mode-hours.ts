import type { DayHours } from '../../core/models/restaurant/hours';
import type { Restaurant } from '../../core/models/restaurant/restaurant';

export type HoursTab = 'pickupHours' | 'curbsideHours' | 'driveThruHours' | 'deliveryHours';

/**
 * The week's hours, Sunday first, of each handoff mode that the restaurant offers. Curbside and drive-thru fall
 * back to the business hours when they have no calendar of their own.
 */
export function modeHours(store: Restaurant): Partial<Record<HoursTab, DayHours[] | null>> {
  const week = (type: string) => (store.getHours(type) ? store.generateLabels(type) : null);
  const hours = week('business');
  return {
    ...(store.canpickup && { pickupHours: hours }),
    ...(store.supportscurbside && { curbsideHours: week('curbsidepickup') ?? hours }),
    ...(store.supportsdrivethru && { driveThruHours: week('drivethru') ?? hours }),
    ...(store.canDeliver() && { deliveryHours: store.dispatchHoursLabel }),
  };
}
