import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import { lazyView } from '../../core/load-part';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { atStore, getNow } from '../../core/time/store-time';
import { AvailabilityService } from '../../menu/availability/availability.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { Sheets } from '../../widgets/sheets/sheets';
import type { AttemptOptions, OrderAttempt } from './order-attempt';
import { fallbackTime } from './rules/fallback-time';
import { findMissingLines } from './rules/order-changes';

/** "declined": the guest would rather keep the order as it is. "noTime": every time was refused for it. */
export type Fit = 'fits' | 'declined' | 'noTime';

const plainConfirmation = lazyView(
  () => import('./dialogs/item-availability-confirmation.component'),
  'ItemAvailabilityConfirmationComponent',
);

/** Makes the open order one that a restaurant can take: its time lies ahead, and its lines are sold there. */
@Injectable({ providedIn: 'root' })
export class BasketFitting {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly availability = inject(AvailabilityService);
  private readonly sheets = inject(Sheets);
  private readonly translate = inject(TranslateService);

  async fit(store: Restaurant, attempt: OrderAttempt): Promise<Fit> {
    if (this.isReplacedAt(store)) return 'fits';
    const isInTime = this.availability.validateTimeIsFuture(this.basket);
    if (!isInTime && !(await this.setAsap(store))) return 'noTime';

    const lines = await this.availability.checkForUnavailableProducts(store);
    if (!lines.length) return 'fits';
    if (attempt.hasLeft() || !(await this.openConfirmationModal(lines, attempt))) return 'declined';
    const held = this.basket?.products;
    const gone = await this.availability.removeItems(lines);
    if (!gone.length) throw new Error(this.translate.instant('Error.order_not_started'));
    attempt.agreedRemovals.push(...findMissingLines(held, this.basket?.products));
    return (await this.fitTime(store)) ? this.fit(store, attempt) : 'noTime';
  }

  /** True when a new order will begin at the restaurant, so that there is nothing to fit. */
  private isReplacedAt({ id }: Restaurant): boolean {
    const { basket } = this;
    return !basket || (basket.isEmpty() && !sameId(basket.vendorid, id));
  }

  private async fitTime(store: Restaurant): Promise<boolean> {
    if (this.isReplacedAt(store) || this.availability.checkStoreIsOpen(store)) return true;
    return store.isOpenForBusiness() ? this.setAsap(store) : this.setTimeWanted(store);
  }

  private async setAsap(store: Restaurant): Promise<boolean> {
    return (await isAccepted(this.actions.setAsap())) || this.setTimeWanted(store);
  }

  private async setTimeWanted(store: Restaurant): Promise<boolean> {
    const ranges = store.getBusinessHours()?.ranges ?? [];
    const time = fallbackTime(ranges, atStore(getNow(), store), this.basket?.earliestreadytime);
    if (!time || !store.supportedtimemodes?.includes('advance')) return false;
    return isAccepted(this.actions.setTimeWanted(atStore(time, store)));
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

/** False when the backend refuses with a reason. Any other failure is thrown, so that the order stays as it is. */
async function isAccepted(change: Promise<unknown>): Promise<boolean> {
  try {
    await change;
    return true;
  } catch (failure) {
    if (extractErrorMessage(failure)) return false;
    throw failure;
  }
}
