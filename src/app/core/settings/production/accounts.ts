import type { LoyaltyProvider, SsoProvider } from '../../models/enums';

/** Sign-in, accounts and loyalty. */
export const accountSettings = {
  ssoProvider: 'PUNCHH' as `${SsoProvider}`,
  loyaltyProvider: 'PUNCHH' as `${LoyaltyProvider}` | null,
  supportsZenmurIDP: true,
  /** Provider name that goes with an OAuth token to the ordering backend. */
  oauthProvider: 'punchhms',
  punchh: true,

  guestOnly: false,
  /** The sign-in page looks up, verifies and migrates loyalty accounts on the way in. */
  migrateUser: true,
  requireCompleteProfile: false,
  supportsEditAccountInfo: true,
  showMissingPasswordRequirement: false,
  loginRedirectToDashboard: false,
  defaultEmailOptIn: true,
  /** Nobody is signed out for want of a connection. */
  ignoreLogoutReqWhenNoInternet: true,
  salesForceProfile: false,
  showRewardSuccessInModal: false,
  showRewardSuccessPopover: false,
  flipRewardsCard: false,
  rewardsInfo: '',

  /** With a site key, sign-in and sign-up ask for a captcha answer. */
  recaptchaKey: null as string | null,
  enableGiftCardRecaptcha: false,
  kount: false,
  /** Address of the fraud check's frame; the session id follows it. */
  kountDeviceIdUrl: null as string | null,

  facebookAppId: '',
  siwaWebClientId: '',
  siwaRedirectURI: '',
  siwaJSLibrary: '',
  googleOauthClientId: null as string | null,

  azure: false,
  azureResponseType: null as string | null,
  azureClientId: null as string | null,
  azureEndpoint: null as string | null,
  azureSignupEndpoint: null as string | null,
  azureLogoutEndpoint: null as string | null,
  azureRedirectUri: null as string | null,
  azureLogoutRedirectUri: null as string | null,
  azureUserinfoEndpoint: null as string | null,

  cognito: false,
  cognitoUserPoolRegion: 'us-east-1',
  cognitoUserPoolId: '',
  cognitoUserPoolWebClientId: '',

  thanx: 'code',
  thanxResponseType: null as string | null,
  thanxClientId: null as string | null,
  thanxEndpoint: null as string | null,
  thanxRedirectUri: null as string | null,

  sessionm: false,
  sessionmResponseType: null as string | null,
  sessionmRedirectUri: null as string | null,
  sessionmScope: 'openid profile email',
  sessionmApi: null as string | null,
  sessionmUseOauth: false,
  sessionmSfSync: true,
  sessionmStoreEligibilityKeys: ['public', 'user_affiliation'],
  sessionmClientId: null as string | null,
  sessionmOauthEndpoint: '',
  sessionmApiKey: null as string | null,
  sessionmRewardStore: null as string | null,
};
