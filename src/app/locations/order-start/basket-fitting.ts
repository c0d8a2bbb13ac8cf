import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import { loadPart } from '../../core/load-part';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { atStore, getNow } from '../../core/time/store-time';
import { AvailabilityService } from '../../menu/availability/availability.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';
import { Sheets } from '../../widgets/sheets/sheets';
import { fallbackTime } from './fallback-time';
import type { AttemptOptions, OrderAttempt } from './order-attempt';

const plainConfirmation = async () =>
  (await loadPart(() => import('./dialogs/item-availability-confirmation.component')))
    .ItemAvailabilityConfirmationComponent;

/** Makes the open order one that a restaurant can take: its time lies ahead, and its lines are sold there. */
@Injectable({ providedIn: 'root' })
export class BasketFitting {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly availability = inject(AvailabilityService);
  private readonly sheets = inject(Sheets);
  private readonly translate = inject(TranslateService);

  /** False when the guest would rather keep the order as it is, or has to begin anew. */
  async fit(store: Restaurant, attempt: OrderAttempt): Promise<boolean> {
    if (this.isReplacedAt(store)) return true;
    const isInTime = this.availability.validateTimeIsFuture(this.basket);
    if (!isInTime && !(await this.setAsap(store))) return this.wipeBasketAndStartOver();

    const lines = await this.availability.checkForUnavailableProducts(store);
    if (!lines.length) return true;
    if (attempt.hasLeft() || !(await this.openConfirmationModal(lines, attempt))) return false;
    const gone = await this.availability.removeItems(lines);
    if (!gone.length) throw new Error(this.text('Error.order_not_started'));
    if (!(await this.fitTime(store))) return this.wipeBasketAndStartOver();
    return this.fit(store, attempt);
  }

  /** A new order begins there, whatever the old one was. */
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

  private async wipeBasketAndStartOver(): Promise<false> {
    await ask(this.store, {
      title: this.text('Error.something_wrong'),
      description: [this.text('Error.something_wrong_transferring_basket')],
      button: this.text('Common.Labels.Okay'),
    });
    this.actions.clearBasket();
    return false;
  }

  private text(key: string): string {
    return this.translate.instant(key);
  }

  private get basket() {
    return this.store.getValue().appState.basket;
  }
}

/** False when the backend refuses, which it gives a reason for. Without an answer the order stays as it is. */
async function isAccepted(change: Promise<unknown>): Promise<boolean> {
  try {
    await change;
    return true;
  } catch (failure) {
    if (extractErrorMessage(failure)) return false;
    throw failure;
  }
}
