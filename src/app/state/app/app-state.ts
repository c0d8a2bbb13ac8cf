import type { ContactDetails, ContactOptions } from '../../core/models/account/contact';
import type { Basket } from '../../core/models/basket/basket';
import type { MobileAppSettings } from '../../core/models/mobile-app-settings';
import type { LastSessionOrder } from '../../core/models/order/last-session-order';
import type { LoyaltyPointsSummary, PunchhUser } from '../../core/models/loyalty/loyalty';
import type { LoyaltyChallenge } from '../../core/models/loyalty/loyalty-challenge';
import type { LoyaltyReward } from '../../core/models/loyalty/loyalty-reward';
import type { PurchasableReward } from '../../core/models/loyalty/purchasable-reward';
import type { LoyaltyScheme } from '../../core/models/loyalty/loyalty-scheme';
import type { Menu } from '../../core/models/menu/menu';
import type { ProductRedirect, SavedProduct } from '../../core/models/menu/menu-parts';
import type { ModifierGroup } from '../../core/models/menu/modifiers';
import type { FavoriteOrder } from '../../core/models/order/favorite-order';
import type { Order } from '../../core/models/order/order';
import type { SavedBillingAccount } from '../../core/models/payment/payment';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { AlertContent } from '../../core/models/screen';
import type { OAuthToken } from '../../core/models/account/token';
import type { AuthenticatedUser, PushTokens } from '../../core/models/account/user';
import type { WalletReward } from '../../core/providers/loyalty-provider';
import type { DateTime } from '../../core/time/date-time';
import type { PendingSubmit } from './pending-submit';

/** The platform's main state. Only the fields of `initialAppState` are there from the start. */
export interface AppState {
  searchLocations?: Restaurant[] | null;
  selectedLocation?: Restaurant | null;
  selectedMenu?: Menu | null;
  globalMenu?: Menu | null;
  selectedProductModifiers?: ModifierGroup[] | null;
  productRedirect?: ProductRedirect | null;
  googleMap?: unknown;
  /** The finder's drawer with one restaurant is open. */
  isOpen?: boolean;
  activeDrawerLocation?: Restaurant | null;

  basket?: Basket | null;
  /** The basket that was held when a guest last signed out. Nobody else may order on it. */
  formerGuestBasketId?: string;
  /** The placed order that was last opened for changes, and the basket that holds them. */
  reopenedOrder?: { orderId: Order['id']; basketId: string } | null;
  /** The names of the lines that the last move to another restaurant lost. */
  itemsnottransferred?: string[] | null;
  /** True once the basket was refreshed at start-up. */
  refreshed?: boolean;
  basketWasValidated: boolean;
  tipIndex?: number | null;
  defaultTip?: boolean;
  userTip?: boolean;
  defaultTipAppliedTo?: unknown;
  /** The restaurant that last had too many orders, and the wanted time that it refused. */
  orderVolumeErrorMoment?: { vendorid: Basket['vendorid']; time: DateTime } | null;
  /** The fraud check's device session. */
  kountSessionId: string | null;
  addressesGuest?: SavedDeliveryAddress[];
  pendingSubmit?: PendingSubmit | null;
  lastSessionOrder?: LastSessionOrder | null;
  confirmationPageViewed?: boolean;
  curbsideArrivalOrders: Order[];
  recent?: Order[] | null;
  favoriteOrders?: FavoriteOrder[] | null;
  savedProducts?: SavedProduct[] | null;

  authentication?: AuthenticatedUser | null;
  authenticationOauth?: OAuthToken | null;
  authenticationOauthLoyalty?: OAuthToken | null;
  pendingAccountConfirmation?: unknown;
  contactOptions?: ContactOptions | null;
  contactDetails?: ContactDetails | null;
  addresses?: SavedDeliveryAddress[] | null;
  billingAccounts?: SavedBillingAccount[] | null;
  favoriteLocations?: Restaurant[] | null;
  cognitoUser?: unknown;
  sessionmUser?: unknown;
  punchhUser?: PunchhUser | null;
  /** The enciphered e-mail address that the sign-in page remembers. */
  riddleInTheDark?: string | null;
  /** The page to return to after signing in. */
  redirect?: string | null;
  current?: unknown;
  /** True once the guest signed out in this run. */
  logout?: boolean;
  mobileAppSettings?: MobileAppSettings | null;
  pushTokens?: PushTokens | null;
  declinedToOpenApp: boolean;

  rewards?: LoyaltyReward[] | null;
  loyaltyScheme?: LoyaltyScheme | null;
  loyaltyPoints?: LoyaltyPointsSummary | null;
  walletRewards?: WalletReward[] | null;
  purchasableRewards?: PurchasableReward[] | null;
  loyaltyChallenges: LoyaltyChallenge[] | null;
  /** A flag for all rewards, or the purchase ids of those that the guest has seen. */
  viewedRewards?: boolean | string[];
  viewedChallengeTab: boolean;

  openAlert?: boolean;
  alertContent?: AlertContent | null;
  confirmAlert: boolean;
  /** The text typed into the alert's form field. */
  favoriteName: string | null;
  /** Names of the alerts that are shown only once. */
  shownModals?: string[];

  errors?: unknown;
  homepageBanner?: unknown;
  inboxMessages?: unknown;
}

export const initialAppState: AppState = {
  kountSessionId: null,
  confirmAlert: false,
  favoriteName: '',
  declinedToOpenApp: false,
  viewedChallengeTab: false,
  basketWasValidated: false,
  curbsideArrivalOrders: [],
  loyaltyChallenges: [],
};
