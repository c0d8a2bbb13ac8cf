import { extractErrorMessage, isOutage } from './failures';

const wholePage = /^\s*<(!doctype|html)/i;

/** Never the source of a gateway's error page. */
function findMessage(failure: unknown): string | null {
  const message = extractErrorMessage(failure);
  return message && !wholePage.test(message) ? message : null;
}

/** What a guest reads when a request has failed. Never empty. */
export const failureText = (failure: unknown): string => findMessage(failure) ?? 'Unknown error occurred';

/** For a caller with a general text of its own: null for an outage or a programming error, which say nothing to a guest. */
export const readableMessage = (failure: unknown): string | null =>
  isOutage(failure) || failure instanceof TypeError ? null : findMessage(failure);
