import { SocialAuthRequest } from '../../core/models/account/account';
import type { LegacyFacebookAnswer } from '../../native/social/facebook-login';

export const FACEBOOK = 'FACEBOOK';

/** A guest as a social network vouches for them. */
export interface SocialUser {
  provider: string;
  id?: string;
  authToken: string;
  idToken?: string;
  authorizationCode?: string;
  email?: string;
  name?: string;
  firstName: string | null;
  lastName: string | null;
  photoUrl: string | null;
  /** The network's own profile record. */
  response: unknown;
}

/** A social network at which a guest can sign in from a browser. */
export interface SocialNetwork {
  signIn(): Promise<SocialUser>;
}

export type FacebookAnswer = SocialUser | LegacyFacebookAnswer;

/** A Facebook user of whom only the token, the full name and the e-mail address are known. */
export function facebookUser(
  { token, userId }: { token: string; userId?: string },
  { name, email }: { name?: string; email?: string },
): SocialUser {
  const words = name ? name.split(/\s+/) : [];
  return {
    provider: FACEBOOK,
    id: userId,
    authToken: token,
    idToken: userId,
    authorizationCode: '',
    email,
    name,
    firstName: words.at(0) ?? null,
    lastName: words.at(-1) ?? null,
    photoUrl: null,
    response: null,
  };
}

/** Brings the legacy plugin's answer into the form of the others. */
export function toSocialUser(answer: FacebookAnswer): SocialUser {
  if (!('authResponse' in answer)) return answer;
  const { accessToken: token, userID: userId } = answer.authResponse;
  const user = facebookUser({ token, userId }, answer);
  return {
    ...user,
    firstName: user.firstName ?? '',
    lastName: user.lastName ?? '',
    response: answer.response ?? null,
  };
}

/** The request that signs this user in, and creates their account if they have none. */
export function socialAuthRequest(user: SocialUser, contactnumber: string | null = null): SocialAuthRequest {
  const { provider, authToken: providertoken, id: provideruserid } = user;
  return new SocialAuthRequest({ provider, providertoken, provideruserid, contactnumber });
}
