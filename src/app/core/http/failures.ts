import { HttpErrorResponse } from '@angular/common/http';
import { isExplanation } from './explain-failure';

/** Nobody knows the place that was asked for. */
export class NoSuchPlace extends Error {
  constructor() {
    super('Not found');
  }
}

/**
 * The text of a failure, of any shape, that was written for guests; null when it has none, as an outage and a programming
 * error never have.
 *
 * What the HTTP library says about itself is left out: it names the address, and with it the guest's token.
 */
export function extractErrorMessage(failure: any): string | null {
  if (isOutage(failure) || failure instanceof TypeError) return null;
  const isHttp = failure?.name === 'HttpErrorResponse';
  const text =
    typeof failure === 'string'
      ? failure
      : (messageIn(failure?.error) ?? (isHttp ? null : messageIn(failure)));
  return text === null || isPage(text) || isExplanation(text) ? null : text;
}

/** The failure of a request that got no answer. */
export const createUnanswered = (url?: string): HttpErrorResponse =>
  new HttpErrorResponse({ status: 0, url, error: new ProgressEvent('timeout') });

/** What a gateway sends in place of the backend's answer. */
export const isPage = (body: unknown): boolean =>
  typeof body === 'string' && /^\s*<(!doctype|html)/i.test(body);

/** Gives the record back. Without the key that all of its kind have, nobody has answered. */
export function requireRecord<T extends object>(record: T | null | undefined, key = 'id'): T {
  if (!(record as Record<string, unknown> | null | undefined)?.[key]) throw createUnanswered();
  return record!;
}

/** Whether a request got no answer at all. Recorded, such a failure is only the event that ended the request. */
export const isUnanswered = (failure: any): boolean =>
  failure?.status === 0 || failure instanceof ProgressEvent;

/** Whether the connection or the server failed, so that nothing is known about the request itself. */
export const isOutage = (failure: any): boolean => isUnanswered(failure) || failure?.status >= 500;

/**
 * Whether a failure says nothing about what was asked for: the connection or the server failed, or the server had no time.
 */
export const provesNothing = (failure: any): boolean =>
  isOutage(failure) || failure?.status === 408 || failure?.status === 429;

/** Whether the backend refused a request and would do so again: a 4xx other than "timeout" and "too many requests". */
export function isRefusedForGood(failure: unknown): boolean {
  const { status = 0 } = (failure ?? {}) as { status?: number };
  return status >= 400 && !provesNothing(failure);
}

/** The message of an answer: the ordering backend sends records, the loyalty programme texts and lists of texts. */
function messageIn(answer: any): string | null {
  // An answer that could not be read arrives with the parser's complaint.
  if (!answer || typeof answer !== 'object' || answer instanceof SyntaxError) return null;
  const { error, errors, message } = answer;
  const listed = errors && typeof errors === 'object' ? Object.values(errors).flat() : [];
  const texts = error instanceof SyntaxError ? [] : [error?.message, message, error, ...listed];
  return texts.find((text) => text && typeof text === 'string') ?? null;
}
