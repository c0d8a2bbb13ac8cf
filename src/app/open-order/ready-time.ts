/*
 * Turns a basket or a placed order into the label and the time that the guest reads. An ASAP order
 * becomes a range of minutes where the environment asks for it; otherwise a clock time is picked,
 * rounded up to a quarter of an hour and named by its day. Without a clock time to show, both
 * texts are empty.
 */
import { Basket } from '../core/models/basket/basket';
import type { Order } from '../core/models/order/order';
import { environment } from '../core/settings/environment';
import { formatTime } from '../core/time/format-time';
import { DateTime } from '../core/time/date-time';

/** What the ready time is of, and the time itself, as the guest reads them: "Pickup Time", "Today at 5:15PM". */
export type ReadyTime = [label: string, time: string];

/** `isApart` when label and time stand in places of their own, otherwise they make one sentence. */
export function readyTime(order: Basket | Order, isApart: boolean): ReadyTime {
  if (order.inASAPMode() && environment.showTimeReadyRange) {
    return [order.isPickup() || order.isDelivery() ? 'ASAP' : '', minutesText(order)];
  }
  const time = order.inASAPMode() || order.inLaterMode() ? wantedOrEarliest(order) : undefined;
  return time ? [clockLabel(order, isApart), clockText(time, order.getCurrentTime(), isApart)] : ['', ''];
}

export function getEarliestReadyMoment(order: Basket | Order): DateTime | undefined {
  const time = order instanceof Basket ? order.earliestreadytime : order.readytime;
  return time instanceof DateTime ? time : undefined;
}

/**
 * A time wanted by the guest wins over the basket's earliest one; a placed order has only its
 * ready time to offer.
 */
const wantedOrEarliest = (order: Basket | Order) =>
  (order instanceof Basket && order.timewanted) || getEarliestReadyMoment(order);

function minutesText(order: Basket | Order): string {
  const { orderWindow, emptyBasketLeadTime } = environment;
  if (order instanceof Basket) {
    // An empty basket has bounds of its own in place of the usual window. Either pair is added to
    // the lead time, which counts as 0 when missing.
    const { lower, upper } = order.isEmpty() ? emptyBasketLeadTime : orderWindow;
    const lead = order.leadtimeestimateminutes ?? 0;
    return `${lead + lower} - ${lead + upper} minutes`;
  }
  const { offsetOrderTime, orderTimeOffsetMinutes } = environment;
  const lower = minutesToReady(order) + orderWindow.lower;
  // Lifts both ends by the same amount, so that the range keeps its width: with an offset of 15, a
  // lower end of 3 is raised by 12 and one of 40 by 0.
  const raise = offsetOrderTime ? Math.max(0, orderTimeOffsetMinutes - lower) : 0;
  return `${lower + raise} - ${lower + orderWindow.upper - orderWindow.lower + raise} minutes`;
}

function minutesToReady({ timeplaced, readytime }: Order): number {
  if (!(timeplaced instanceof DateTime) || !(readytime instanceof DateTime)) return 0;
  return Math.trunc(readytime.diff(timeplaced, 'minute'));
}

function clockLabel(order: Basket | Order, isApart: boolean): string {
  if (order.isPickup() || order.isCurbside()) return isApart ? 'Pickup Time' : 'Scheduled for pickup';
  return order.isDelivery() ? 'Delivery Time' : '';
}

/** The next full quarter of an hour. */
export const toQuarterHour = (time: DateTime): DateTime => time.plus({ minutes: (60 - time.minute) % 15 });

function clockText(time: DateTime, now: DateTime, isApart: boolean): string {
  const ready = toQuarterHour(time);
  // Both days are taken in the zone of the ready time, after rounding. A difference of 0 or 1
  // finds a word in the array; any other, also a negative one, finds undefined and leads to the
  // full date.
  const days = ready.startOf('day').diff(now.setZone(ready.zone).startOf('day'), 'day');
  const day = isApart ? ['[Today]', '[Tomorrow]'][days] : ['[today]', '[tomorrow]'][days];
  return formatTime(ready, `${day ?? 'dddd, MMMM D'} [at] h:mmA`);
}
