import { hoursToday } from '../../core/models/restaurant/hours';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { DateTime } from '../../core/time/date-time';
import { atStore } from '../../core/time/store-time';
import { addressLine } from '../../open-order/address-line';
import { formatMiles } from '../distance';

/** How the guest gets the food, as a card shows it. */
export interface OfferedMode {
  id: string;
  icon: string;
  text: string;
}

/** What a restaurant answers at a glance: how far, open until when, how to get the food. */
export interface StoreFacts {
  name: string;
  address: string;
  /** Today's hours; empty when the restaurant came without calendars. */
  hours: string;
  /** `hours`, split around the time to stress: the opening until it has passed, then the closing. */
  hoursParts: [before: string, next: string, after: string];
  isOpen: boolean;
  /** Miles from where the guest searched, "0.4"; empty for a restaurant that no search has found. */
  distance: string;
  modes: OfferedMode[];
  canStart: boolean;
  /** What the button that starts an order says. */
  startText: string;
}

const modes: OfferedMode[] = [
  { id: 'pickup', icon: 'pickup-24', text: 'Common.Labels.Pickup' },
  { id: 'curbside', icon: 'drivethru-24', text: 'Common.Labels.Curbside' },
  { id: 'drivethru', icon: 'drive-thru-24', text: 'Common.Labels.drive_thru' },
  { id: 'delivery', icon: 'delivery-24', text: 'Common.Labels.Delivery' },
];

export function storeFacts(store: Restaurant, now: DateTime): StoreFacts {
  const today = hoursToday(store.getBusinessHours()?.ranges, atStore(now, store));
  const hours = store.calendars ? store.getLabel(today) : '';
  const offered = store.getSupportedHandoffModes(true);
  return {
    name: store.extref === 'demo1' ? 'Sandbox Demo Vendor' : (store.name ?? ''),
    address: addressLine(store),
    hours,
    hoursParts: cutHours(hours, !!today.start && now < today.start),
    isOpen: today.openNow,
    // A restaurant that no search has found comes with 0.
    distance: store.distance ? formatMiles(store.distance) : '',
    modes: modes.filter(({ id }) => offered.includes(id)),
    canStart: today.openNow && !!store.supportsonlineordering,
    startText: startText(today.openNow, store),
  };
}

function startText(isOpen: boolean, { supportsonlineordering }: Restaurant): string {
  if (!isOpen) return 'Location.closed';
  return supportsonlineordering ? 'Common.Labels.Start_Order' : 'Common.Labels.Unavailable';
}

function cutHours(hours: string, opensLater: boolean): StoreFacts['hoursParts'] {
  const [start, end] = hours.split(' to ');
  if (!end) return ['', hours, ''];
  return opensLater ? ['', start, ` to ${end}`] : [`${start} to `, end, ''];
}
