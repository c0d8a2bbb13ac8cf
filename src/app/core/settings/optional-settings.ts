import type { PlatformConfig } from '@ionic/angular';

/** Settings that the shipped set leaves out. Without one, its reader does what the comment says. */
export interface OptionalSettings {
  /** What the app takes the device for. Without it: what the device says. */
  platform: PlatformConfig;

  /** The backend's newer paths, resources and field names. Without it: the older ones, everywhere. */
  supportsAPIv5: boolean;
  /** Saved products without the guest's token in the path. Without it: with the token. */
  supportsApiV5: boolean;
  /** Log records go to the backend. Without it: none are sent. */
  supportsApiLogger: boolean;
  /** Menus come with nested categories. Without it: flat. */
  requestSubcategorizedMenu: boolean;
  /** Sold-out products are requested too. Without it: only by callers that ask. */
  include86ItemsInMenuRequestOlo: boolean;
  /** Sold-out options are requested too. Without it: only by callers that ask. */
  include86ModifiersInModifiersRequestOlo: boolean;
  /** The validation of a basket names its time and handoff. Without it: a plain validation. */
  precheckValidateBasketValidity: boolean;
  /** Mends "undefined" in loyalty addresses during automated runs. Without it: no replacement. */
  automation: boolean;
  /** Source of the client certificate's password. Without it: no certificate. */
  cfpd: string;

  /** Miles around the guest. Without it: 20. */
  locationSearchRadius: number;
  /** Most restaurants in an answer. Without it: 6. */
  locationSearchLimit: number;
  /** Marker pictures. Without it: the droplet images. */
  mapPins: { selected: string; hover: string };
  /** Where the map library is loaded from. Without them: the library's own copy. */
  mapboxVersionUrlCss: string;
  mapboxVersionUrlJs: string;

  /** A chosen restaurant opens the menu's first category. Without it: the menu. */
  redirectToFirstCategory: boolean;
  /** Structured data of the menu page. Without it: none. */
  menuSchema: { type?: string; priceRange?: string; servesCuisine?: string | string[] };

  /** The question before an order is modified always comes. Without it: only if the basket has products. */
  alwaysNotifyOnModifyOrder: boolean;
  /** Age limit of recent orders. Without it: 90. */
  recentOrdersDays: number;

  /** Olo Pay takes the cards. Without it: it is not used. */
  olopay: boolean;
  olopayEnv: string;
  /** The prepaid wallet and the scripts it needs. Without it: no such wallet. */
  prepaidProvider: { scripts: string[] };
  /** Tip percentages come from the content service. Without it: from the settings. */
  supportsDynamicCMSTips: boolean;

  /** Event form of the tag manager alone. Without it: `gaEventBuilder`. */
  gtmGAVersion: string;
  /** Clears the previous event's commerce data before the next. Without it: nothing extra is sent. */
  supportsNullificationOfAnalyticsEcom: boolean;

  /** Where the captcha's script is loaded from. Without it: the captcha service's own address. */
  recaptchaJs: string;
  /** Where Facebook's page script is loaded from. Without it: Facebook's own address. */
  facebookJSLibrary: string;

  /** Parts of the address of the loyalty programme's sign-in page. Without them: no such page. */
  punchhResponseType: string;
  punchhClientId: string;
  punchhEndpoint: string;
  punchhRedirectUri: string;
}
