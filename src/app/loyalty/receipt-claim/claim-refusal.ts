import { extractErrorMessage } from '../../core/http/failures';

/** The loyalty service's reasons: under `base` those about the receipt as a whole, else by the field at fault. */
type Reasons = Record<string, string | string[]>;

/** Why a receipt was refused, in the service's own words; null when the failure gives no reason. */
export function describeClaimRefusal(failure: unknown): string | null {
  const reasons = (failure as { error?: { errors?: Reasons } } | null)?.error?.errors;
  if (!reasons || typeof reasons !== 'object') return extractErrorMessage(failure);
  const { base } = reasons;
  const text = Array.isArray(base) ? base.join('') : [Object.values(reasons)[0]].flat().join(' ');
  return text || null;
}
