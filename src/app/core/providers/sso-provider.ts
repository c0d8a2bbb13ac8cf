import { InjectionToken } from '@angular/core';
import type {
  AppleSignInRequest,
  CognitoCredentials,
  Login,
  LoyaltySignUp,
  PasswordChange,
  PunchhCredentials,
  SessionmCredentials,
  SignUp,
  SignUpPendingResult,
  SocialAuthRequest,
} from '../models/account/account';
import type { ProfileForm } from '../models/account/profile-form';
import type { SsoProfile } from '../models/account/sso-profile';
import type { SsoAuthResponse } from '../models/account/token';
import type { AuthenticatedUser } from '../models/account/user';
import type { SsoProvider } from '../models/enums';

/** What a guest signs in with. Each provider accepts its own class. */
export type SsoCredentials =
  Login | PunchhCredentials | SessionmCredentials | CognitoCredentials | SocialAuthRequest;

/** The account to create. Each provider accepts its own class. */
export type SsoSignUp = SignUp | LoyaltySignUp;

/** A Facebook token in the loyalty service's form. */
export interface FacebookSignInRequest {
  user: { facebook_access_token: string | null };
}

/** The one service behind a guest's identity. An `unknown` result is the provider's answer, passed on unread. */
export interface ZenmurSSOProvider {
  getProvider(): SsoProvider;
  login(credentials: SsoCredentials, challengeResponse?: string | null): Promise<AuthenticatedUser>;
  /** Creates the account and signs the guest in, unless the account has to be confirmed first. */
  createUser(
    signUp: SsoSignUp,
    challengeResponse?: string | null,
  ): Promise<AuthenticatedUser | SignUpPendingResult>;
  /** With `skipSignIn`, a provider that can create an account without signing in gives its sign-up answer. */
  createUser(
    signUp: SsoSignUp,
    challengeResponse: string | null | undefined,
    skipSignIn: boolean,
  ): Promise<AuthenticatedUser | SignUpPendingResult | SsoAuthResponse>;
  updateUser(profile: ProfileForm, authentication?: AuthenticatedUser): Promise<SsoProfile>;
  refreshAuthentication(): Promise<AuthenticatedUser>;
  getUser(authentication?: AuthenticatedUser, refresh?: boolean): Promise<SsoProfile>;
  updatePassword(change: PasswordChange, authentication?: AuthenticatedUser): Promise<unknown>;
  forgotPassword(emailAddress: string): Promise<unknown>;
  getOrCreateFromSocial(
    request: SocialAuthRequest | AppleSignInRequest,
    contactNumber?: string | null,
  ): Promise<AuthenticatedUser>;
  connectWithFacebook(
    request: SocialAuthRequest | FacebookSignInRequest,
  ): Promise<AuthenticatedUser | SsoAuthResponse>;
  connectWithApple(request: AppleSignInRequest): Promise<AuthenticatedUser | SsoAuthResponse>;
  connectWithGoogle(request: SocialAuthRequest): Promise<AuthenticatedUser | SsoAuthResponse>;
  authWithAccessCode(code: string): Promise<AuthenticatedUser>;
  /** True for this provider's own profile model. */
  checkProfileInstance(value: unknown): boolean;
  logout(authentication: AuthenticatedUser): Promise<unknown>;
  /** Brings the ordering backend's account in line with the provider's profile. */
  syncProfileToOlo(request?: SocialAuthRequest): Promise<AuthenticatedUser>;
  deleteUser(): Promise<unknown>;
}

export const ZenmurSSOProvider = new InjectionToken<ZenmurSSOProvider>('ZenmurSSOProvider');
