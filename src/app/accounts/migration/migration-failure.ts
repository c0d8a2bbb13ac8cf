import { failureText } from '../../core/http/failure-text';

/** The HTTP failure holds the body in `error`, and the body holds the messages, by field, in `error.errors`. */
interface MigrationFailure {
  error?: { error?: { errors?: string | Record<string, string | string[]> } };
}

/** Why an account could not be moved, each message on a line of its own. */
export function migrationFailureText(failure: unknown): string {
  const errors = (failure as MigrationFailure | null)?.error?.error?.errors ?? '';
  const text = typeof errors === 'string' ? errors : Object.values(errors).flat().join('\n');
  return text || failureText(failure);
}
