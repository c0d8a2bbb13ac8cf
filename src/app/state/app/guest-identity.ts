import type { AuthenticatedUser } from '../../core/models/account/user';

type Guest = Partial<AuthenticatedUser> | null | undefined;

/** Tells guests apart; undefined when nobody is signed in. */
export const guestIdentity = (user?: Guest) => (user ? (user.userguid ?? user.emailaddress) : undefined);

/** Whether `former` has signed out or given way to another guest. A new record of the same session is no such change. */
export function hasGuestLeft(former: Guest, present: Guest): boolean {
  if (!former || !present) return !!former;
  const isSameSession = !!former.authtoken && former.authtoken === present.authtoken;
  return !isSameSession && guestIdentity(former) !== guestIdentity(present);
}
