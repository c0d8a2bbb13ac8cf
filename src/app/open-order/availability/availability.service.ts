import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../core/clients/location-client';
import type { AvailabilityWindow } from '../../core/models/menu/availability-window';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { Basket } from '../../core/models/basket/basket';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { DateTime } from '../../core/time/date-time';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';
import * as windows from './availability-texts';
import { BasketWatch } from './basket-watch';
import { isOpenFor, isTooLate, wantedAt } from './opening';
import { removeLines } from './remove-lines';

type Maybe<T> = T | null | undefined;

/** What can be ordered where and when, asked for the open order. */
@Injectable({ providedIn: 'root' })
export class AvailabilityService {
  /** Whether the restaurant that was checked last is closed at the order's time. */
  locationIsClosed = false;
  /** The product page leaves the name of what it added here; the menu says it and clears it. */
  lastItemAdded: string | null = null;

  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly locations = inject(ZenmurLocationService);

  constructor() {
    inject(BasketWatch);
  }

  /** Whether a restaurant is open for the order, at the order's time unless another one is given. */
  checkStoreIsOpen(store: Maybe<Restaurant>, time?: DateTime): boolean {
    const { basket } = this;
    return Boolean(basket && store && isOpenFor(basket, store, time ?? wantedAt(basket, store)));
  }

  /** The lines of the order that a restaurant can't make at the order's time; its opening hours don't matter. */
  async checkForUnavailableProducts(store?: Restaurant, basket = this.basket): Promise<BasketProduct[]> {
    if (store) this.locationIsClosed = !this.checkStoreIsOpen(store);
    if (!basket?.products?.length) return [];
    const there = await this.withMenu(store ?? this.selectedLocation);
    return basket.products.filter(
      ({ categoryProduct }) => categoryProduct?.isAvailable(basket, there) === false,
    );
  }

  /** False once the time that the guest chose has passed. */
  validateTimeIsFuture(basket: Maybe<Basket>): boolean {
    return !basket || !isTooLate(basket);
  }

  /** Takes lines out of the order and gives the names of those that are gone. */
  removeItems(lines: BasketProduct[]): Promise<string[]> {
    return removeLines(this.actions, lines);
  }

  /** When a product is on offer at the chosen restaurant, days with the same hours together. */
  returnNewRanges(ranges: Maybe<AvailabilityWindow[]>): AvailabilityWindow[] | undefined {
    return windows.returnNewRanges(this.selectedLocation, ranges);
  }

  /** "Available Monday - Friday 7:00am to Noon"; no text when the window is for other restaurants. */
  parseAvailablitityDays(range: AvailabilityWindow): string | undefined {
    return windows.parseAvailablitityDays(this.selectedLocation, range);
  }

  get basket() {
    return this.store.getValue().appState.basket;
  }

  get selectedLocation() {
    return this.store.getValue().appState.selectedLocation;
  }

  /** Restaurants of a search come without their menus. */
  private async withMenu(store: Maybe<Restaurant>): Promise<Maybe<Restaurant>> {
    return store?.id && !store.menu ? this.locations.location(store.id) : store;
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly doRangesApply = windows.doRangesApply;
  readonly parseAvailablitityTimes = windows.parseAvailablitityTimes;

  private readonly alerts = inject(Alerts);

  /**
   * Whether a product can be had at a restaurant, the chosen one unless another is given. Without an order it can.
   * `isAsap` asks about the present also for an order that is for later, `ignoresHours` about the menu alone.
   */
  async itemAvailableNow(
    store?: Maybe<Restaurant>,
    product?: Maybe<CategoryProduct>,
    time?: DateTime,
    isAsap = false,
    ignoresHours = false,
  ): Promise<boolean> {
    const { basket } = this;
    if (!basket) return true;
    const there = await this.withMenu(store ?? this.selectedLocation);
    const moment = time ?? (isAsap ? basket.getCurrentTime() : undefined);
    if (!ignoresHours && !this.checkStoreIsOpen(there, moment)) return false;
    return product ? Boolean(product.isAvailable(basket, there)) : ignoresHours;
  }

  /** Says why a product can't join the order: it, or one that is in there already, is only sold alone. */
  notifyExclusiveIsStandAlone(product: CategoryProduct): void {
    const alone = product.isExclusive ? product : this.basket?.exclusiveProduct();
    const advice = product.isExclusive
      ? ' Please remove all other items from your cart and complete as two separate transactions.'
      : 'Please complete your order as two separate transactions.';
    void this.alerts.ask({
      title: `Unable to add ${product.name}`,
      description: `We're sorry, the ${alone?.name ?? 'selected item'} must be ordered as a standalone item. ${advice}`,
      button: 'Okay',
    });
  }
}
