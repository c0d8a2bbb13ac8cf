import type { HoursToday } from '../../core/models/restaurant/hours';
import type { DateTime } from '../../core/time/date-time';

/** The rest of a restaurant's day on a clock of twelve hours; `from` and `left` are shares of the full round. */
export interface HoursRing {
  from: number;
  left: number;
  look: 'open' | 'soon' | 'closed';
}

const round = 12;
/** Hours before closing from which on a guest had better hurry. */
const soon = 1.5;

export function hoursRing({ start, end, openNow }: HoursToday, now: DateTime): HoursRing {
  if (!openNow || !start || !end) return { from: 0, left: 0, look: 'closed' };
  if (end.diff(start, 'hour') >= 24) return { from: 0, left: 1, look: 'open' };
  const left = end.diff(now, 'hour');
  return {
    from: ((now.hour + now.minute / 60) % round) / round,
    left: Math.min(left / round, 1),
    look: left > soon ? 'open' : 'soon',
  };
}
