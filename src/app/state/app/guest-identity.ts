import type { AuthenticatedUser } from '../../core/models/account/user';

/** Tells guests apart; undefined when nobody is signed in. */
export const guestIdentity = (user?: Partial<AuthenticatedUser> | null) =>
  user ? (user.userguid ?? user.emailaddress) : undefined;
