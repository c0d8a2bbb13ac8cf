import { extractErrorMessage, isOutage } from './failures';

const wholePage = /^\s*<(!doctype|html)/i;

/** What a guest reads when a request has failed. Never empty, and never the source of a gateway's error page. */
export function failureText(failure: unknown): string {
  const message = extractErrorMessage(failure);
  return message && !wholePage.test(message) ? message : 'Unknown error occurred';
}

/** For a caller with a general text of its own: null for an outage or a programming error, which say nothing to a guest. */
export function readableMessage(failure: unknown): string | null {
  return isOutage(failure) || failure instanceof TypeError ? null : extractErrorMessage(failure) || null;
}
