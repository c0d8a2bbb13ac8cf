import type { Basket } from '../../../core/models/basket/basket';
import type { CalendarRange } from '../../../core/models/restaurant/calendar';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import type { Environment } from '../../../core/settings/environment';
import type { DateTime } from '../../../core/time/date-time';
import { formatTime } from '../../../core/time/format-time';

/** A day on which an order can be had. Its times are on the restaurant's clock. */
export interface OrderDay {
  /** The first of its slots. */
  day: DateTime;
  label: string;
  times: DateTime[];
}

export type SlotRules = Pick<
  Environment,
  'dosNotSupportOrdersAtOpeningOffset' | 'dosNotSupportOrders2CloseOffset' | 'deliveryMustBeAdvance'
>;

interface Opening {
  start: DateTime;
  end: DateTime;
}

const slotMinutes = 15;

/** The restaurant's hours for the basket's handoff mode; undefined when it has none. */
export function handoffHours(basket: Basket, store: Restaurant): CalendarRange[] | undefined {
  const own = (store.getHours(basket.getCalendarKey()) ?? store.getBusinessHours())?.ranges ?? undefined;
  if (basket.isPickup()) return own;
  return store.canDeliver() ? (store.getHours(store.getDeliveryMode())?.ranges ?? own) : undefined;
}

/** The days and quarter hours that the guest can choose from. `now` is on the restaurant's clock. */
export function orderDays(basket: Basket, store: Restaurant, rules: SlotRules, now: DateTime): OrderDay[] {
  const openings = (handoffHours(basket, store) ?? []).flatMap(({ start, end }) =>
    start && end ? [{ start, end }] : [],
  );
  const skipsToday = rules.deliveryMustBeAdvance && basket.isInHouseDelivery();
  const earliest = earliestSlot(basket, now);

  const days = new Map<number, OrderDay>();
  // Openings may touch or overlap.
  const listed = new Set<number>();
  for (const opening of openings) {
    if (skipsToday && now.isSameDay(opening.start)) continue;
    for (const slot of slotsOf(opening, store, rules)) {
      if (slot < earliest || listed.has(+slot)) continue;
      const midnight = +slot.startOf('day');
      const entry = days.get(midnight);
      if (!entry && !allowNewDayCreation(slot, opening, openings, store)) continue;
      listed.add(+slot);
      if (entry) entry.times.push(slot);
      else days.set(midnight, { day: slot, label: dayLabel(slot, now), times: [slot] });
    }
  }
  return [...days.values()].slice(0, (store.advanceorderdays ?? 0) + 1);
}

/** The day and slot to start from: the wanted time as far as it is on offer, else the first of all. */
export function preselect(days: OrderDay[], wanted?: DateTime): { day?: OrderDay; time?: DateTime } {
  const day = wanted && days.find((entry) => entry.day.isSameDay(wanted));
  if (!wanted || !day) return { day: days[0], time: days[0]?.times[0] };
  return { day, time: day.times.find((slot) => +slot === +wanted.startOf('minute')) };
}

/** "7:15 AM". */
export const slotLabel = (slot: DateTime): string => formatTime(slot, 'h:mm A');

/** "Today 07:15 am", "Tomorrow 07:15 am", and for later days the time alone. */
export function readyTimeLabel(slot: DateTime, now: DateTime): string {
  return [nearDayName(slot, now), formatTime(slot, 'hh:mm a')].filter(Boolean).join(' ');
}

/** "Today, March 5th" or "Friday, March 8th". */
function dayLabel(slot: DateTime, now: DateTime): string {
  return `${nearDayName(slot, now) ?? formatTime(slot, 'dddd')}, ${formatTime(slot, 'MMMM Do')}`;
}

/** On the slot's clock: the device's may lose or gain an hour in between. */
function nearDayName(slot: DateTime, now: DateTime): string | undefined {
  if (slot.isSameDay(now)) return 'Today';
  return slot.isSameDay(now.setZone(slot.zone).plus({ days: 1 })) ? 'Tomorrow' : undefined;
}

/** The basket's earliest ready time dates from its last read, and the guest may have lingered since. */
function earliestSlot(basket: Basket, now: DateTime): DateTime {
  const fromNow = now.startOf('minute').plus({ minutes: Number(basket.leadtimeestimateminutes) || 0 });
  const asRead = basket.getEarliestReadyTime();
  return asRead && asRead > fromNow ? asRead : fromNow;
}

/** Slots count from the whole hour of opening, so 7:00 gives 7:15 and 7:30 gives 7:30. */
function slotsOf({ start, end }: Opening, store: Restaurant, rules: SlotRules): DateTime[] {
  const afterOpening = store.acceptsordersbeforeopening ? 0 : rules.dosNotSupportOrdersAtOpeningOffset;
  const beforeClosing = store.acceptsordersuntilclosing ? 0 : rules.dosNotSupportOrders2CloseOffset;
  const first = start.startOf('hour').plus({ minutes: afterOpening });
  const last = end.minus({ minutes: beforeClosing });

  const slots: DateTime[] = [];
  for (let slot = first; slot <= last; slot = slot.plus({ minutes: slotMinutes })) {
    if (slot >= start) slots.push(slot);
  }
  return slots;
}

/** Closing time, at midnight as a rule, begins a day of its own only when the restaurant opens on that day. */
function allowNewDayCreation(
  slot: DateTime,
  { end }: Opening,
  openings: Opening[],
  store: Restaurant,
): boolean {
  if (+slot !== +end) return true;
  return openings.some(
    ({ start }) => start.isSameDay(slot) && (store.acceptsordersbeforeopening || +start !== +slot),
  );
}
