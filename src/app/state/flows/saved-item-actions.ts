/*
 * Reads and changes the lists that the ordering backend stores for the guest. A read goes through
 * `readForGuest` under the name of its state action and hands `force` on to the ordering service.
 * A change goes through `written`, which sends it and then runs the matching read with `force`
 * set. No method here edits a list by itself, so what a changing method resolves with comes from
 * that read.
 */
import { extractErrorMessage } from '../../core/http/failures';
import type { Basket } from '../../core/models/basket/basket';
import type { SavedProduct, SavedProductItem } from '../../core/models/menu/menu-parts';
import type { FavoriteOrder } from '../../core/models/order/favorite-order';
import type { Order } from '../../core/models/order/order';
import type { SavedBillingAccount } from '../../core/models/payment/payment';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { AppAction } from '../app/app-state-reducer';
import { HandoffActions } from './handoff-actions';

/** What the ordering backend keeps for a guest: favourite orders, saved products, addresses and cards. */
export abstract class SavedItemActions extends HandoffActions {
  getFavoriteOrders(force = false): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.readForGuest('FAVORITE_ORDERS', () =>
      this.oloOrderingService.favoriteOrders(this.guest, force),
    );
  }

  addFavoriteBasket(basket: Basket, name: string): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.written(
      () => this.oloOrderingService.addFavoriteOrder(this.guest, basket, name),
      () => this.getFavoriteOrders(true),
    );
  }

  deleteFavoriteOrder(favorite: FavoriteOrder): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.written(
      () => this.oloOrderingService.deleteFavoriteOrder(this.guest, favorite),
      () => this.getFavoriteOrders(true),
    );
  }

  /** Saves a placed order as a favourite, without what can no longer be had. The guest's basket stays as it is. */
  addFavoriteOrder(order: Order, name: string): Promise<AppAction<'FAVORITE_ORDERS'>> {
    return this.recorded(async () => {
      // The alert covers both steps, creating the basket and saving it as a favourite. The failure
      // is thrown on afterwards, so the caller must still handle it.
      try {
        // This basket only carries the order's contents into the favourite. It is not dispatched
        // here.
        const basket = await this.oloOrderingService.createBasketFromOrder(order, this.guest, true, true);
        // Without `await`, a rejection of `addFavoriteBasket` would bypass the `catch` below and
        // no alert would open.
        return await this.addFavoriteBasket(basket, name);
      } catch (failure) {
        const reason = extractErrorMessage(failure) ?? 'Unable to add favorite order.';
        this.openAlertModalWith('Error', reason, 'Okay');
        throw failure;
      }
    });
  }

  getSavedProducts(force = false): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.readForGuest('SAVED_PRODUCTS', async () => {
      // The reply wraps the list in an object, and only the list itself is passed on.
      const { savedproducts } = await this.oloOrderingService.getSavedProducts(this.guest, force);
      return savedproducts;
    });
  }

  addSavedProduct(product: SavedProductItem): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.written(
      () => this.oloOrderingService.addSavedProduct(this.guest, product),
      () => this.getSavedProducts(true),
    );
  }

  deleteSavedProduct(product: SavedProduct): Promise<AppAction<'SAVED_PRODUCTS'>> {
    return this.written(
      () => this.oloOrderingService.deleteSavedProduct(this.guest, product),
      () => this.getSavedProducts(true),
    );
  }

  /**
   * Waits for the read but drops its action, so callers learn only that it has finished.
   * `deleteUserDeliveryAddress` therefore resolves with nothing, too.
   */
  async getUserAddresses(force = false): Promise<void> {
    await this.readForGuest('USER_ADDRESSES', () =>
      this.oloOrderingService.deliveryAddresses(this.guest, force),
    );
  }

  deleteUserDeliveryAddress(address: SavedDeliveryAddress): Promise<void> {
    return this.written(
      () => this.oloOrderingService.deleteDeliveryAddress(this.guest, address),
      () => this.getUserAddresses(true),
    );
  }

  async getUserBillingAccounts(force = false): Promise<void> {
    await this.readForGuest('USER_BILLING_ACCOUNTS', () =>
      this.oloOrderingService.billingAccounts(this.guest, force),
    );
  }

  deleteUserBillingAccount(account: SavedBillingAccount): Promise<void> {
    return this.written(
      () => this.oloOrderingService.deleteBillingAccount(this.guest, account),
      () => this.getUserBillingAccounts(true),
    );
  }

  /** A change, and then the list as the backend has it. */
  private written<T>(write: () => Promise<unknown>, reload: () => Promise<T>): Promise<T> {
    // The order matters: a reload beside the change could still return the old list. When `write`
    // fails, `reload` doesn't run. When `reload` fails, the change has already been made, so a
    // failure from here is no proof that nothing was changed.
    return this.recorded(async () => {
      await write();
      return reload();
    });
  }
}
