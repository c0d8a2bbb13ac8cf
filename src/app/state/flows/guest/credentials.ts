/*
 * Rewraps a log-in form's email and password as the credential class of the given provider, and
 * hands back unchanged whatever needs no other form.
 */
import {
  CognitoCredentials,
  Login,
  LoyaltySignUp,
  PunchhCredentials,
  SessionmCredentials,
} from '../../../core/models/account/account';
import type { SsoProvider } from '../../../core/models/enums';
import type { SsoCredentials } from '../../../core/providers/sso-provider';

export type Credentials = SsoCredentials | LoyaltySignUp;

/** What the guest typed, in the form of the service that signs guests in here. */
export function credentialsFor(
  provider: `${SsoProvider}`,
  given: Credentials,
  response?: string | null,
): Credentials {
  // A sign-up is cut down to email and password for PUNCHH alone; any other provider gets it back
  // whole.
  if (given instanceof LoyaltySignUp && provider === 'PUNCHH') {
    const { email, password } = given.user;
    return new PunchhCredentials({ email, password });
  }
  if (!(given instanceof Login)) return given;
  const { login: email, password } = given;
  if (provider === 'SESSIONM') return new SessionmCredentials({ email, password });
  if (provider === 'PUNCHH') return new PunchhCredentials({ email, password });
  // The only form that carries the response.
  if (provider === 'COGNITO') return new CognitoCredentials({ email, password, response });
  return given;
}
