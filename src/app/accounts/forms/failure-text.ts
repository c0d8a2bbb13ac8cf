import { extractErrorMessage } from '../../core/http/failures';

/** What a guest reads when a request has failed. Never empty. */
export const failureText = (failure: unknown): string =>
  extractErrorMessage(failure) || 'Unknown error occurred';
