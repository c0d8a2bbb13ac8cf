import { DateTime } from './store-time';

/** Reads a date that follows the format to the letter ("MM/DD/YYYY" wants "01/05/2024"); null for any other text. */
export function readDate(text: string | null | undefined, format: string): DateTime<true> | null {
  const date = DateTime.fromFormat(text ?? '', format.replaceAll('Y', 'y').replaceAll('D', 'd'), {
    locale: 'en-US',
  });
  return date.isValid ? date : null;
}
