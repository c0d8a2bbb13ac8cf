/*
 * Offers the app's operations as ready-bound function fields, built once when the service is
 * created. A queued basket operation passes through layers: `lateAnswers.settle` outermost,
 * `turns.take` inside it, and for a change of the open basket `applyToOwnBasket` innermost, which
 * settles whose basket it is before the change runs. State is read from `FlowState.current` and
 * written by dispatching. Code that awaits between reading and acting has to read again inside its
 * turn, as `refreshLocation` does.
 */
import { Injectable, inject } from '@angular/core';
import { injectPart } from '../../core/load-part';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { sameId } from '../../core/models/ids';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { AlertFlow } from '../flows/alerts/alert-flow';
import { BasketFlow } from '../flows/basket/basket-flow';
import { BasketReads } from '../flows/basket/basket-reads';
import { BasketRenewal } from '../flows/basket/basket-renewal';
import { convertItemsNotTransferred } from '../flows/basket/basket-transfer';
import { BasketTurns } from '../flows/basket/basket-turns';
import { HandoffFlow } from '../flows/basket/handoff-flow';
import { HeldBasket } from '../flows/basket/held-basket';
import { LateAnswers } from '../flows/basket/late-answers';
import { copyLine } from '../flows/basket/line-requests';
import { OrderRollback } from '../flows/basket/order-rollback';
import { OrderStartFlow } from '../flows/basket/order-start-flow';
import { PriceFlow } from '../flows/basket/price-flow';
import { RepeatedAdds } from '../flows/basket/repeated-adds';
import { FlowFailures } from '../flows/flow-failures';
import { FlowState } from '../flows/flow-state';
import { AccountFlow } from '../flows/guest/account-flow';
import { LoyaltyFlow } from '../flows/guest/loyalty-flow';
import { SavedItemFlow } from '../flows/guest/saved-item-flow';
import { SessionFlow } from '../flows/guest/session-flow';
import { SignInFlow } from '../flows/guest/sign-in-flow';
import { SignOutFlow } from '../flows/guest/sign-out-flow';
import { asyncForEach } from '../flows/in-sequence';
import { LocationFlow } from '../flows/locations/location-flow';
import { CheckoutFlow } from '../flows/orders/checkout-flow';
import { PlacedOrderFlow } from '../flows/orders/placed-order-flow';
import { SubmitTracking } from '../flows/orders/submit-tracking';
import { SessionEnd } from '../flows/session-end';
import { RootStore } from '../root-state';
import type { ActionType, AppAction, PayloadOf } from '../store-actions';
import type { Store } from './order-inputs';

/**
 * The one service through which screens change orders, guest and restaurant: an index of operations. Those that only
 * write a value do so here; all others are done by the services in `flows/`, whose dependencies run one way. A few join
 * two of these services, as `addToBasket` does. Operations that write to the basket take their turn here
 * (`BasketTurns`); reads, `clearBasket` and `setBasket` never wait.
 */
@Injectable({ providedIn: 'root' })
export class AppStateActions {
  /**
   * Field initializers run from top to bottom, and the fields below call `bind` on these services
   * at once. A service therefore has to stand above the first field that binds it; further down it
   * would still be undefined, and creating this class would throw. The private helpers near the
   * end are prototype methods, so they can be used from the first field on.
   */
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly loyalty = inject(LoyaltyFlow);
  private readonly locations = inject(LocationFlow);
  private readonly turns = inject(BasketTurns);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly renewal = inject(BasketRenewal);
  private readonly lateAnswers = inject(LateAnswers);
  private readonly repeatedAdds = inject(RepeatedAdds);
  private readonly basket = inject(BasketFlow);
  private readonly handoff = inject(HandoffFlow);
  private readonly price = inject(PriceFlow);
  private readonly orderStart = inject(OrderStartFlow);
  private readonly rollback = inject(OrderRollback);
  private readonly savedItems = inject(SavedItemFlow);
  private readonly placedOrders = inject(PlacedOrderFlow);
  private readonly signOut = inject(SignOutFlow);
  private readonly signIn = inject(SignInFlow);
  private readonly account = inject(AccountFlow);
  private readonly session = inject(SessionFlow);
  private readonly checkoutFlow = inject(CheckoutFlow);
  private readonly tracking = inject(SubmitTracking);

  // Failures and alerts
  readonly clearErrors = this.failures.clearErrors.bind(this.failures);
  readonly openAlertModal = this.createSetter('OPEN_ALERT_MODAL');
  readonly closeAlertModal = (): void => void this.state.dispatch('CLOSE_ALERT_MODAL');
  readonly confirmAlert = (): void => void this.state.dispatch('CONFIRM_ALERT');
  readonly discardAlert = (): void => void this.state.dispatch('DISCARD_ALERT');
  readonly shownModal = this.createSetter('SHOWN_MODAL');
  readonly setFavoriteName = this.createSetter('SET_FAVORITE_NAME');

  // Restaurants and menus
  readonly getLocations = this.locations.getLocations.bind(this.locations);
  readonly getLocationsByAddress = this.locations.getLocationsByAddress.bind(this.locations);
  readonly setSearchLocation = this.locations.setSearchLocation.bind(this.locations);
  readonly setLocation = this.locations.setLocation.bind(this.locations);
  readonly getMenu = this.locations.getMenu.bind(this.locations);
  readonly getGlobalMenu = this.locations.getGlobalMenu.bind(this.locations);
  readonly getModifiers = this.locations.getModifiers.bind(this.locations);
  readonly toggleLocationDrawer = this.createSetter('TOGGLE_LOCATION_DRAWER');
  readonly setMap = this.createSetter('SET_MAP');
  /**
   * A clearer sends null with the type that also carries values: `clearProductRedirect` and
   * `setProductRedirect` both dispatch `SET_PRODUCT_REDIRECT`, so whatever handles that type has
   * to accept both.
   */
  readonly clearLocations = this.createClearer('SEARCH_LOCATIONS');
  readonly clearProduct = this.createClearer('SET_PRODUCT');
  readonly setProductRedirect = this.createSetter('SET_PRODUCT_REDIRECT');
  readonly clearProductRedirect = this.createClearer('SET_PRODUCT_REDIRECT');

  // Starting and moving an order
  readonly createBasket = this.inTurn(this.orderStart.createBasket.bind(this.orderStart));
  /**
   * The operations of this group take a turn but skip the ownership step of `onOwnBasket`: at this
   * level the open basket is neither re-created nor claimed before they run.
   */
  readonly createBasketFromOrder = this.inTurn(this.orderStart.createBasketFromOrder.bind(this.orderStart));
  readonly transferBasket = this.inTurn(this.orderStart.transferBasket.bind(this.orderStart));
  readonly restoreOrder = this.inTurn(this.rollback.restoreOrder.bind(this.rollback));

  // The basket and its lines
  readonly getBasket = this.reads.getBasket.bind(this.reads);
  readonly refreshBasket = this.reads.refreshBasket.bind(this.reads);
  /**
   * A change through `onOwnBasket` meets the basket that is open when its turn comes, not the one
   * that was open when it was asked for.
   */
  readonly validateBasket = this.onOwnBasket(this.basket.validateBasket.bind(this.basket));
  readonly updateInBasket = this.onOwnBasket(this.basket.updateInBasket.bind(this.basket));
  readonly deleteFromBasket = this.onOwnBasket(this.basket.deleteFromBasket.bind(this.basket));
  readonly expectRepeatedAdds = this.repeatedAdds.expect.bind(this.repeatedAdds);
  readonly forgetFailedAdds = this.repeatedAdds.forget.bind(this.repeatedAdds);
  readonly clearBasket = this.createClearer('SET_BASKET');
  readonly setBasketWasValidated = this.createSetter('BASKET_VALIDATED');

  // Hand-off and time
  readonly setDeliveryMode = this.onOwnBasket(this.handoff.setDeliveryMode.bind(this.handoff));
  readonly makePickup = this.onOwnBasket(this.handoff.makePickup.bind(this.handoff));
  readonly makeCurbside = this.onOwnBasket(this.handoff.makeCurbside.bind(this.handoff));
  readonly makeDelivery = this.onOwnBasket(this.handoff.makeDelivery.bind(this.handoff));
  readonly makeDispatch = this.onOwnBasket(this.handoff.makeDispatch.bind(this.handoff));
  readonly setDeliveryInstructions = this.onOwnBasket(
    this.handoff.setDeliveryInstructions.bind(this.handoff),
  );
  readonly setCustomField = this.onOwnBasket(this.handoff.setCustomField.bind(this.handoff));
  readonly deleteCustomField = this.onOwnBasket(this.handoff.deleteCustomField.bind(this.handoff));
  readonly setAsap = this.onOwnBasket(this.handoff.setAsap.bind(this.handoff));
  readonly setTimeWanted = this.onOwnBasket(this.handoff.setTimeWanted.bind(this.handoff));
  /** For an order start. */
  readonly startSteps = {
    setDeliveryMode: this.asStep(this.handoff.setDeliveryMode.bind(this.handoff)),
    makeDelivery: this.asStep(this.handoff.makeDelivery.bind(this.handoff)),
    makeDispatch: this.asStep(this.handoff.makeDispatch.bind(this.handoff)),
    setAsap: this.asStep(this.handoff.setAsap.bind(this.handoff)),
    setTimeWanted: this.asStep(this.handoff.setTimeWanted.bind(this.handoff)),
  };
  readonly addGuestAddress = this.createSetter('ADD_GUEST_ADDRESS');
  readonly setOrderVolumeErrorMoment = this.createSetter('SET_ORDER_VOLUME_ERROR_MOMENT');

  // Tip and discounts
  readonly setTipIndex = this.createSetter('SET_TIP_INDEX');
  readonly applyCoupon = this.onOwnBasket(this.price.applyCoupon.bind(this.price));
  readonly removeCoupon = this.onOwnBasket(this.price.removeCoupon.bind(this.price));
  readonly applyReward = this.onOwnBasket(this.price.applyReward.bind(this.price));
  readonly removeReward = this.onOwnBasket(this.price.removeReward.bind(this.price));

  // Checkout and placed orders
  readonly keepTypedContact = this.createSetter('SET_TYPED_CONTACT');
  readonly checkout = this.checkoutFlow.checkout.bind(this.checkoutFlow);
  /**
   * Takes a turn although it asks about an earlier submit, so it starts only when the basket
   * operations queued before it have ended.
   */
  readonly findSubmitOutcome = this.inTurn(this.tracking.findSubmitOutcome.bind(this.tracking));
  readonly holdsSubmittedBasket = this.held.isSubmitted.bind(this.held);
  readonly keepPendingSubmit = this.createSetter('SET_PENDING_SUBMIT');
  readonly forgetPendingSubmit = this.createClearer('SET_PENDING_SUBMIT');
  readonly getRecentOrders = this.placedOrders.getRecentOrders.bind(this.placedOrders);
  /** The guest's points and rewards change with it, as with a paid order. */
  readonly cancelRecentOrder = async (order: Order): Promise<Order> => {
    // A failed cancellation throws here, so the guest is refreshed only after one that went
    // through. The refresh isn't awaited: the caller gets the reply while points and rewards may
    // still be on their way.
    const reply = await this.placedOrders.cancelRecentOrder(order);
    this.checkoutFlow.refreshGuest();
    return reply;
  };
  readonly submitManualFire = this.placedOrders.submitManualFire.bind(this.placedOrders);
  readonly sendCurbsideArrivalEventToAPI = this.placedOrders.sendCurbsideArrivalEventToAPI.bind(
    this.placedOrders,
  );
  readonly viewedConfirmationPage = (viewed = true): void =>
    void this.state.dispatch('CONFIRMATION_PAGE_VIEWED', viewed);

  // Signing in and out
  readonly beginSignIn = this.signIn.beginSignIn.bind(this.signIn);
  readonly authenticate = this.signIn.authenticate.bind(this.signIn);
  readonly getOrCreateFromSocial = this.signIn.getOrCreateFromSocial.bind(this.signIn);
  readonly forgetOrders = this.signOut.forgetOrders.bind(this.signOut);
  readonly userLoggedOut = this.signOut.userLoggedOut.bind(this.signOut);
  readonly refreshAuthentication = this.session.refreshAuthentication.bind(this.session);
  readonly refreshSessionMAuthentication = this.session.refreshSessionMAuthentication.bind(this.session);
  readonly setRiddleInTheDark = this.createSetter('RIDDLE_IN_THE_DARK');

  // The account
  readonly createUser = this.account.createUser.bind(this.account);
  readonly updateUser = this.account.updateUser.bind(this.account);
  readonly forgotPassword = this.account.forgotPassword.bind(this.account);
  readonly updatePassword = this.account.updatePassword.bind(this.account);
  readonly getContactDetails = this.account.getContactDetails.bind(this.account);
  readonly getContactOptions = this.account.getContactOptions.bind(this.account);
  readonly updateContactDetails = this.account.updateContactDetails.bind(this.account);
  readonly updateContactOptions = this.account.updateContactOptions.bind(this.account);
  readonly setDashboardSeen = (): void => void this.state.dispatch('SET_DASHBOARD_SEEN');

  // Saved items
  readonly getFavoriteOrders = this.savedItems.getFavoriteOrders.bind(this.savedItems);
  readonly addFavoriteOrder = this.savedItems.addFavoriteOrder.bind(this.savedItems);
  readonly deleteFavoriteOrder = this.savedItems.deleteFavoriteOrder.bind(this.savedItems);
  readonly getUserFavoriteLocations = this.savedItems.getUserFavoriteLocations.bind(this.savedItems);
  readonly addFavoriteLocation = this.savedItems.addFavoriteLocation.bind(this.savedItems);
  readonly deleteFavoriteLocation = this.savedItems.deleteFavoriteLocation.bind(this.savedItems);
  readonly getUserAddresses = this.savedItems.getUserAddresses.bind(this.savedItems);
  readonly deleteUserDeliveryAddress = this.savedItems.deleteUserDeliveryAddress.bind(this.savedItems);
  readonly getUserBillingAccounts = this.savedItems.getUserBillingAccounts.bind(this.savedItems);
  readonly deleteUserBillingAccount = this.savedItems.deleteUserBillingAccount.bind(this.savedItems);

  // Loyalty
  readonly getRewards = this.loyalty.getRewards.bind(this.loyalty);
  readonly getLoyaltyRewards = this.loyalty.getLoyaltyRewards.bind(this.loyalty);
  readonly getWalletRewards = this.loyalty.getWalletRewards.bind(this.loyalty);
  readonly getPurchasableRewards = this.loyalty.getPurchasableRewards.bind(this.loyalty);
  readonly getLoyaltyHistory = this.loyalty.getLoyaltyHistory.bind(this.loyalty);
  readonly setScanPayment = this.createSetter('SET_SCAN_PAYMENT');
  readonly getPunchhUser = this.loyalty.getPunchhUser.bind(this.loyalty);

  // Device and navigation
  readonly setMobileAppSettings = this.createSetter('MOBILE_APP_SETTINGS');
  readonly setPushTokens = this.createSetter('PUSH_TOKENS');
  readonly setRedirect = this.createSetter('SET_REDIRECT');

  constructor() {
    // The arrow function looks the method up when the session ends, not now. That way an override
    // counts even if a subclass declares it as a field, which is assigned only after this
    // constructor. Called without an argument, `skipLogout` is false.
    this.sessionEnd.useSignOut(() => this.clearAuthentication());
  }

  /**
   * The app's own sign-out. With `skipLogout` the backend isn't told. It is a method so that the brand can override it,
   * and the override also holds when a flow ends the session.
   */
  clearAuthentication(skipLogout = false): Promise<void> {
    return this.signOut.signOut(skipLogout);
  }

  /** Looks a restaurant up by id or slug and, with `startOrder`, takes the guest's order there. */
  getLocation(id: number | string, startOrder = true): Promise<LookUpResult> {
    // A start can change the basket and therefore queues; a plain look-up goes out at once, even
    // while basket operations are waiting. The start is the default, so a caller who only wants to
    // read the restaurant has to pass false.
    return startOrder ? this.turns.take(() => this.orderStart.startOrderById(id)) : this.locations.lookUp(id);
  }

  /**
   * `getLocation` for the open order's restaurant, or for the chosen one without an order. It only looks up when the guest
   * chooses another one meanwhile.
   */
  async refreshLocation(): Promise<LookUpResult> {
    const { selectedLocation: chosen, basket } = this.state.current;
    // The order's restaurant goes before the chosen one: with a basket at restaurant 12 while 15
    // is chosen, 12 is looked up. With neither, nothing is looked up and the result is undefined.
    const id = basket?.vendorid ?? chosen?.id;
    const store = id ? await this.locations.lookUp(id) : undefined;
    if (!store) return undefined;
    // The look-up above ran outside a turn, so a slow answer holds up no basket operation. Only
    // the part that may start an order queues.
    return this.turns.take<LookUpResult>(async () => {
      // Read again, as the guest or an earlier turn may have changed both since the look-up began.
      const { selectedLocation, basket: held } = this.state.current;
      // The chosen restaurant is compared by identity, so the same restaurant in a new object also
      // counts as another choice. A basket that is open now has to be at the restaurant looked up;
      // without a basket there is nothing to compare. Say 12 was looked up and the guest chose 15
      // meanwhile: `isCurrent` is false, and 12 is returned without an order start.
      const isCurrent = selectedLocation === chosen && (!held || sameId(held.vendorid, store.id));
      return isCurrent ? this.orderStart.startOrderAt(store) : store;
    });
  }

  /** Adds lines, and creates the basket if there is none. With `store` they always begin a new order there. */
  async addToBasket(
    lines: BasketProduct[],
    store?: Store | null,
    validate = false,
  ): Promise<AppAction<'SET_BASKET'> | void> {
    const add = () => this.orderStart.addToBasket(lines, store, validate);
    // With `store` the lines begin a new order, so the open basket needs no owner first and a turn
    // is enough. Without it they go into the open basket, which has to be the guest's own. A null
    // `store` counts as none.
    const result = await (store ? this.inTurn(add) : this.onOwnBasket(add))();
    // Reached only when the adding succeeded, as a failure throws above. Unless `validate` is set,
    // the basket is read afterwards and outside the turn, so that read doesn't keep the turn
    // occupied.
    return validate ? result : this.reads.readAfterAdd();
  }

  /** The choice shows at once, and the amount is sent in its turn. Without an index and an amount there is no tip. */
  async applyTip(index?: number | null, amount?: number | null, isDefault?: boolean): Promise<void> {
    const tip = this.price.chooseTip(index, amount, isDefault);
    // The test is for undefined, not for a falsy value: should `chooseTip` return 0, it still goes
    // to `setTip`.
    if (tip !== undefined) await this.onOwnBasket(() => this.price.setTip(tip))();
  }

  /** Opens a placed order again as the basket. It belongs to the guest who asks, who may have left by its turn. */
  modifyRecentOrder(order: Order): Promise<void> {
    // Read before queueing. Inside the callback it would be whoever is signed in when the turn
    // comes, and the order could open for another guest.
    const { authentication: owner } = this.state.current;
    return this.turns.take(() => this.placedOrders.modifyRecentOrder(order, owner));
  }

  /** Settles once the basket operations that were asked for until now have ended. */
  waitForBasketTurns(): Promise<void> {
    return this.turns.take(async () => {});
  }

  /**
   * The dispatch runs before the promise is returned, so a caller needn't await it to have the
   * restaurant in the state.
   */
  async setActiveDrawerLocation(store: Restaurant | null): Promise<void> {
    this.state.dispatch('ACTIVE_DRAWER_LOCATION', store);
  }

  /** Makes an operation wait for its turn. */
  private inTurn<Args extends unknown[], Result>(operation: (...args: Args) => Promise<Result>) {
    // `settle` gets a function and not a running promise, so nothing is sent before the turn
    // comes. The arguments are held by reference until then: an array that the caller changes
    // meanwhile reaches the operation as changed.
    return (...args: Args) =>
      this.lateAnswers.settle(() => this.turns.take(() => operation(...args)), { mayWait: false });
  }

  /**
   * `inTurn` for a change of the open basket. A former guest's is re-created first, or the change fails. When nobody
   * answers, its caller waits a little for a late answer, and nobody else does.
   */
  private onOwnBasket<Args extends unknown[], Result>(operation: (...args: Args) => Promise<Result>) {
    // The turn lies inside this function, and the wait for a late answer outside it, in `settle`.
    // That is why other operations can go on while this caller waits; with `take` around `settle`
    // the whole queue would wait along.
    const change = (args: Args) => () =>
      this.turns.take(() => this.applyToOwnBasket(() => operation(...args)));
    return (...args: Args): Promise<Result> => this.lateAnswers.settle(change(args));
  }

  /** `onOwnBasket` for the step of an order start, which puts the order back in place of waiting. */
  private asStep<Args extends unknown[], Result>(operation: (...args: Args) => Promise<Result>) {
    // The owner is checked inside the turn here too. What differs from `onOwnBasket` is `mayWait:
    // false`, which comes with `inTurn`.
    return this.inTurn((...args: Args) => this.applyToOwnBasket(() => operation(...args)));
  }

  /**
   * Has to run inside a turn, as both callers see to: otherwise another operation could replace
   * the basket between the check and the change. A former guest's basket is replaced first, then
   * the basket is claimed, and only then `change` runs; a step that throws keeps the later ones
   * from running. `change` is passed as a function so that it starts after these steps and meets
   * the basket they leave.
   */
  private async applyToOwnBasket<Result>(change: () => Promise<Result>): Promise<Result> {
    if (this.held.belongsToFormerGuest())
      await this.failures.recordOnFailure(() => this.renewal.replaceFormerGuestBasket());
    await this.renewal.claimBasket();
    return change();
  }

  /**
   * `T` is inferred from the literal, so `createSetter('SET_MAP')` gives a function that accepts
   * just the payload of `SET_MAP`. With plain `ActionType` as the parameter, a setter would accept
   * the payload of any action.
   */
  private createSetter<T extends ActionType>(type: T) {
    return (payload: PayloadOf<T>): void => void this.state.dispatch(type, payload);
  }

  /**
   * The narrower type makes a clearer fail to compile when its action can't carry null.
   */
  private createClearer(type: NullableActionType) {
    return (): void => void this.state.dispatch(type, null);
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly store = inject(RootStore);
  private readonly alerts = inject(AlertFlow);
  /**
   * `ContentFlow` has no static import here; it comes through a dynamic one. With no instance to
   * bind at construction, the methods that use it are async functions that await `loadContent`
   * first.
   */
  private readonly loadContent = injectPart(
    () => import('../flows/alerts/content-flow'),
    (part) => part.ContentFlow,
  );

  readonly errors = this.failures.errors.bind(this.failures);
  readonly appendError = this.failures.appendError.bind(this.failures);
  readonly appendErrors = this.failures.appendErrors.bind(this.failures);
  readonly openModalWithErrors = this.alerts.openModalWithErrors.bind(this.alerts);
  readonly openAlertModalWith = this.alerts.openAlertModalWith.bind(this.alerts);
  readonly getWelcomeModal = async () => (await this.loadContent()).getWelcomeModal();
  readonly getContentImage = async (page: string) => (await this.loadContent()).getContentImage(page);
  readonly getModalPopup = async () => (await this.loadContent()).getModalPopup();
  readonly getAllLocations = this.locations.getAllLocations.bind(this.locations);
  readonly clearSelectedLocation = this.createClearer('SET_LOCATION');
  readonly initializeBasket = this.inTurn(this.renewal.initializeBasket.bind(this.renewal));
  readonly convertItemsNotTransferred = convertItemsNotTransferred;
  readonly clearNonTransferable = this.createClearer('CLEAR_NON_TRANSFERABLE');
  readonly removeHiddenProducts = this.onOwnBasket(this.basket.removeHiddenProducts.bind(this.basket));
  readonly copyLine = copyLine;
  readonly setBasket = this.createSetter('SET_BASKET');
  readonly setDeliveryAddress = this.onOwnBasket(this.handoff.setDeliveryAddress.bind(this.handoff));
  readonly setDispatchAddress = this.onOwnBasket(this.handoff.setDispatchAddress.bind(this.handoff));
  /**
   * The fields with an underscore are steps, like those in `startSteps`: they don't wait for a
   * late answer, whereas `setDeliveryAddress` and `setDispatchAddress` above do.
   */
  readonly _setDeliveryMode = this.asStep(this.handoff._setDeliveryMode.bind(this.handoff));
  readonly _setDeliveryAddress = this.asStep(this.handoff._setDeliveryAddress.bind(this.handoff));
  readonly _setDispatchAddress = this.asStep(this.handoff._setDispatchAddress.bind(this.handoff));
  readonly setKountSessionId = this.createSetter('KOUNT_SESSION');
  readonly authenticateWithSocial = this.signIn.authenticateWithSocial.bind(this.signIn);
  readonly authenticateWithSocialSuccess = this.signIn.authenticateWithSocialSuccess.bind(this.signIn);
  readonly siteTransferAuth = this.signIn.siteTransferAuth.bind(this.signIn);
  readonly authSuccess = this.signIn.authSuccess.bind(this.signIn);
  readonly authSuccessV5 = this.signIn.authSuccessV5.bind(this.signIn);
  readonly getSfProfile = this.signIn.getSfProfile.bind(this.signIn);
  readonly refreshZenmurUser = this.session.refreshZenmurUser.bind(this.session);
  readonly getCognitoUser = this.session.getCognitoUser.bind(this.session);
  readonly refreshToken = this.session.refreshToken.bind(this.session);
  readonly tokenSwap = this.session.tokenSwap.bind(this.session);
  readonly migrateUser = this.account.migrateUser.bind(this.account);
  readonly createUserFromOrder = this.account.createUserFromOrder.bind(this.account);
  readonly setPendingAccountConfirmation = this.createSetter('PENDING_ACCOUNT_CONFIRMATION');
  readonly addFavoriteBasket = this.savedItems.addFavoriteBasket.bind(this.savedItems);
  readonly getSavedProducts = this.savedItems.getSavedProducts.bind(this.savedItems);
  readonly addSavedProduct = this.savedItems.addSavedProduct.bind(this.savedItems);
  readonly deleteSavedProduct = this.savedItems.deleteSavedProduct.bind(this.savedItems);
  readonly purchaseReward = this.loyalty.purchaseReward.bind(this.loyalty);
  readonly getSessionMUser = this.loyalty.getSessionMUser.bind(this.loyalty);
  readonly viewedRewards = this.createSetter('VIEWED_REWARDS');
  readonly viewedChallengeTab = (viewed = true): void =>
    void this.state.dispatch('VIEWED_CHALLENGE_TAB', viewed);
  readonly setDeclinedToOpenApp = this.createSetter('DECLINED_TO_OPEN_APP');
  readonly setCurrent = this.createSetter('SET_CURRENT');
  readonly asyncForEach = asyncForEach;

  getStore() {
    return this.store.getStore();
  }
}

/**
 * A plain look-up gives the restaurant, an order start may give the dispatched action, and
 * undefined means that there was nothing to look up or to return. Callers have to tell these apart
 * before they read a restaurant's fields.
 */
type LookUpResult = Restaurant | AppAction<'SET_LOCATION'> | undefined;

/**
 * Maps each action type to itself if its payload may be null and to `never` if not; indexing with
 * `ActionType` then joins the results, and `never` drops out of a union. A payload of `Order |
 * null` keeps its type in, a payload of `number` leaves it out. This needs strict null checks,
 * without which null would fit every payload.
 */
type NullableActionType = { [T in ActionType]: null extends PayloadOf<T> ? T : never }[ActionType];
