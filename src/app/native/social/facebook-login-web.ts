/// <reference types="facebook-js-sdk" />
import type { FacebookLoginPlugin, FacebookLoginResponse } from '@capacitor-community/facebook-login';

/** The login plugin's two calls, answered by Facebook's page script. */
export class FacebookLoginWeb implements Pick<FacebookLoginPlugin, 'login' | 'getProfile'> {
  /** As on a phone, a guest who cancels has no token. */
  login({ permissions }: { permissions: string[] }): Promise<FacebookLoginResponse> {
    return new Promise((resolve) =>
      FB.login(
        ({ authResponse }) => {
          const token = authResponse?.accessToken;
          resolve({ accessToken: token ? { token, userId: authResponse.userID } : null });
        },
        { scope: permissions.join(',') },
      ),
    );
  }

  getProfile<Profile extends Record<string, unknown>>({ fields }: { fields: readonly string[] }) {
    return new Promise<Profile>((resolve, reject) =>
      FB.api('/me', { fields: fields.join(',') }, (profile: Profile) =>
        profile['error'] ? reject(profile['error']) : resolve(profile),
      ),
    );
  }
}
