/// <reference types="facebook-js-sdk" />
import { Injectable, inject } from '@angular/core';
import type { AccessToken, FacebookLoginResponse } from '@capacitor-community/facebook-login';
import { environment } from '../../core/settings/environment';
import { TemplateService } from '../../device/script-loader';
import { FacebookLoginWeb } from '../../native/social/facebook-login-web';
import { FACEBOOK, type SocialNetwork, type SocialUser } from './social-user';

/**
 * The legacy phone plugin is always asked for this list too, whatever a caller of
 * `FacebookService` passes, so a change here reaches browser and phone alike.
 */
export const defaultPermissions = ['public_profile', 'email'];

type Profile = Partial<Record<'id' | 'name' | 'email' | 'first_name' | 'last_name', string>> & {
  picture?: { data: { url: string } };
};

/** Facebook answers a cancelled login like any other, only without a token. */
export function requireToken({ accessToken }: FacebookLoginResponse): AccessToken {
  // Throwing here keeps a cancelled login from going on to the profile request, which both callers
  // make only once they hold a token.
  if (!accessToken) throw new Error('The Facebook login was cancelled.');
  return accessToken;
}

/** Facebook login in a browser, through Facebook's page script. */
@Injectable({ providedIn: 'root' })
export class FacebookLoginProvider implements SocialNetwork {
  private readonly scripts = inject(TemplateService);
  private readonly facebook = new FacebookLoginWeb();

  /** Loads the page script, unless it is there already. */
  async initialize(): Promise<void> {
    const address = environment.facebookJSLibrary ?? 'https://connect.facebook.net/en_US/sdk.js';
    const { loaded } = await this.scripts.loadScript(address);
    if (!loaded) throw new Error('Facebook could not be reached.');
    // `FB` is a global that the page script defines, so this must stay behind the check of
    // `loaded`. It runs again at every sign-in.
    FB.init({ appId: environment.facebookAppId, version: 'v23.0' });
  }

  async signIn(): Promise<SocialUser> {
    // Callers need no preparation of their own, because each sign-in initializes first.
    await this.initialize();
    const { token } = requireToken(await this.facebook.login({ permissions: defaultPermissions }));
    // `id` isn't requested, since Facebook's Graph API returns it unasked.
    const profile = await this.facebook.getProfile<Profile>({
      fields: ['name', 'email', 'picture', 'first_name', 'last_name'],
    });
    // The name parts are Facebook's own, not split from the full name as `facebookUser` does it. A
    // missing part becomes null.
    return {
      provider: FACEBOOK,
      id: profile.id,
      authToken: token,
      email: profile.email,
      name: profile.name,
      firstName: profile.first_name ?? null,
      lastName: profile.last_name ?? null,
      photoUrl: profile.picture?.data.url ?? null,
      response: profile,
    };
  }
}
