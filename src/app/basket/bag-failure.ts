import { extractErrorMessage } from '../core/http/failures';

/** The backend's words on a failed change of the bag. Refused lines fail as a list, with a message in each entry. */
export function extractBagMessage(failure: unknown): string | null {
  const messages = [failure].flat().flatMap((entry) => extractErrorMessage(entry) || []);
  return [...new Set(messages)].join(' ') || null;
}
