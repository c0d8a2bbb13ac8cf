import { Injectable, InjectionToken, inject } from '@angular/core';
import { FacebookLoginProvider } from './facebook-login-provider';
import { FACEBOOK, type SocialNetwork, type SocialUser } from './social-user';

interface SocialAuthConfig {
  /** Nobody is signed in without asking for it. */
  autoLogin: false;
  providers: { id: string; provider: SocialNetwork }[];
}

/** The social networks at which a guest can sign in from a browser. */
export const SocialAuthServiceConfig = new InjectionToken<SocialAuthConfig>('SocialAuthServiceConfig', {
  factory: () => ({
    autoLogin: false,
    providers: [{ id: FACEBOOK, provider: inject(FacebookLoginProvider) }],
  }),
});

/** Signs in at one of the configured social networks. */
@Injectable({ providedIn: 'root' })
export class SharedSignInService {
  private readonly config = inject(SocialAuthServiceConfig);

  signIn(providerId: string): Promise<SocialUser> {
    return this.executeLogin(providerId);
  }

  private async executeLogin(providerId: string): Promise<SocialUser> {
    const network = this.config.providers.find(({ id }) => id === providerId);
    if (!network) throw new Error(`No login provider is configured for ${providerId}.`);
    return network.provider.signIn();
  }
}
