import type { DateTime } from '../../core/time/date-time';
import { formatTime } from '../../core/time/format-time';

export interface MonthGroup<T> {
  /** "March 2024"; empty for records without a date. */
  name: string;
  items: T[];
}

/** Groups neighbouring records of one month. Nothing is sorted: a month that comes back opens a second group. */
export function groupByMonth<T extends { date?: DateTime }>(records: T[]): MonthGroup<T>[] {
  const groups: MonthGroup<T>[] = [];
  for (const record of records) {
    const name = record.date ? formatTime(record.date, 'MMMM YYYY') : '';
    const open = groups.at(-1);
    if (open?.name === name) open.items.push(record);
    else groups.push({ name, items: [record] });
  }
  return groups;
}

/** The groups, cut off after `count` records. A group with no record left is dropped. */
export function takeFirstRecords<T>(groups: MonthGroup<T>[], count: number): MonthGroup<T>[] {
  let room = count;
  return groups.flatMap(({ name, items }) => {
    const taken = items.slice(0, room);
    room -= taken.length;
    return taken.length ? [{ name, items: taken }] : [];
  });
}
