/** Where the backend and the content are, and how requests travel. */
export const backendSettings = {
  /** Absolute, without a slash at its end. */
  apiBaseUrl: '',
  apiClientId: '',
  enableNativeHTTP: false,
  enableApiCdn: false,
  switchApiHostToHostDomainForWeb: false,
  sendXhrWithCredentials: false,

  /** Bot defence. */
  pxEnabled: true,
  pxAppId: '',
  pxScriptUrl: '',

  /** External references of restaurants that are never shown. */
  hiddenLocationExtRefs: [] as string[],
  /** Days of opening hours fetched for one restaurant. */
  maxCalendarDayRequest: 7,
  /** The restaurant whose menu serves the whole app. */
  globalMenuId: null as number | null,

  /** Images below the bucket are fetched from the delivery network instead. */
  s3Bucket: '',
  s3CDNUrl: '',
};
