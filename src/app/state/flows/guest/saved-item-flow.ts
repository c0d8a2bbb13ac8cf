import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage } from '../../../core/http/failures';
import type { SavedDeliveryAddress } from '../../../core/models/account/saved-address';
import type { Basket } from '../../../core/models/basket/basket';
import type { SavedProduct, SavedProductItem } from '../../../core/models/menu/menu-parts';
import type { FavoriteOrder } from '../../../core/models/order/favorite-order';
import type { Order } from '../../../core/models/order/order';
import type { SavedBillingAccount } from '../../../core/models/payment/payment';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { environment } from '../../../core/settings/environment';
import type { AppAction } from '../../store-actions';
import { AlertFlow } from '../alerts/alert-flow';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LoyaltyFlow } from './loyalty-flow';

interface ProfileWithFavorite {
  user_profile?: { favorite_location_1?: string };
}

/** What the ordering backend keeps for a guest: favourite orders and restaurants, saved products, addresses and cards. */
@Injectable({ providedIn: 'root' })
export class SavedItemFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly alerts = inject(AlertFlow);
  private readonly loyalty = inject(LoyaltyFlow);

  getFavoriteOrders(force = false): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.failures.loadForGuest('FAVORITE_ORDERS', () =>
      this.ordering.favoriteOrders(this.state.requireGuest(), force),
    );
  }

  addFavoriteBasket(basket: Basket, name: string): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.writeAndReload(
      () => this.ordering.addFavoriteOrder(this.state.requireGuest(), basket, name),
      () => this.getFavoriteOrders(true),
    );
  }

  deleteFavoriteOrder(favorite: FavoriteOrder): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.writeAndReload(
      () => this.ordering.deleteFavoriteOrder(this.state.requireGuest(), favorite),
      () => this.getFavoriteOrders(true),
    );
  }

  /** Saves a placed order as a favourite, without what can no longer be had. The guest's basket stays as it is. */
  addFavoriteOrder(order: Order, name: string): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.failures.recordOnFailure(async () => {
      try {
        const basket = await this.ordering.createBasketFromOrder(
          order,
          this.state.requireGuest(),
          true,
          true,
        );
        return await this.addFavoriteBasket(basket, name);
      } catch (failure) {
        const reason = extractErrorMessage(failure) ?? 'Unable to add favorite order.';
        this.alerts.openAlertModalWith('Error', reason, 'Okay');
        throw failure;
      }
    });
  }

  getSavedProducts(force = false): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.failures.loadForGuest('SAVED_PRODUCTS', async () => {
      const { savedproducts } = await this.ordering.getSavedProducts(this.state.requireGuest(), force);
      return savedproducts;
    });
  }

  addSavedProduct(product: SavedProductItem): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.writeAndReload(
      () => this.ordering.addSavedProduct(this.state.requireGuest(), product),
      () => this.getSavedProducts(true),
    );
  }

  deleteSavedProduct(product: SavedProduct): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.writeAndReload(
      () => this.ordering.deleteSavedProduct(this.state.requireGuest(), product),
      () => this.getSavedProducts(true),
    );
  }

  async getUserAddresses(force = false): Promise<void> {
    await this.failures.loadForGuest('USER_ADDRESSES', () =>
      this.ordering.deliveryAddresses(this.state.requireGuest(), force),
    );
  }

  deleteUserDeliveryAddress(address: SavedDeliveryAddress): Promise<void> {
    return this.writeAndReload(
      () => this.ordering.deleteDeliveryAddress(this.state.requireGuest(), address),
      () => this.getUserAddresses(true),
    );
  }

  async getUserBillingAccounts(force = false): Promise<void> {
    await this.failures.loadForGuest('USER_BILLING_ACCOUNTS', () =>
      this.ordering.billingAccounts(this.state.requireGuest(), force),
    );
  }

  deleteUserBillingAccount(account: SavedBillingAccount): Promise<void> {
    return this.writeAndReload(
      () => this.ordering.deleteBillingAccount(this.state.requireGuest(), account),
      () => this.getUserBillingAccounts(true),
    );
  }

  async getUserFavoriteLocations(force = false): Promise<void> {
    await this.failures.loadForGuest('USER_FAVORITE_LOCATIONS', async () => {
      const favorites = await this.ordering.favoriteLocations(this.state.requireGuest(), force);
      const external = await this.findExternalFavorite();
      return external ? [external, ...favorites] : favorites;
    });
  }

  addFavoriteLocation(store: Restaurant): Promise<void> {
    return this.writeAndReload(
      () => this.ordering.addFavoriteLocation(this.state.requireGuest(), store),
      () => this.getUserFavoriteLocations(true),
    );
  }

  deleteFavoriteLocation(store: Restaurant): Promise<void> {
    return this.writeAndReload(
      () => this.ordering.deleteFavoriteLocation(this.state.requireGuest(), store),
      () => this.getUserFavoriteLocations(true),
    );
  }

  private writeAndReload<T>(write: () => Promise<unknown>, reload: () => Promise<T>): Promise<T> {
    return this.failures.recordOnFailure(async () => {
      await write();
      return reload();
    });
  }

  /** The favourite restaurant in the guest's loyalty profile, where the loyalty service keeps one. */
  private async findExternalFavorite(): Promise<Restaurant | undefined> {
    const { sessionm, ssoProvider, loyaltyProvider } = environment;
    if (!sessionm) return undefined;
    const known = ssoProvider === 'SESSIONM' && (await this.findFavoriteIn(this.state.current.sessionmUser));
    if (loyaltyProvider !== 'SESSIONM') return known || undefined;
    const profile = this.loyalty.getSessionMUser().then((user) => this.findFavoriteIn(user));
    // When the profile can't be read, the favourite known from before holds.
    return (await profile.catch(() => undefined)) ?? (known || undefined);
  }

  private async findFavoriteIn(profile: unknown): Promise<Restaurant | undefined> {
    const reference = (profile as ProfileWithFavorite | null | undefined)?.user_profile?.favorite_location_1;
    const store = reference && (await this.locationService.locationByRef(reference));
    if (store) store.externalFavorite = true;
    return store || undefined;
  }
}
