import type { CalendarRange } from '../server/records.ts';

/** Opening hours from Sunday to Saturday, each "06:00-22:00", or "" for a closed day. */
export type Week = readonly string[];

const minute = 60_000;
const day = 24 * 60 * minute;

/** Wall-clock times are held as if they were UTC, so that no time zone of this machine comes in. */
const write = (time: number) =>
  new Date(time)
    .toISOString()
    .replace(/-|:\d\d\.\d+Z/g, '')
    .replace('T', ' ');
const read = (text: string) => Date.parse(text.replace(/^(\d{4})(\d\d)(\d\d).*/, '$1-$2-$3T00:00Z'));

/** The whole hours between UTC and a time zone's clock today. */
export function utcOffset(timeZone: string, now = new Date()): number {
  const name = new Intl.DateTimeFormat('en', { timeZone, timeZoneName: 'longOffset' }).format(now);
  return Number(/GMT([+-]\d\d)/.exec(name)?.[1] ?? 0);
}

/** "YYYYMMDD HH:mm" on a clock that many hours from UTC. */
export const clock = (utcoffset: number, now = Date.now()) => write(now + utcoffset * 60 * minute);

/** The date ("YYYYMMDD") some days after another. */
export const addDays = (date: string, days: number) => write(read(date) + days * day).slice(0, 8);

/** One range for each open day from `from` to `to` ("YYYYMMDD", both included), in order. */
export function ranges(week: Week, from: string, to: string): CalendarRange[] {
  const found: CalendarRange[] = [];
  for (let date = read(from); date <= read(to); date += day) {
    const weekday = new Date(date).getUTCDay();
    const [start, end] = week[weekday].split('-').map((time) => {
      const [hours, minutes] = time.split(':').map(Number);
      return date + (hours * 60 + minutes) * minute;
    });
    if (!end) continue;
    found.push({
      start: write(start),
      end: write(end > start ? end : end + day),
      weekday: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'][weekday],
    });
  }
  return found;
}
