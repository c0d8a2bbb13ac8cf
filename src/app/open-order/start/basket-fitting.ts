import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { provesNothing } from '../../core/http/failures';
import { lazyView } from '../../core/load-part';
import { Basket } from '../../core/models/basket/basket';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { findMissingLines } from '../../core/ordering/order-contents';
import { atStore, getNow } from '../../core/time/store-time';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { Sheets } from '../../widgets/sheets/sheets';
import { AvailabilityService } from '../availability/availability.service';
import type { AttemptOptions, OrderAttempt } from './order-attempt';
import { fallbackTime } from './rules/fallback-time';

const plainConfirmation = lazyView(
  () => import('./dialogs/item-availability-confirmation.component'),
  'ItemAvailabilityConfirmationComponent',
);

/** Makes the open order one that a restaurant can take: its lines are sold there, and its time lies ahead. */
@Injectable({ providedIn: 'root' })
export class BasketFitting {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly availability = inject(AvailabilityService);
  private readonly sheets = inject(Sheets);
  private readonly translate = inject(TranslateService);

  /**
   * Leaves out what the restaurant can't make, once the guest agrees. False when the guest would rather keep the order as
   * it is.
   */
  async fitLines(store: Restaurant, attempt: OrderAttempt): Promise<boolean> {
    const { basket } = this;
    // A new order will begin there.
    if (!basket || (basket.isEmpty() && !sameId(basket.vendorid, store.id))) return true;
    const lines = await this.availability.checkForUnavailableProducts(store, this.planTime(basket, store));
    if (!lines.length) return true;
    if (attempt.hasLeft() || !(await this.openConfirmationModal(lines, attempt))) return false;
    const gone = await this.availability.removeItems(lines);
    if (!gone.length) throw new Error(this.translate.instant('Error.order_not_started'));
    attempt.agreedRemovals.push(...findMissingLines(basket.products, this.basket?.products));
    return this.fitLines(store, attempt);
  }

  /** At the restaurant that has the order now: as soon as possible in place of a time that has passed, or else later. */
  async renewTime(store: Restaurant): Promise<void> {
    if (this.availability.validateTimeIsFuture(this.basket)) return;
    await this.actions.startSteps.setAsap().catch(async (failure) => {
      const time = this.findLaterTime(store);
      if (provesNothing(failure) || !time) throw failure;
      await this.actions.startSteps.setTimeWanted(atStore(time, store));
    });
  }

  /** The order with the time that it will have at the restaurant. Nothing is sent. */
  private planTime(basket: Basket, store: Restaurant): Basket {
    if (this.availability.validateTimeIsFuture(basket)) return basket;
    const timewanted = store.isOpenForBusiness() ? undefined : this.findLaterTime(store);
    const timemode = timewanted ? Basket.LATER : Basket.ASAP;
    return Object.assign(new Basket(), basket, { timewanted, timemode });
  }

  private findLaterTime(store: Restaurant) {
    const ranges = store.getBusinessHours()?.ranges ?? [];
    const time = fallbackTime(ranges, atStore(getNow(), store), this.basket?.earliestreadytime);
    return store.supportedtimemodes?.includes('advance') ? time : undefined;
  }

  /** True when the lines may go. */
  private async openConfirmationModal(
    invalids: BasketProduct[],
    { confirmationDialog, dialogOptions }: AttemptOptions,
  ): Promise<boolean> {
    const view = await (confirmationDialog ?? plainConfirmation)();
    const options = { id: 'ItemAvailConf', componentProps: { invalids } };
    const { data } = await this.sheets.open(view, options, dialogOptions);
    return data === true;
  }

  private get basket() {
    return this.store.getValue().appState.basket;
  }
}
