import type { HoursToday } from '../core/models/restaurant/hours';
import type { DateTime } from '../core/time/date-time';

/** The rest of a restaurant's day on a clock of twelve hours; `from` and `left` are shares of the full round. */
export interface HoursRing {
  from: number;
  left: number;
  look: 'open' | 'soon' | 'closed';
}

const hoursPerRound = 12;
/** The ring shows "soon" within this many hours of closing. */
const soonHours = 1.5;

export function hoursRing({ start, end, openNow }: HoursToday, now: DateTime): HoursRing {
  if (!openNow || !start || !end) return { from: 0, left: 0, look: 'closed' };
  if (end.diff(start, 'hour') >= 24) return { from: 0, left: 1, look: 'open' };
  const left = end.diff(now, 'hour');
  return {
    from: ((now.hour + now.minute / 60) % hoursPerRound) / hoursPerRound,
    left: Math.min(left / hoursPerRound, 1),
    look: left > soonHours ? 'open' : 'soon',
  };
}
