import type { PunchhUser } from '../loyalty/loyalty';
import type { IdpProfile } from './profile-form';
import type { AuthenticatedUser } from './user';

/** The guest's loyalty account as a sign-in result carries it: wrapped in `user` with a token, or the bare profile. */
export type LoyaltyAccount = Partial<PunchhUser> & { user?: PunchhUser; access_token?: string | null };

/** The guest's profile in a sign-in provider's own model. */
export type SsoProfile = (AuthenticatedUser | PunchhUser | IdpProfile) & {
  phone?: string | null;
  /** Sent by providers that are linked to a separate loyalty service. */
  loyalty?: LoyaltyAccount;
  loyaltyProfile?: PunchhUser | null;
  /** Sent by providers that wrap the identity profile in an account. */
  idpProfile?: SsoProfile;
  /** The guest's ids at an identity provider that is separate from the loyalty service. */
  primary_idp_id?: string;
  sub?: string;
  uuid?: string;
};
