import { extractErrorMessage } from '../../core/http/failures';
import { loggable } from '../../core/http/without-tokens';

/** An HTTP failure holds the response body in `error`, and the body holds the backend's error record in `error`. */
interface BackendFailure {
  status?: number;
  num?: number | string;
  message?: string;
  error?: BackendFailure;
}

/** Lets the fields of a caught value be read. Anything can be thrown, so every field may be missing. */
export const asBackendFailure = (failure: unknown): BackendFailure => failure ?? {};

/** The response body of a failed request; any other failure as it is. */
export const bodyOf = (failure: unknown): unknown => asBackendFailure(failure).error || failure;

/** The backend's error number for a basket that has been ordered or has expired. */
const basketUnavailable = 209;

export const reportsClosedBasket = (failure: unknown): boolean =>
  asBackendFailure(failure).error?.error?.num === basketUnavailable;

/** Writes a failure to the console, with guests' tokens masked. */
export function logFailure(label: string, failure: unknown): void {
  console.error(label, extractErrorMessage(failure) ?? loggable(failure));
}
