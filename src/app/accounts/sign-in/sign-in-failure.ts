import { failureText } from '../../core/http/failure-text';
import { extractErrorMessage, isUnanswered } from '../../core/http/failures';

/** The body of a refused sign-in. */
interface Refusal {
  error?: string | { error?: unknown };
  errors?: { base?: unknown };
  awaitingMigration?: boolean;
}

/** Whether the account has yet to be moved from the brand's former app. */
export const awaitsMigration = (body: unknown): boolean => !!(body as Refusal | null)?.awaitingMigration;

/** What a guest reads after a failed sign-in; `body` is the body of the failed answer. */
export function signInFailureText(body: unknown, rateLimitText: string): string {
  // The edge network's refusal lacks the headers that would let a browser read it, so it looks like no answer.
  if (isUnanswered(body)) return rateLimitText;
  const text = refusalText((body ?? {}) as Refusal) || extractErrorMessage(body);
  return text?.includes('1015') && text.includes('Cloudflare') ? rateLimitText : failureText(text);
}

function refusalText({ error, errors }: Refusal): string | null {
  if (error) {
    const text = typeof error === 'string' ? error : error.error;
    return typeof text === 'string' ? text : null;
  }
  const [reason] = Array.isArray(errors?.base) ? errors.base : [];
  return typeof reason === 'string' ? reason.replace(/\d/g, '') : null;
}
