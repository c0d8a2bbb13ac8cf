import { environment } from '../../core/settings/environment';

interface CreationFailure {
  error?: { errors?: unknown };
  errors?: unknown;
  user?: unknown;
}

/** What the backend found wrong with a sign-up, by field; null when the failure names no field. */
export function fieldErrorsOf(failure: unknown): unknown {
  const { error, errors, user }: CreationFailure = failure ?? {};
  const inBody = /PUNCHH|ZENMUR/.test(environment.ssoProvider) ? error?.errors : undefined;
  return inBody ?? errors ?? user ?? null;
}

/** One text for all fields: a field's only message becomes a sentence, several are listed with commas. */
export function describeFieldErrors(errors: unknown): string {
  if (!errors) return '';
  if (typeof errors !== 'object') return `${errors}. `;
  if (Array.isArray(errors) && errors.length > 1) return `${errors.join(', ')} `;
  return Object.values(errors).map(describeFieldErrors).join('');
}
