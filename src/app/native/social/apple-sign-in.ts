/// <reference types="apple-signin-api" />
import { nativePlugin } from '../bridge/native-plugin';

/** What the phone answers. Apple gives name and e-mail address at a guest's first sign-in only; later they are empty. */
export interface NativeAppleAnswer {
  identityToken: string;
  authorizationCode: string;
  email?: string | null;
  fullName?: { givenName?: string | null; familyName?: string | null };
}

/** What Apple's page script answers. */
export type WebAppleAnswer = AppleSignInAPI.SignInResponseI;
export type AppleAnswer = WebAppleAnswer | NativeAppleAnswer;

export const AppleScope = { fullName: 'name', email: 'email' } as const;
type Scope = (typeof AppleScope)[keyof typeof AppleScope];

/** Shows the phone's own sign-in sheet. There is no web fallback: a browser uses Apple's page script. */
export async function signInWithApple(requestedScopes: Scope[]): Promise<NativeAppleAnswer> {
  const plugin = nativePlugin('SignInWithApple');
  if (!plugin) throw new Error('Sign in with Apple is not available on this device.');

  // The phone knows the app by itself: only browsers need the first two.
  const { response } = await plugin.authorize({
    clientId: '',
    redirectURI: '',
    scopes: requestedScopes.join(' '),
  });
  const { identityToken, authorizationCode, email, givenName, familyName } = response;
  return { identityToken, authorizationCode, email, fullName: { givenName, familyName } };
}
