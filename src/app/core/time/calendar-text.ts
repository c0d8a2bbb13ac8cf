import type { DateTime } from './date-time';
import { formatTime } from './format-time';

/**
 * A time as people say it: "Today at 10:30 AM", "Friday at 10:30 AM", "Last Friday at 10:30 AM".
 * Days begin at midnight on the clock of `time`; beyond a week the text is the date in the `far` format.
 */
export function calendarText(time: DateTime, now: DateTime, far = 'MM/DD/YYYY'): string {
  const today = now.setZone(time.zone).startOf('day');
  const days = time.diff(today, 'day');
  if (days < -6 || days >= 7) return formatTime(time, far);
  return formatTime(time, `${dayPattern(days)} [at] h:mm A`);
}

function dayPattern(days: number): string {
  if (days < -1) return '[Last] dddd';
  if (days < 0) return '[Yesterday]';
  if (days < 1) return '[Today]';
  return days < 2 ? '[Tomorrow]' : 'dddd';
}
