/*
 * Gives screens one injectable object whose members are mostly methods of other services, bound to
 * their owners so they can be passed around or called from a template without losing `this`. A
 * call goes straight through to the collaborator, which keeps the state: running cancellations,
 * for example, are joined inside `PlacedOrderChanges`. Field initialisers run from top to bottom,
 * so each injected collaborator has to stand above the fields that bind its methods. Only loading
 * a menu, setting a delivery address and toggling a popover have logic of their own here.
 */
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { Order } from '../core/models/order/order';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { getFullAddress } from '../open-order/address-line';
import { AppStateActions } from '../state/app/app-state-actions';
import { GuestOrders } from '../widgets/page/guest-orders';
import { BasketRefill } from './basket-refill';
import { FavoriteOrders } from './favorite-orders';
import { findHandoffInstructions, hiddenProduct } from './order-rules';
import { OrderTexts } from './order-texts';
import { PlacedOrderChanges } from './placed-order-changes';
import { Reorder, bagPath } from './reorder';

/** What screens know and do about placed and favourite orders: an index over the collaborators beside it. */
@Injectable({ providedIn: 'root' })
export class OrderService {
  private readonly actions = inject(AppStateActions);
  private readonly orders = inject(GuestOrders);
  private readonly reorder = inject(Reorder);
  private readonly changes = inject(PlacedOrderChanges);
  private readonly favorites = inject(FavoriteOrders);
  private readonly texts = inject(OrderTexts);

  /**
   * The method is looked up once, at construction, so replacing `refresh` on the collaborator
   * later, as a test spy might, doesn't reach this field.
   */
  readonly doRefresh = this.orders.refresh.bind(this.orders);

  // Ordering again
  readonly orderAgain = this.reorder.orderAgain.bind(this.reorder);

  // Changing a placed order
  readonly cancelOrder = this.changes.cancelOrder.bind(this.changes);
  /**
   * Resolves to false when the guest declines, but rejects when the backend refuses, after the
   * guest has been told.
   */
  readonly modifyOrder = this.changes.modifyOrder.bind(this.changes);

  // Favourites
  readonly isFavorite = this.favorites.isFavorite.bind(this.favorites);
  readonly toggleFavorite = this.favorites.toggleFavorite.bind(this.favorites);
  readonly deleteFavoriteOrder = this.favorites.deleteFavoriteOrder.bind(this.favorites);

  // When and where
  readonly getDateForOrder = this.texts.getDateForOrder.bind(this.texts);
  readonly canDisplayArrivalNotificationButton = this.texts.canDisplayArrivalNotificationButton.bind(
    this.texts,
  );
  /**
   * A plain function that needs no `this`, so it is exposed without binding.
   */
  readonly findHandoffInstructions = findHandoffInstructions;
  readonly hiddenProduct = hiddenProduct;

  async fetchSelectedMenu(store: Restaurant | null | undefined): Promise<void> {
    // Without a store this resolves at once; a failing request rejects to the caller.
    if (store) await this.actions.getMenu(store);
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly router = inject(Router);
  private readonly refill = inject(BasketRefill);

  readonly alertUserHasBasket = this.reorder.alertUserHasBasket.bind(this.reorder);
  readonly createBasketFromOrder = this.reorder.createBasketFromOrder.bind(this.reorder);
  /**
   * Meant for a rejection of `createBasketFromOrder`, together with the same order. A failure
   * numbered 250, for instance, asks the guest and on yes tries again with `proceed` set to true.
   */
  readonly processCreateBasketError = this.reorder.processCreateBasketError.bind(this.reorder);
  readonly createBasketFromProductList = this.refill.createBasketFromProductList.bind(this.refill);
  readonly getNonTransferableItems = this.refill.getNonTransferableItems.bind(this.refill);
  readonly updateBasket = this.refill.updateBasket.bind(this.refill);
  readonly promptErrors = this.refill.promptErrors.bind(this.refill);
  /**
   * Read once at construction: this stays the array the collaborator held then, so it shows later
   * changes only if they are made in place.
   */
  readonly itemsnottransferred: readonly string[] = this.refill.itemsnottransferred;
  readonly favoriteOf = this.favorites.favoriteOf.bind(this.favorites);
  readonly favoriteThisOrder = this.favorites.favoriteThisOrder.bind(this.favorites);
  readonly addToFavorite = this.favorites.addToFavorite.bind(this.favorites);
  readonly findAssociatedFav = this.favorites.findAssociatedFav.bind(this.favorites);
  readonly timeTilReady = this.texts.timeTilReady.bind(this.texts);
  readonly getHandoffType = this.texts.getHandoffType.bind(this.texts);
  readonly getFullAddress = getFullAddress;

  /** Puts the order's delivery address on the basket just made from it, and shows the bag, also when it is refused. */
  async setDelivery({ deliveryaddress }: Order): Promise<void> {
    // `Reorder.setDelivery` catches a failed request and resolves, which is why the navigation
    // below still runs.
    if (deliveryaddress) await this.reorder.setDelivery(deliveryaddress);
    await this.router.navigateByUrl(bagPath);
  }

  /**
   * Content is required even to close: without it, an open popover stays open.
   */
  togglePopover<Content>(holder?: { popover?: Popover<Content> } | null, content?: Content): void {
    if (!holder?.popover || !content) return;
    if (holder.popover.isOpen()) holder.popover.close();
    else holder.popover.open(content);
  }
}

// The platform's interface: nothing in this app uses what follows.

interface Popover<Content> {
  isOpen(): boolean;
  open(content: Content): void;
  close(): void;
}
