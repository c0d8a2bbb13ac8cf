import { AvailabilityWindow, daysNamed } from '../../core/models/menu/availability-window';
import { weekRanges } from '../../core/models/restaurant/hours';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { weekdays } from '../../core/time/weekdays';
import { atStore } from '../../core/time/store-time';

type Maybe<T> = T | null | undefined;
const midnight = ['00:00', '24:00', '23:59'];

/**
 * The windows as groups of days with the same hours at that restaurant. "Open" and "Close" stand where its own hours
 * end the window; undefined when no window is meant for it.
 */
export function returnNewRanges(
  store: Maybe<Restaurant>,
  windows: Maybe<AvailabilityWindow[]>,
): AvailabilityWindow[] | undefined {
  const ours = windows?.filter((window) => window.isFor(store?.extref));
  if (!store || !ours?.length) return undefined;
  const groups = new Map<string, Set<string>>();
  for (const window of ours) {
    for (const day of daysNamed(window.day).filter((name) => isOpenOn(store, name))) {
      const hours = compareStoreHoursToRange(store, window, day).join();
      groups.set(hours, (groups.get(hours) ?? new Set()).add(day));
    }
  }
  return [...groups].map(([hours, days]) => {
    const [startTime, endTime] = hours.split(',');
    return Object.assign(new AvailabilityWindow(), {
      day: reverseShortHand(store, [...days]),
      startTime,
      endTime,
    });
  });
}

/** "Available Everyday Midnight to Noon", "Available Monday - Friday until 11:00am", "Available Tuesday & Thursday …". */
export function parseAvailablitityDays(
  store: Maybe<Restaurant>,
  window: AvailabilityWindow,
): string | undefined {
  const days = store && window.isFor(store.extref) ? compareStoreDays(store, window) : [];
  if (!days.length) return undefined;
  return `Available ${daysText(days)} ${hoursText(window)}`;
}

/** "07:30" as "7:30am"; "Open" and "Close" stay. */
export function parseAvailablitityTimes(time: string | null): string {
  if (!time || /^(open|close)$/i.test(time)) return time ?? '';
  if (midnight.includes(time)) return 'Midnight';
  if (time === '12:00') return 'Noon';
  const [hour, minute = '00'] = time.split(':');
  return `${Number(hour) % 12 || 12}:${minute}${Number(hour) < 12 ? 'am' : 'pm'}`;
}

const isOpenOn = (store: Restaurant, day: string) =>
  store.carryoutHoursLabel?.find((row) => row.day === day)?.hours.toLowerCase() !== 'closed';

/** The window's days as they are written, unless the restaurant is closed on one of those it names. */
function compareStoreDays(store: Restaurant, window: AvailabilityWindow): string[] {
  if (window.day[0]?.toLowerCase() === 'everyday') return window.day;
  const days = daysNamed(window.day);
  const open = weekdays.filter((day) => days.includes(day) && isOpenOn(store, day));
  return open.length === days.length ? window.day : open;
}

/** From when to when a window holds on that day. Where the restaurant closes within it, its start stays as it is. */
function compareStoreHoursToRange(
  store: Restaurant,
  window: AvailabilityWindow,
  day: string,
): [string, string] {
  const { range } = weekRanges(store.getBusinessHours()?.ranges).find((entry) => entry.day === day) ?? {};
  let [start, end] = [window.startTime ?? '', window.endTime ?? ''];
  if (range?.start && range.end) {
    const date = atStore(range.start, store);
    const [opens, until] = [start, end].map((time) => {
      const [hour, minute] = time.split(':').map(Number);
      return date.set({ hour, minute: minute || 0 });
    });
    const closes = opens > until ? until.plus({ days: 1 }) : until;
    // Hours that miss the restaurant's own altogether are told as they are.
    if (range.start < closes && range.end > opens) {
      if (range.end <= closes) end = 'Close';
      else if (range.start >= opens) start = 'Open';
    }
  }
  return [start === '00:00' || start === '24:00' ? 'Open' : start, midnight.includes(end) ? 'Close' : end];
}

/** One word for all days on which the restaurant opens, for the weekend, and for the days between. */
function reverseShortHand(store: Restaurant, days: string[]): string[] {
  if (days.length === weekdays.filter((day) => isOpenOn(store, day)).length) return ['Everyday'];
  const weekend = days.filter((day) => day === 'Saturday' || day === 'Sunday').length;
  if (days.length === 2 && weekend === 2) return ['Weekends'];
  return days.length === 5 && weekend === 0 ? ['Weekdays'] : days;
}

/** Nothing is said of the restaurant's own hours, which "Open" and "Close" stand for. */
function hoursText({ startTime, endTime }: AvailabilityWindow): string {
  const [from, to] = [startTime, endTime].map(parseAvailablitityTimes);
  if (from === 'Open') return to === 'Close' ? 'all day' : `until ${to}`;
  return to === 'Close' ? `from ${from}` : `${from} to ${to}`;
}

function daysText(days: string[]): string {
  const [first, last] = [days[0], days[days.length - 1]];
  if (days.length === 1) return first[0].toUpperCase() + first.slice(1);
  const isRunFromMonday = days.every((day, index) => weekdays.indexOf(day) === index + 1);
  return isRunFromMonday ? `${first} - ${last}` : `${days.slice(0, -1).join(', ')} & ${last}`;
}

// The platform's interface: nothing in this app uses what follows.

/** Whether any of the windows is meant for that restaurant. */
export const doRangesApply = (store: Maybe<Restaurant>, windows: Maybe<AvailabilityWindow[]>): boolean =>
  Boolean(windows?.some((window) => window.isFor(store?.extref)));
