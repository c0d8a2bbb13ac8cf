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
import type { TypedContact } from './order-inputs';
import type { PendingSubmit } from './pending-submit';

/**
 * What was read for the signed-in member, with what is left once they sign out. Lists become empty, since open pages ignore
 * a null list.
 */
export const withoutMember = {
  authentication: null as AuthenticatedUser | null,
  authenticationOauth: null as OAuthToken | null,
  authenticationOauthLoyalty: null as OAuthToken | null,
  pendingAccountConfirmation: null as unknown,
  contactOptions: null as ContactOptions | null,
  contactDetails: null as ContactDetails | null,
  addresses: [] as SavedDeliveryAddress[] | null,
  billingAccounts: [] as SavedBillingAccount[] | null,
  favoriteLocations: [] as Restaurant[] | null,
  recent: [] as Order[] | null,
  favoriteOrders: [] as FavoriteOrder[] | null,
  savedProducts: [] as SavedProduct[] | null,
  cognitoUser: null as unknown,
  sessionmUser: null as unknown,
  punchhUser: null as PunchhUser | null,
  rewards: [] as LoyaltyReward[] | null,
  loyaltyScheme: null as LoyaltyScheme | null,
  loyaltyPoints: null as LoyaltyPointsSummary | null,
  walletRewards: null as WalletReward[] | null,
  purchasableRewards: null as PurchasableReward[] | null,
  loyaltyChallenges: [] as LoyaltyChallenge[] | null,
  /** The card that the member chose last for the code at the register. */
  scanPaymentId: null as string | null,
};

/**
 * What somebody orders and types here, signed in or not, with what is left for the next person. It outlives a session that
 * ends by itself.
 */
export const withoutVisitor = {
  /** The `guestIdentity` of the member to whom all this belongs. Without one, whoever signs in next takes it over. */
  memberId: null as string | null | undefined,
  basket: null as Basket | null,
  /** The open basket while it was created for nobody, although somebody has signed in since. */
  unclaimedBasketId: null as string | null,
  /** The placed order that was last opened for changes, and the basket that holds them. */
  reopenedOrder: null as { orderId: Order['id']; basketId: string } | null,
  /** The names of the lines that the last move to another restaurant lost. */
  itemsnottransferred: null as string[] | null,
  basketWasValidated: false,
  tipIndex: null as number | null | undefined,
  defaultTip: false,
  userTip: false,
  defaultTipAppliedTo: null as unknown,
  addressesGuest: [] as SavedDeliveryAddress[],
  /** Never stored: a reload forgets it. */
  typedContact: null as TypedContact | null,
  pendingSubmit: null as PendingSubmit | null,
  /** The copy of the pending submit's basket that signing in or out has made. */
  submittedCopyId: null as string | null,
  lastSessionOrder: null as LastSessionOrder | null,
  confirmationPageViewed: false,
  curbsideArrivalOrders: [] as Order[],
  productRedirect: null as ProductRedirect | null,
  /** The page to return to after signing in. */
  redirect: null as string | null,
  current: null as unknown,
  /** The text typed into the alert's form field. */
  favoriteName: '' as string | null,
  errors: null as unknown,
};

/**
 * The platform's main state. What belongs to a member or a visitor is declared above; the rest stays with the device. Only
 * the fields of `initialAppState` are there from the start.
 */
export interface AppState extends Partial<typeof withoutMember>, Partial<typeof withoutVisitor> {
  searchLocations?: Restaurant[] | null;
  selectedLocation?: Restaurant | null;
  selectedMenu?: Menu | null;
  globalMenu?: Menu | null;
  selectedProductModifiers?: ModifierGroup[] | null;
  googleMap?: unknown;
  /** The finder's drawer with one restaurant is open. */
  isOpen?: boolean;
  activeDrawerLocation?: Restaurant | null;

  /** The basket that was held when a guest last signed out. Nobody else may order on it. */
  formerGuestBasketId?: string;
  /** True once the basket was refreshed at start-up. */
  refreshed?: boolean;
  /** The restaurant that last had too many orders, and the wanted time that it refused. */
  orderVolumeErrorMoment?: { vendorid: Basket['vendorid']; time: DateTime } | null;
  /** The fraud check's device session. */
  kountSessionId: string | null;

  /** The enciphered e-mail address that the sign-in page remembers. */
  riddleInTheDark?: string | null;
  /** True once the guest signed out in this run. */
  logout?: boolean;
  mobileAppSettings?: MobileAppSettings | null;
  pushTokens?: PushTokens | null;
  declinedToOpenApp: boolean;

  /** A flag for all rewards, or the purchase ids of those that the guest has seen. */
  viewedRewards?: boolean | string[];
  viewedChallengeTab: boolean;

  openAlert?: boolean;
  alertContent?: AlertContent | null;
  confirmAlert: boolean;
  /** Names of the alerts that are shown only once. */
  shownModals?: string[];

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
