import { failureText } from '../../core/http/failure-text';
import { isOutage } from '../../core/http/failures';

/** The body of a refused sign-in. */
interface Refusal {
  error?: string | { error?: unknown };
  errors?: { base?: unknown };
  awaitingMigration?: boolean;
}

/** Whether the account has yet to be moved from the brand's former app. */
export const awaitsMigration = (body: unknown): boolean => !!(body as Refusal | null)?.awaitingMigration;

/**
 * What a guest reads after a failed sign-in. `body` is the body of the failed answer, `unheardText` is for a request that
 * the browser reports as failed.
 */
export function signInFailureText(body: unknown, unheardText: string): string {
  // The edge network refuses too many attempts, mostly without the headers that would let a browser read it.
  if (body instanceof ProgressEvent && body.type === 'error') return unheardText;
  if (isOutage(body)) return failureText(body);
  const text = typeof body === 'string' ? body : refusalText((body ?? {}) as Refusal);
  if (text?.includes('1015') && text.includes('Cloudflare')) return unheardText;
  return failureText(text || body);
}

function refusalText({ error, errors }: Refusal): string | null {
  if (error) {
    const text = typeof error === 'string' ? error : error.error;
    return typeof text === 'string' ? text : null;
  }
  const [reason] = Array.isArray(errors?.base) ? errors.base : [];
  return typeof reason === 'string' ? reason.replace(/\d/g, '') : null;
}
