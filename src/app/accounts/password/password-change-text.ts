import { provesNothing } from '../../core/http/failures';

interface Refusal {
  error?: Refusal;
  errors?: { current_password?: unknown; password?: unknown; user?: { password?: string | string[] } };
}

/** Why a change of password failed, in the guest's words. `failure` is the HTTP failure or its body. */
export function passwordChangeText(failure: unknown, translate: (key: string) => string): string {
  const refusal = (failure ?? {}) as Refusal;
  const body = refusal.error || refusal;
  if (provesNothing(failure) || provesNothing(body)) return translate('Error.password.unconfirmed');
  const { errors } = body;
  if (errors?.current_password) return translate('Error.password.current_password_invalid');
  if (errors?.user?.password?.includes?.('cannot be same'))
    return translate('Error.password.cannot_use_same_password');
  const reasons = Array.isArray(errors?.password) ? errors.password.join('. ') : '';
  return reasons || translate('Error.password.reset');
}
