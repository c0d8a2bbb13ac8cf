import { pluginAdapter } from '../bridge/plugin-adapter';

const loadFallback = async () => new (await import('./facebook-login-web')).FacebookLoginWeb();

/** Facebook login. The web fallback needs Facebook's page script, loaded and initialised by the caller. */
export const facebookLogin = pluginAdapter('FacebookLogin', {
  login: async (options) => (await loadFallback()).login(options),
  getProfile: async (options) => (await loadFallback()).getProfile(options),
});

/** What the Cordova plugin of shells from before Capacitor answers. */
export interface LegacyFacebookAnswer {
  authResponse: { accessToken: string; userID: string };
  email?: string;
  name?: string;
  response?: unknown;
}

const shell = globalThis as {
  facebookConnectPlugin?: {
    login(
      permissions: string[],
      succeed: (answer: LegacyFacebookAnswer) => void,
      fail: (error: unknown) => void,
    ): void;
  };
};

/** The login of a shell from before Capacitor; undefined everywhere else. */
export function legacyFacebookLogin(permissions: string[]): Promise<LegacyFacebookAnswer> | undefined {
  const plugin = shell.facebookConnectPlugin;
  return plugin && new Promise((resolve, reject) => plugin.login(permissions, resolve, reject));
}
