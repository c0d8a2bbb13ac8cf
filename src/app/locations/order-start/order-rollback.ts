import { Injectable, inject } from '@angular/core';
import type { Basket } from '../../core/models/basket/basket';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import {
  findMissingAnswers,
  findMissingLines,
  hasLostDiscount,
  hasLostTip,
  hasSameHandoff,
  hasSameWantedTime,
} from './rules/order-changes';

/** What the guest had when a start began. */
export interface OrderSnapshot {
  basket?: Basket | null;
  selectedLocation?: Restaurant | null;
}

/**
 * Undoes what a start that came to nothing did to the guest's order. Each step is tried once and never rejects: what
 * could not be undone shows in the basket afterwards, and `ChangeNotice` tells it.
 */
@Injectable({ providedIn: 'root' })
export class OrderRollback {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);

  async restore({ basket: before, selectedLocation }: OrderSnapshot): Promise<void> {
    if (before) await this.restoreBasket(before);
    else if (this.state.basket?.isEmpty()) this.actions.clearBasket();
    await this.restoreChoice(selectedLocation);
    this.actions.clearNonTransferable();
  }

  private async restoreBasket(before: Basket): Promise<void> {
    const isBack = () => sameId(this.state.basket?.vendorid, before.vendorid);
    await this.tryStep(() => (isBack() ? undefined : this.actions.transferBasket(before.vendorid)));
    // The mode, the time and the lines' ids are those of that restaurant.
    if (!isBack()) return;
    await this.tryStep((now) => this.restoreHandoff(before, now));
    await this.tryStep((now) => this.restoreTime(before, now));
    // The mode and the time decide what is sold, and the lines decide whether a discount applies.
    await this.tryStep((now) => this.restoreLines(before, now));
    // A bag that lost its last line was replaced by a new one, which has none of these.
    await this.tryStep((now) => this.restoreDiscount(before, now));
    await this.tryStep((now) => this.restoreTip(before, now));
    await this.tryStep((now) => this.restoreAnswers(before, now));
  }

  private async restoreHandoff(before: Basket, now: Basket): Promise<void> {
    const { deliverymode, deliveryaddress } = before;
    if (!deliverymode || hasSameHandoff(before, now)) return;
    if (before.isPickup() || !deliveryaddress) await this.actions.setDeliveryMode(deliverymode);
    else if (before.isDispatch()) await this.actions.makeDispatch(deliveryaddress);
    else await this.actions.makeDelivery(deliveryaddress);
  }

  private async restoreTime(before: Basket, now: Basket): Promise<void> {
    if (before.timemode === now.timemode && hasSameWantedTime(before, now)) return;
    if (before.inManualFireMode()) await this.actions.setTimeWanted(before.timewanted, true);
    else if (before.timewanted) await this.actions.setTimeWanted(before.timewanted);
    else await this.actions.setAsap();
  }

  private async restoreLines(before: Basket, now: Basket): Promise<void> {
    const missing = findMissingLines(before.products, now.products);
    if (missing.length) await this.actions.addToBasket(missing.map(this.actions.copyLine));
  }

  private async restoreDiscount(before: Basket, now: Basket): Promise<void> {
    if (!hasLostDiscount(before, now)) return;
    if (before.coupon) await this.actions.applyCoupon(before.coupon.couponcode);
    else await this.actions.applyReward(before.appliedrewards![0]);
  }

  private async restoreTip(before: Basket, now: Basket): Promise<void> {
    if (hasLostTip(before, now)) await this.actions.applyTip(this.state.tipIndex, before.tip);
  }

  private async restoreAnswers(before: Basket, now: Basket): Promise<void> {
    for (const field of findMissingAnswers(before, now)) await this.actions.setCustomField(field, now.id);
  }

  /** While there is an order, its restaurant is the chosen one, wherever it has ended up. */
  private async restoreChoice(before?: Restaurant | null): Promise<void> {
    const { basket, selectedLocation } = this.state;
    const id = basket?.vendorid ?? before?.id;
    if (!id) return this.actions.clearSelectedLocation();
    if (sameId(id, selectedLocation?.id)) return;
    // The next read of the basket chooses its restaurant again.
    await this.actions.setLocation(before && sameId(id, before.id) ? before : id).catch(() => {});
  }

  /** Skipped once the basket is gone. A step that failed may have been carried out all the same, so it reads again. */
  private async tryStep(step: (now: Basket) => Promise<unknown> | undefined): Promise<void> {
    const { basket } = this.state;
    if (basket) await step(basket)?.catch(() => this.actions.getBasket(true));
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
