import { extractErrorMessage } from './failures';

/** What a guest reads when a request has failed. Never empty. */
export const failureText = (failure: unknown): string =>
  extractErrorMessage(failure) ?? 'Sorry, something went wrong. Please try again.';
