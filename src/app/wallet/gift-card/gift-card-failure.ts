/*
 * Turns a failed gift card request into something to show, going by the first error text in its
 * body.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { isUnanswered } from '../../core/http/failures';
import { environment } from '../../core/settings/environment';
import { firstError } from '../payment-rules';

/** Why a gift card couldn't be used: the backend's own `text`, or the `key` of ours. */
export type GiftCardFailure = { key: string } | { text: string };

export function describeGiftCardFailure(failure: unknown): GiftCardFailure {
  // A failure without an answer has no body of the backend to read, and null leads it to the
  // advice to try later.
  const body = failure instanceof HttpErrorResponse && !isUnanswered(failure) ? failure.error : null;
  // Errors nested under `error` are preferred to those at the top of the body.
  const text = firstError(body?.error) ?? firstError(body);
  if (!text) return { key: 'Payment_Management.errors.try_later' };
  if (text.includes('Card no or epin is not valid.'))
    return { key: 'Payment_Management.errors.wrong_number_or_pin' };
  if (!text.includes('Gift Card not found.')) return { text };
  return environment.isMobileApp
    ? { key: 'Payment_Management.errors.restart_app' }
    : { key: 'Payment_Management.errors.refresh_browser' };
}
