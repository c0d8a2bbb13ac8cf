// The platform's interface: nothing in this app uses what follows.

import type { CmsContent } from '../../../core/models/content';
import { DateTime } from '../../../core/time/date-time';
import { weekdayOf } from '../../../core/time/weekdays';

type Times = Partial<Pick<CmsContent, 'startsAt' | 'endsAt' | 'startTime' | 'endTime' | 'daysOfWeek'>>;

/**
 * Whether a notice is due: within its dates, on its weekdays and between its times of day, as far as it names any.
 * Times that run past midnight also belong to the day on which they began.
 */
export function isShownAt(
  { startsAt, endsAt, startTime, endTime, daysOfWeek }: Times,
  now: DateTime,
): boolean {
  const [from, until] = [readMoment(startsAt), readMoment(endsAt)];
  if ((from && now < from) || (until && now > until)) return false;

  const [start, end] = [timeOfDay(startTime, now), timeOfDay(endTime, now)];
  const pastMidnight = !!start && !!end && start >= end;
  const hasBegun = !start || now >= start;
  const isNotOver = !end || now <= end;
  if (pastMidnight ? !hasBegun && !isNotOver : !hasBegun || !isNotOver) return false;

  const days = String(daysOfWeek ?? '').toLowerCase();
  const names = (day: DateTime) => days.includes(weekdayOf(day).toLowerCase());
  return !days || names(now) || (pastMidnight && names(now.minus({ days: 1 })));
}

function readMoment(text?: string | null): DateTime | undefined {
  const moment = DateTime.fromISO(text ?? '');
  return moment.isValid ? moment : undefined;
}

/** Today at a time such as "6:30 PM". */
function timeOfDay(text: string | null | undefined, now: DateTime): DateTime | undefined {
  const [, hour, minute, half] = /^(1[0-2]|0?[1-9]):([0-5]\d) ([ap])m$/i.exec(text ?? '') ?? [];
  if (!half) return undefined;
  const noon = half.toLowerCase() === 'p' ? 12 : 0;
  return now.startOf('day').set({ hour: (Number(hour) % 12) + noon, minute: Number(minute) });
}
