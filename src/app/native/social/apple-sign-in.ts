import { reportMissingPlugin } from '../bridge/native-plugin';

/** What the phone answers. Apple gives name and e-mail address at a guest's first sign-in only; later they are empty. */
export interface NativeAppleAnswer {
  identityToken: string;
  authorizationCode: string;
  email?: string;
  fullName?: { givenName?: string; familyName?: string };
}

export const AppleScope = { fullName: 0, email: 1 } as const;

/** The Cordova plugin ships no types. */
interface SignInWithApplePlugin {
  signin(
    options: { requestedScopes: number[] },
    succeed: (answer: NativeAppleAnswer) => void,
    fail: (error: unknown) => void,
  ): void;
}

const shell = globalThis as { cordova?: { plugins?: { SignInWithApple?: SignInWithApplePlugin } } };

/** Shows the phone's own sign-in sheet. There is no web fallback: a browser uses Apple's page script. */
export function signInWithApple(requestedScopes: number[]): Promise<NativeAppleAnswer> {
  const plugin = shell.cordova?.plugins?.SignInWithApple;
  if (plugin) return new Promise((resolve, reject) => plugin.signin({ requestedScopes }, resolve, reject));

  reportMissingPlugin('SignInWithApple');
  return Promise.reject(new Error('Sign in with Apple is not available on this device.'));
}
