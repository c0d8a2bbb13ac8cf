import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { contentsOf } from '../../../core/ordering/order-contents';
import type { OrderSnapshot } from '../../app/order-inputs';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';
import { HeldBasket } from './held-basket';
import { OrderFilling } from './order-filling';

/** Puts the order back as it was before a start that came to nothing. */
@Injectable({ providedIn: 'root' })
export class OrderRollback {
  private readonly state = inject(FlowState);
  private readonly ordering = inject(OloOrderingService);
  private readonly locations = inject(LocationFlow);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);
  private readonly filling = inject(OrderFilling);

  /** Never fails, and ends at the first step that nobody answers: what is not back shows in the basket afterwards. */
  async restoreOrder({ basket: before, selectedLocation }: OrderSnapshot): Promise<void> {
    const { basket: now } = this.state.current;
    if (!before && now?.isEmpty()) this.state.dispatch('SET_BASKET', null);
    if (before && now && !this.held.isPaid(now)) await this.bringBack(now, before);
    await this.restoreChoice(selectedLocation);
    this.state.dispatch('CLEAR_NON_TRANSFERABLE', null);
  }

  private async bringBack(now: Basket, before: Basket): Promise<void> {
    try {
      const isAway = !sameId(now.vendorid, before.vendorid);
      const home = isAway ? await this.ordering.transfer(now, before.vendorid) : now;
      const { basket, failure } = await this.filling.fill(home, contentsOf(before));
      if (basket !== now) {
        this.succession.note(now, basket);
        this.held.publishReply(now, basket);
      }
      if (failure) throw failure;
    } catch {
      // The backend may have carried the step out all the same.
      await this.reads.catchUp();
    }
  }

  /** While there is an order, its restaurant is the chosen one, wherever it has ended up. */
  private async restoreChoice(former?: Restaurant | null): Promise<void> {
    const { basket } = this.state.current;
    const isOwn = !basket || sameId(basket.vendorid, former?.id);
    if (isOwn && former?.menu) this.locations.choose(former);
    else if (basket) await this.locations.chooseFor(basket);
    else this.state.dispatch('SET_LOCATION', former);
  }
}
