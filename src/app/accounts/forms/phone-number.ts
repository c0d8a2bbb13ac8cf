import { exactLength } from './account-validators';

/** Ten digits as `PhoneFormatter` writes them. */
export const phoneValidators = exactLength('(234) 567 8901'.length);

/** The digits of a typed phone number; null when it has none. */
export const phoneDigits = (typed: string | null | undefined) => typed?.replace(/\D/g, '') || null;
