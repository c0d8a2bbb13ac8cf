/*
 * Turns action types into ready-made functions that callers use to put values into the state.
 * Three private helpers build these functions while the instance's fields are initialised, and
 * each function passes its action type to `dispatch` when it is called. They are arrow functions,
 * so they keep their `this` when handed over as bare callbacks.
 */
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { AppActionType, PayloadOf } from '../app/app-state-reducer';
import { ActionsFrame } from './actions-frame';

/** What only writes a value into the state. */
export abstract class PlainActions extends ActionsFrame {
  readonly toggleLocationDrawer = this.writes('TOGGLE_LOCATION_DRAWER');
  readonly setMap = this.writes('SET_MAP');
  readonly clearLocations = this.sends('SEARCH_LOCATIONS', null);
  readonly clearSelectedLocation = this.sends('SET_LOCATION', null);
  readonly clearProduct = this.sends('SET_PRODUCT', null);
  readonly setProductRedirect = this.writes('SET_PRODUCT_REDIRECT');
  readonly clearProductRedirect = this.sends('SET_PRODUCT_REDIRECT', null);

  readonly setBasket = this.writes('SET_BASKET');
  /**
   * Shares its action type with `setBasket`, so clearing is the same write with `null` as payload.
   */
  readonly clearBasket = this.sends('SET_BASKET', null);
  readonly setBasketWasValidated = this.writes('BASKET_VALIDATED');
  readonly clearNonTransferable = this.sends('CLEAR_NON_TRANSFERABLE', null);
  readonly setOrderVolumeErrorMoment = this.writes('SET_ORDER_VOLUME_ERROR_MOMENT');
  readonly addGuestAddress = this.writes('ADD_GUEST_ADDRESS');
  readonly setKountSessionId = this.writes('KOUNT_SESSION');
  readonly viewedConfirmationPage = this.marks('CONFIRMATION_PAGE_VIEWED');

  readonly setPendingAccountConfirmation = this.writes('PENDING_ACCOUNT_CONFIRMATION');
  readonly setRiddleInTheDark = this.writes('RIDDLE_IN_THE_DARK');
  readonly setDashboardSeen = this.sends('SET_DASHBOARD_SEEN');
  readonly viewedRewards = this.writes('VIEWED_REWARDS');
  readonly viewedChallengeTab = this.marks('VIEWED_CHALLENGE_TAB');

  readonly setMobileAppSettings = this.writes('MOBILE_APP_SETTINGS');
  readonly setPushTokens = this.writes('PUSH_TOKENS');
  readonly setDeclinedToOpenApp = this.writes('DECLINED_TO_OPEN_APP');
  readonly setRedirect = this.writes('SET_REDIRECT');
  readonly setCurrent = this.writes('SET_CURRENT');

  readonly openAlertModal = this.writes('OPEN_ALERT_MODAL');
  readonly closeAlertModal = this.sends('CLOSE_ALERT_MODAL');
  readonly confirmAlert = this.sends('CONFIRM_ALERT');
  readonly discardAlert = this.sends('DISCARD_ALERT');
  readonly shownModal = this.writes('SHOWN_MODAL');
  readonly setFavoriteName = this.writes('SET_FAVORITE_NAME');

  /**
   * The dispatch runs before the promise is returned; if it throws, the caller gets a rejection.
   */
  async setActiveDrawerLocation(store: Restaurant | null): Promise<void> {
    this.dispatch('ACTIVE_DRAWER_LOCATION', store);
  }

  /**
   * `T` ties the argument to the payload of that one action type.
   */
  private writes<T extends AppActionType>(type: T) {
    return (payload: PayloadOf<T>): void => void this.dispatch(type, payload);
  }

  /**
   * The payload is fixed when the field is created, so `clearMap`-style arguments at the call have
   * no effect; without one, `undefined` is dispatched.
   */
  private sends<T extends AppActionType>(type: T, payload?: PayloadOf<T>) {
    return (): void => void this.dispatch(type, payload);
  }

  /**
   * A bare `viewedChallengeTab()` dispatches `true`, and `viewedChallengeTab(false)` takes the
   * mark back.
   */
  private marks(type: 'CONFIRMATION_PAGE_VIEWED' | 'VIEWED_CHALLENGE_TAB') {
    return (flag = true): void => void this.dispatch(type, flag);
  }
}
