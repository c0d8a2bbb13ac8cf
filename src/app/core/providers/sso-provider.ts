import { InjectionToken } from '@angular/core';
import type { AppleSignInRequest, PasswordChange, SocialAuthRequest } from '../models/account/account';
import type { ProfileForm } from '../models/account/profile-form';
import type { SsoProvider } from '../models/enums';
import type { AuthenticatedUser } from '../models/account/user';

/** The one service behind a guest's identity. Credentials and profiles (`any` here) have the provider's own form. */
export interface ZenmurSSOProvider {
  getProvider(): SsoProvider;
  login(credentials: any, challengeResponse?: string | null): Promise<AuthenticatedUser>;
  /** The new guest, signed in; or the provider's own answer when signing in is skipped or has to wait. */
  createUser(signUp: any, challengeResponse?: string | null, skipSignIn?: boolean): Promise<any>;
  updateUser(profile: ProfileForm, authentication?: AuthenticatedUser): Promise<any>;
  refreshAuthentication(): Promise<AuthenticatedUser>;
  getUser(authentication?: AuthenticatedUser, refresh?: boolean): Promise<any>;
  updatePassword(change: PasswordChange, authentication?: AuthenticatedUser): Promise<any>;
  forgotPassword(emailAddress: string): Promise<any>;
  getOrCreateFromSocial(
    request: SocialAuthRequest | AppleSignInRequest,
    contactNumber?: string,
  ): Promise<AuthenticatedUser>;
  connectWithFacebook(request?: any): Promise<any>;
  connectWithApple(request?: any): Promise<any>;
  connectWithGoogle(request?: any): Promise<any>;
  authWithAccessCode(code?: string, ...more: any[]): Promise<any>;
  /** True for this provider's own profile record. */
  checkProfileInstance(value: unknown): boolean;
  logout(authentication: AuthenticatedUser): Promise<any>;
  /** Brings the ordering backend's account in line with the provider's profile. */
  syncProfileToOlo(request?: SocialAuthRequest): Promise<AuthenticatedUser>;
  deleteUser(): Promise<any>;
}

export const ZenmurSSOProvider = new InjectionToken<ZenmurSSOProvider>('ZenmurSSOProvider');
