import { DateTime } from '../../core/time/date-time';
import { formatTime } from '../../core/time/format-time';

/** An expiry's day on the device's clock, such as "01/31/2026". A time that follows a blank is left out. */
export function formatExpiry(expiry?: string | null): string | undefined {
  const [date] = (expiry ?? '').split(' ');
  const day = DateTime.fromISO(date);
  return day.isValid ? formatTime(day.setZone(null), 'MM/DD/YYYY') : undefined;
}
