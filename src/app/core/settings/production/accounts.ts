import type { LoyaltyProvider, SsoProvider } from '../../models/enums';

/** Sign-in, accounts and loyalty. */
export const accountSettings = {
  ssoProvider: 'PUNCHH' as `${SsoProvider}`,
  loyaltyProvider: 'PUNCHH' as `${LoyaltyProvider}` | null,
  /** Provider name that goes with an OAuth token to the ordering backend. */
  oauthProvider: 'punchhms',
  punchh: true,

  guestOnly: false,
  /** The sign-in page looks up, verifies and migrates loyalty accounts on the way in. */
  migrateUser: true,
  requireCompleteProfile: false,
  supportsEditAccountInfo: true,
  loginRedirectToDashboard: false,
  defaultEmailOptIn: true,
  /** Nobody is signed out for want of a connection. */
  ignoreLogoutReqWhenNoInternet: true,
  salesForceProfile: false,

  /** With a site key, sign-in and sign-up ask for a captcha answer. */
  recaptchaKey: null as string | null,
  enableGiftCardRecaptcha: false,

  facebookAppId: '',
  siwaWebClientId: '',
  siwaRedirectURI: '',
  siwaJSLibrary: '',

  azure: false,
  azureResponseType: null as string | null,
  azureClientId: null as string | null,
  azureEndpoint: null as string | null,
  azureSignupEndpoint: null as string | null,
  azureLogoutEndpoint: null as string | null,
  azureRedirectUri: null as string | null,
  azureLogoutRedirectUri: null as string | null,

  sessionm: false,
};
