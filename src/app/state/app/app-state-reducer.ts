/*
 * Computes the next main state from the present one and a single action. An action type in
 * `specialCases` has a function that reads the old state and returns just the fields to replace;
 * other types are handed to `writeField`, which works from the `appStateFields` table.
 * `appStateReducer` chooses between the two and merges a special change into a copy of the state.
 * Fields that must agree, such as the signed-in guest and the marks on the open basket, change
 * within one action, so no subscriber sees them half done.
 */
import { Basket } from '../../core/models/basket/basket';
import type { Order } from '../../core/models/order/order';
import type { AlertContent } from '../../core/models/screen';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { AuthenticatedUser } from '../../core/models/account/user';
import { type AppState, initialAppState, withoutMember, withoutVisitor } from './app-state';
import { guestIdentity, hasGuestLeft } from './guest-identity';
import { type FieldPayloads, type StoreAction, fieldReducer } from '../slice';

/** Action types that write their payload to one field. */
export const appStateFields = {
  SEARCH_LOCATIONS: 'searchLocations',
  SET_LOCATION: 'selectedLocation',
  SET_ERRORS: 'errors',
  SET_MAP: 'googleMap',
  SET_MENU: 'selectedMenu',
  SET_PRODUCT: 'selectedProductModifiers',
  SET_PRODUCT_REDIRECT: 'productRedirect',
  SET_BASKET: 'basket',
  MARK_FORMER_GUEST_BASKET: 'formerGuestBasketId',
  MARK_UNCLAIMED_BASKET: 'unclaimedBasketId',
  SET_REOPENED_ORDER: 'reopenedOrder',
  SET_TYPED_CONTACT: 'typedContact',
  SET_GLOBAL_MENU: 'globalMenu',
  AUTHENTICATE_OAUTH: 'authenticationOauth',
  AUTHENTICATE_OAUTH_LOYALTY: 'authenticationOauthLoyalty',
  RECENT: 'recent',
  USER_ADDRESSES: 'addresses',
  USER_BILLING_ACCOUNTS: 'billingAccounts',
  USER_FAVORITE_LOCATIONS: 'favoriteLocations',
  USER_CONTACT_OPTIONS: 'contactOptions',
  USER_CONTACT_DETAILS: 'contactDetails',
  FAVORITE_ORDERS: 'favoriteOrders',
  SAVED_PRODUCTS: 'savedProducts',
  SET_PENDING_SUBMIT: 'pendingSubmit',
  MARK_SUBMITTED_COPY: 'submittedCopyId',
  SET_LAST_SESSION_ORDER: 'lastSessionOrder',
  SET_FAVORITE_NAME: 'favoriteName',
  SET_REDIRECT: 'redirect',
  SET_CURRENT: 'current',
  SET_TIP_INDEX: 'tipIndex',
  LIST_REWARDS: 'rewards',
  LOYALTY_SCHEME: 'loyaltyScheme',
  SESSIONM_USER: 'sessionmUser',
  LOYALTY_POINTS: 'loyaltyPoints',
  PURCHASABLE_REWARDS: 'purchasableRewards',
  WALLET_REWARDS: 'walletRewards',
  CONFIRMATION_PAGE_VIEWED: 'confirmationPageViewed',
  VIEWED_REWARDS: 'viewedRewards',
  VIEWED_CHALLENGE_TAB: 'viewedChallengeTab',
  MOBILE_APP_SETTINGS: 'mobileAppSettings',
  SET_REFRESHED: 'refreshed',
  KOUNT_SESSION: 'kountSessionId',
  DECLINED_TO_OPEN_APP: 'declinedToOpenApp',
  PUNCHH_USER: 'punchhUser',
  COGNITO_USER: 'cognitoUser',
  BASKET_VALIDATED: 'basketWasValidated',
  PENDING_ACCOUNT_CONFIRMATION: 'pendingAccountConfirmation',
  CURBSIDE_ARRIVAL_ORDERS: 'curbsideArrivalOrders',
  RIDDLE_IN_THE_DARK: 'riddleInTheDark',
  SET_PUNCHH_CHALLENGES: 'loyaltyChallenges',
  SET_ORDER_VOLUME_ERROR_MOMENT: 'orderVolumeErrorMoment',
  PUSH_TOKENS: 'pushTokens',
  SET_SCAN_PAYMENT: 'scanPaymentId',
  TOGGLE_LOCATION_DRAWER: 'isOpen',
  ACTIVE_DRAWER_LOCATION: 'activeDrawerLocation',
  MARK_BASKET_TIP: 'defaultTipAppliedTo',
  SET_INBOX_MESSAGES: 'inboxMessages',
  SET_HOMEPAGE_BANNER: 'homepageBanner',
} as const satisfies Record<string, keyof AppState>;

/** The payloads of the action types that do more than write one field. */
interface SpecialPayloads {
  /**
   * Null or undefined signs the guest out; a user signs in, or replaces the record of the present
   * session.
   */
  AUTHENTICATE: AppState['authentication'];
  /** What is to stay. */
  FORGET_VISITOR: Partial<typeof withoutVisitor>;
  BASKET_TRANSFER: Basket;
  SET_BASKET_HANDOFF_MODE: string;
  CLEAR_NON_TRANSFERABLE: null;
  ADD_GUEST_ADDRESS: SavedDeliveryAddress;
  ADD_RECENT: Order;
  SHOWN_MODAL: string;
  OPEN_ALERT_MODAL: AlertContent;
  /**
   * From here on the action type says everything, so these are dispatched without a payload.
   */
  CLOSE_ALERT_MODAL: undefined;
  CONFIRM_ALERT: undefined;
  DISCARD_ALERT: undefined;
  USER_LOGGED_OUT: undefined;
  SET_DEFAULT_TIP: undefined;
  SET_USER_TIP: undefined;
  SET_DASHBOARD_SEEN: undefined;
}

export type AppPayloads = FieldPayloads<AppState, typeof appStateFields> & SpecialPayloads;

/**
 * Returns only the fields to replace. A key that is present with the value undefined still
 * overwrites the old value when it is merged.
 */
type Change<Payload> = (state: AppState, payload: Payload) => Partial<AppState>;

/**
 * The mapped type demands a case for each key of `SpecialPayloads`. `AUTHENTICATE` reads
 * `punchhUser` from the old state, since signing out clears it in the same change. `withoutMember`
 * has no `memberId`, so that survives a sign-out unless the e-mail address is unverified. For
 * example, if guest "u1" with basket "b7" signs out, `memberId` stays "u1" and
 * `formerGuestBasketId` becomes "b7". If nobody was signed in and "u1" signs in, "b7" becomes the
 * `unclaimedBasketId` instead.
 */
const specialCases: { [T in keyof SpecialPayloads]: Change<SpecialPayloads[T]> } = {
  // One change, so that no reload finds the guest forgotten and the basket not yet marked.
  AUTHENTICATE: ({ authentication: former, punchhUser, basket }, authentication) => ({
    ...(authentication ? { authentication, memberId: guestIdentity(authentication) } : withoutMember),
    // Who signs up with a mistyped address comes back with another account, and finds the bag again.
    ...(former && !authentication && punchhUser?.email_verified === false && { memberId: null }),
    ...(basket && hasGuestLeft(former, authentication) && { formerGuestBasketId: basket.id }),
    ...(basket && !former && authentication && { unclaimedBasketId: basket.id }),
  }),
  // The order of the spreads matters: everything is reset first, then the last order comes back
  // without its contents, and `kept` wins over both. `formerGuestBasketId` is not part of
  // `withoutVisitor`, so that mark stays.
  FORGET_VISITOR: ({ lastSessionOrder: last }, kept) => ({
    ...withoutVisitor,
    ...(last && { lastSessionOrder: last.withoutContents() }),
    ...kept,
  }),
  // Replaces the lost lines together with the basket, so the names from an earlier move cannot
  // linger. `SET_BASKET` leaves them as they are.
  BASKET_TRANSFER: (_, basket) => ({ basket, itemsnottransferred: basket?.itemsnottransferred }),
  // Builds a new `Basket` instead of changing the held one, because the streams compare by
  // reference and would miss a change made in place.
  SET_BASKET_HANDOFF_MODE: ({ basket }, deliverymode) => ({
    basket: new Basket({ ...basket, deliverymode }),
  }),
  CLEAR_NON_TRANSFERABLE: () => ({ itemsnottransferred: null }),
  // The newest address comes first: adding C to [A, B] gives [C, A, B]. An address equal to a
  // known one returns the same array, so it neither moves to the front nor counts as a change.
  ADD_GUEST_ADDRESS: ({ addressesGuest = [] }, address) => ({
    addressesGuest: addressesGuest.some((known) => known.equals(address))
      ? addressesGuest
      : [address, ...addressesGuest],
  }),
  // Appends at the end without looking for duplicates. The list may be null as well as undefined,
  // which a default value in the parameter would not cover.
  ADD_RECENT: ({ recent }, order) => ({ recent: [...(recent ?? []), order] }),
  SHOWN_MODAL: ({ shownModals = [] }, name) => ({ shownModals: [...shownModals, name] }),
  // The flag and the content change together, because `ask` takes its question as open only when
  // both match. New content therefore also ends an earlier question.
  OPEN_ALERT_MODAL: (_, alertContent) => ({ openAlert: true, alertContent }),
  // Leaves `alertContent` in place, since the buttons close the alert first and call its callback
  // afterwards.
  CLOSE_ALERT_MODAL: () => ({ openAlert: false }),
  CONFIRM_ALERT: () => ({ confirmAlert: true }),
  DISCARD_ALERT: () => ({ confirmAlert: false }),
  // Only raises the flag; the member's data is cleared by `AUTHENTICATE` without a user.
  USER_LOGGED_OUT: () => ({ logout: true }),
  // The two tip flags are set as a pair here and in `SET_USER_TIP`, so that they are never both
  // true.
  SET_DEFAULT_TIP: () => ({ defaultTip: true, userTip: false }),
  SET_USER_TIP: () => ({ defaultTip: false, userTip: true }),
  // Writes the record directly instead of going through `AUTHENTICATE`, so `memberId` and the
  // basket marks stay untouched.
  SET_DASHBOARD_SEEN: ({ authentication }) => ({
    authentication: new AuthenticatedUser({ ...authentication, dashboardseen: true }),
  }),
};

const writeField = fieldReducer<AppState>(initialAppState, appStateFields);

export function appStateReducer(
  state: AppState | undefined = initialAppState,
  action: StoreAction,
): AppState {
  // Looks at own keys only, so a type named like an inherited member, such as "toString", is not
  // taken for a special case.
  const change = Object.hasOwn(specialCases, action.type)
    ? (specialCases as Record<string, Change<unknown>>)[action.type]
    : undefined;
  return change ? { ...state, ...change(state, action.payload) } : writeField(state, action);
}
