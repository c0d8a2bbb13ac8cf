/*
 * Chooses the route to Facebook by platform. In a browser the request passes through the shared
 * sign-in to the web provider, while the phone app tries a legacy plugin first and the current one
 * after it. The result is either a finished user or the legacy plugin's raw answer, which
 * `toSocialUser` tells apart by `authResponse`.
 */
import { Injectable, inject } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { nativePlugin } from '../../native/bridge/native-plugin';
import { facebookLogin, legacyFacebookLogin } from '../../native/social/facebook-login';
import { FacebookLoginProvider, defaultPermissions, requireToken } from './facebook-login-provider';
import { SharedSignInService } from './shared-sign-in.service';
import { FACEBOOK, type FacebookAnswer, type SocialUser, facebookUser } from './social-user';

/** Gets a guest's identity from Facebook. Every login rejects when the guest cancels. */
@Injectable({ providedIn: 'root' })
export class FacebookService {
  private readonly sharedSignIn = inject(SharedSignInService);
  private readonly webProvider = inject(FacebookLoginProvider);

  /** `permissions` count in the phone app only. */
  handleLogin(permissions?: string[]): Promise<FacebookAnswer> {
    return environment.isMobileApp ? this.nativeLogin(permissions) : this.webSignIn();
  }

  async nativeLogin(permissions = defaultPermissions): Promise<FacebookAnswer> {
    const legacyLogin = legacyFacebookLogin(defaultPermissions);
    if (legacyLogin) return legacyLogin;

    // Without the native plugin the login relies on Facebook's page script, which has to be there
    // before `login` is called.
    if (!nativePlugin('FacebookLogin')) await this.webProvider.initialize();
    const token = requireToken(await facebookLogin.login({ permissions }));
    const profile = await facebookLogin.getProfile<{ name?: string; email?: string }>({
      fields: ['name', 'email'],
    });
    // The user's id comes from the token, as the profile is asked for name and e-mail address
    // alone.
    return facebookUser(token, profile);
  }

  webSignIn(): Promise<SocialUser> {
    return this.sharedSignIn.signIn(FACEBOOK);
  }
}
