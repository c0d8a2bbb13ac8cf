import type { DateTime } from '../../time/date-time';
import { weekdayOf, weekdays } from '../../time/weekdays';
import { BaseModel, RawRecord } from '../base-model';
import { sameId } from '../ids';
import type { Menu } from './menu';
import type { Restaurant } from '../restaurant/restaurant';

const dayGroups: Record<string, string[]> = {
  everyday: [...weekdays.slice(1), weekdays[0]],
  weekdays: weekdays.slice(1, 6),
  weekends: [weekdays[6], weekdays[0]],
};

/** Weekdays, with those that "everyday", "weekdays" and "weekends" stand for. */
export const daysNamed = (days: string[]): string[] =>
  days.flatMap((day) => dayGroups[day.toLowerCase()] ?? day);

/** When, and in which restaurants, a product or category may be ordered. */
export class AvailabilityWindow extends BaseModel {
  /** English weekday names, "everyday", "weekdays" and "weekends". */
  day: string[] = [];
  /** "HH:mm" on the restaurant's clock, like `endTime`. */
  startTime: string | null = null;
  endTime: string | null = null;
  /** References of the restaurants it holds for; an empty list means all. */
  storeIds: (string | number)[] = [];
  declare menu?: Menu;
  declare restaurant?: Restaurant;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const { day, startTime, endTime, storeIds } = raw;
    const hours = (raw.menu?.restaurant ?? raw.restaurant)?.getBusinessHours?.();
    this.initialize({
      ...raw,
      // Owners write these rules by hand: some leave a text empty, or write 11 for "11:00".
      day: day == null || day === '' ? ['everyday'] : splitList(day).map(dayName),
      startTime: !startTime || /^open$/i.test(startTime) ? (hours?.start ?? '00:00') : String(startTime),
      endTime: !endTime || /close|^24:00$/i.test(endTime) ? (hours?.end ?? '23:59') : String(endTime),
      storeIds: splitList(storeIds || []),
    });
  }

  /** Whether the window is meant for the restaurant with that reference. */
  isFor(extref?: string | number | null): boolean {
    return !this.storeIds?.length || this.storeIds.some((id) => sameId(id, extref));
  }

  /** Whether the window holds at that time on the restaurant's clock, its first and last minute included. */
  includes(time: DateTime, extref?: string | number | null): boolean {
    const minute = time.hour * 60 + time.minute;
    return (
      daysNamed(this.day).includes(weekdayOf(time)) &&
      minuteOfDay(this.startTime) <= minute &&
      minute <= minuteOfDay(this.endTime) &&
      this.isFor(extref)
    );
  }
}

const splitList = (value: any): any[] => (Array.isArray(value) ? value : String(value).split(','));

/** The full name for "Mon", "monday" or 1; groups of days are kept as written. */
function dayName(day: string | number): string {
  const text = String(day).toLowerCase();
  if (/weekend|weekday|everyday/.test(text)) return String(day);
  const isDay = (name: string, index: number) =>
    text === String(index) || (text.length > 1 && name.toLowerCase().startsWith(text));
  return weekdays.find(isDay) ?? 'no day';
}

function minuteOfDay(time: string | null): number {
  const [hour, minute] = (time ?? '').split(':');
  return Number(hour) * 60 + Number(minute || 0);
}
