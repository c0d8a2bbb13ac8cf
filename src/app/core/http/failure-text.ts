import { extractErrorMessage } from './failures';

const wholePage = /^\s*<(!doctype|html)/i;

/** What a guest reads when a request has failed. Never empty, and never the source of a gateway's error page. */
export function failureText(failure: unknown): string {
  const message = extractErrorMessage(failure);
  return message && !wholePage.test(message) ? message : 'Unknown error occurred';
}
