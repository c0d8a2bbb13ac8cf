import type { Basket } from '../../core/models/basket/basket';
import { lineAgain } from './line-requests';
import { answersAgain, modeAgain } from './basket-renewal';
import { BasketStartActions } from './basket-start-actions';

/** Keeps the open order when the guest signs in or out. */
export abstract class BasketActions extends BasketStartActions {
  /**
   * Creates the basket again for whoever is signed in now, as a basket belongs to the guest it was created for.
   * Never fails: what the backend refuses is recorded, and signing in or out goes on. A basket that was just
   * ordered stays as it is.
   */
  initializeBasket(): Promise<void> {
    // One at a time: two at once would each start from a basket that the other is still filling.
    this.renewal = this.renewal.then(() => this.renew()).catch((failure) => this.errors(failure));
    return this.renewal;
  }

  private async renew(): Promise<void> {
    const { basket: held, lastSessionOrder } = this.appState;
    if (!held || held.id === lastSessionOrder?.basket?.id) return;
    // The last run's basket was kept without its lines.
    if (!held.products) await this.getBasket(true);
    const { basket: old } = this.appState;
    if (!old?.products) return;
    const failures: unknown[] = [];
    for (const step of this.stepsFrom(old)) {
      await step().catch((failure) => failures.push(...[failure].flat()));
      const { basket } = this.appState;
      if (!basket || basket === old) break;
    }
    // Better the former guest's basket than none of the lines.
    if (old.products.length && !this.appState.basket?.products?.length) this.setBasket(old);
    if (failures.length) this.errors(failures);
  }

  private stepsFrom(old: Basket): (() => Promise<unknown>)[] {
    const lines = old.products!.map(lineAgain);
    return [
      () => this.createBasket(old.vendorid),
      async () => old.timewanted && this.setTimeWanted(old.timewanted),
      () => this.handOver(modeAgain(old), old.deliveryaddress),
      async () => old.inManualFireMode() && this.setTimeWanted(null, true),
      async () => lines.length && this.addLines(lines),
      async () => old.coupon && this.applyCoupon(old.coupon.couponcode),
      () => this.answerAgain(old),
    ];
  }

  private async answerAgain(old: Basket) {
    const { id } = this.basket;
    await this.asyncForEach(answersAgain(old, this.basket), (field) => this.setCustomField(field, id));
  }
}
