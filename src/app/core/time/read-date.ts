import { formatTime } from './format-time';
import { DateTime } from './date-time';

/** Reads a date that follows the format to the letter ("MM/DD/YYYY" wants "01/05/2024"); null for any other text. */
export function readDate(text: string | null | undefined, format: string): DateTime | null {
  const part = (letters: string) => text?.slice(format.indexOf(letters)).slice(0, letters.length);
  const date = DateTime.fromISO(`${part('YYYY')}-${part('MM')}-${part('DD')}`);
  return date.isValid && formatTime(date, format) === text ? date : null;
}
