import { environment } from '../../settings/environment';

/** The signed-in guest's record, or only the token. */
export type Guest = string | { authtoken?: string | null };

export const tokenOf = (guest: Guest) => (typeof guest === 'string' ? guest : guest.authtoken) as string;

/** The token for a query. The newer backend forms do without it there. */
export const queryToken = (guest: Guest | null | undefined) =>
  guest && !environment.supportsAPIv5 ? tokenOf(guest) : undefined;
