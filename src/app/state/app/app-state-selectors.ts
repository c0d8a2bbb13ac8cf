/*
 * Offers the fields of the main state as streams for pages and services to subscribe to. Each
 * property is made once, when the service is created, by `field`, which asks `RootStore` for a
 * stream of one key of `appState`. A subscriber hears the present value at once and later each new
 * reference, so a record changed in place goes unnoticed. Nothing is written here; changes come
 * through dispatched actions.
 */
import { Injectable, inject } from '@angular/core';
import type { AppState } from './app-state';
import { RootStore } from '../root-state';

/** One value stream per field of the platform's main state. */
@Injectable({ providedIn: 'root' })
export class AppStateSelectors {
  /**
   * Must stay above the streams: fields are initialised in order, and each call of `field` below
   * already reads `store`.
   */
  private readonly store = inject(RootStore);

  readonly searchLocations = this.field('searchLocations');
  /**
   * Named differently from its field, which is plain `isOpen` in the state.
   */
  readonly locationDrawerIsOpen = this.field('isOpen');
  readonly activeDrawerLocation = this.field('activeDrawerLocation');
  readonly selectedLocation = this.field('selectedLocation');
  readonly selectedMenu = this.field('selectedMenu');
  readonly basket = this.field('basket');
  readonly authentication = this.field('authentication');
  /**
   * Still tells the former member after an ordinary sign-out, so use `authentication` to learn
   * whether somebody is signed in.
   */
  readonly memberId = this.field('memberId');
  /**
   * Undefined while nothing has been stored, as `initialAppState` leaves it out, and an empty list
   * after a sign-out.
   */
  readonly recent = this.field('recent');
  readonly addresses = this.field('addresses');
  readonly mobileAppSettings = this.field('mobileAppSettings');
  readonly billingAccounts = this.field('billingAccounts');
  readonly favoriteLocations = this.field('favoriteLocations');
  readonly favoriteOrders = this.field('favoriteOrders');
  readonly contactOptions = this.field('contactOptions');
  readonly contactDetails = this.field('contactDetails');
  readonly openAlert = this.field('openAlert');
  /**
   * Keeps the last content after the alert has closed; `openAlert` tells whether it is showing.
   */
  readonly alertContent = this.field('alertContent');
  readonly lastSessionOrder = this.field('lastSessionOrder');
  readonly favoriteName = this.field('favoriteName');
  readonly tipIndex = this.field('tipIndex');
  readonly rewards = this.field('rewards');
  /**
   * Becomes null at a sign-out, unlike `rewards`, which becomes an empty list.
   */
  readonly walletRewards = this.field('walletRewards');
  readonly punchhUser = this.field('punchhUser');
  readonly curbsideArrivalOrders = this.field('curbsideArrivalOrders');

  /**
   * The type parameter ties the name to its field, so each stream has the type of that field and a
   * misspelt name fails to compile.
   */
  private field<F extends keyof AppState>(name: F) {
    return this.store.select(({ appState }) => appState[name]);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly confirmationPageViewed = this.field('confirmationPageViewed');
  readonly viewedRewards = this.field('viewedRewards');
  readonly viewedChallengeTab = this.field('viewedChallengeTab');
  readonly googleMap = this.field('googleMap');
  readonly globalMenu = this.field('globalMenu');
  readonly authenticationOauth = this.field('authenticationOauth');
  readonly authenticationOauthLoyalty = this.field('authenticationOauthLoyalty');
  readonly productRedirect = this.field('productRedirect');
  /**
   * Carries the modifier groups from `selectedProductModifiers`, not a product.
   */
  readonly selectedProduct = this.field('selectedProductModifiers');
  readonly errors = this.field('errors');
  readonly savedProducts = this.field('savedProducts');
  readonly redirect = this.field('redirect');
  readonly current = this.field('current');
  readonly kountSessionId = this.field('kountSessionId');
  readonly confirmAlert = this.field('confirmAlert');
  readonly userTip = this.field('userTip');
  readonly defaultTip = this.field('defaultTip');
  readonly loyaltyScheme = this.field('loyaltyScheme');
  readonly sessionmUser = this.field('sessionmUser');
  readonly loyaltyPoints = this.field('loyaltyPoints');
  readonly purchasableRewards = this.field('purchasableRewards');
  readonly inboxMessages = this.field('inboxMessages');
  readonly refreshed = this.field('refreshed');
  readonly declinedToOpenApp = this.field('declinedToOpenApp');
  readonly homepageBanner = this.field('homepageBanner');
  readonly cognitoUser = this.field('cognitoUser');
  readonly pendingAccountConfirmation = this.field('pendingAccountConfirmation');
  readonly riddleInTheDark = this.field('riddleInTheDark');
  readonly loyaltyChallenges = this.field('loyaltyChallenges');
  readonly orderVolumeErrorMoment = this.field('orderVolumeErrorMoment');
  readonly pushTokens = this.field('pushTokens');

  getStore() {
    return this.store.getStore();
  }
}
