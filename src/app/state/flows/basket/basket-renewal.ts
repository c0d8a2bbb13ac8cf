import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { isRefusedForGood } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import { BasketOrigin } from '../../../core/models/enums';
import { StartOrderEvent } from '../../../core/models/events/events';
import { EventStateActions } from '../../events/event-state-actions';
import { AlertFlow } from '../alerts/alert-flow';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';
import { HandoffFlow } from './handoff-flow';
import { HeldBasket } from './held-basket';
import { copyLine, refusedLinesOf } from './line-requests';
import { carryOverAnswers, findClosestMode } from './renewal-rules';

/**
 * Creates the open basket again for whoever is signed in now, as a basket belongs to the guest it was created for.
 * The copy is published only when it is complete: until then a failure or a reload finds the old basket.
 */
@Injectable({ providedIn: 'root' })
export class BasketRenewal {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly events = inject(EventStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly alerts = inject(AlertFlow);
  private readonly locations = inject(LocationFlow);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);
  private readonly handoff = inject(HandoffFlow);
  private readonly translate = inject(TranslateService);

  /** Never fails: what goes wrong is recorded, and signing in or out goes on. A paid basket stays as it is. */
  async initializeBasket(): Promise<void> {
    if (!this.state.current.basket || this.held.isPaid()) return;
    await this.failures
      .recordOnFailure(() => this.renew(), 'The basket could not be created again: ')
      .catch(() => {});
  }

  /**
   * Leaves no former guest's basket in the store, or fails unrecorded, with the status. It repeats when yet another
   * guest leaves meanwhile.
   */
  async replaceFormerGuestBasket(): Promise<void> {
    while (this.held.belongsToFormerGuest()) {
      // No second look at the state: a dispatch from inside a store subscriber takes effect only after it returns.
      if (this.held.isPaid()) return void this.state.dispatch('SET_BASKET', null);
      await this.renew();
    }
  }

  private async renew(): Promise<void> {
    await this.reads.loadLines();
    const { basket: old, authentication: owner } = this.state.current;
    if (!old) return;
    const empty = await this.ordering.createBasket(old.vendorid, owner);
    const { copy, refusals } = await this.fill(empty, old);
    if (!this.held.isHeld(old)) return;
    if (refusals.length) this.failures.errors(refusals);
    // Rather than lose every line, the guest goes on with the old basket where that is safe.
    if (copy.isEmpty() && !old.isEmpty() && !this.held.belongsToFormerGuest()) return;

    const leftOut = this.succession.note(old, copy);
    this.held.publishNew(copy, owner);
    if (leftOut.length) this.tellLeftOut(leftOut);
    this.events.startOrder(new StartOrderEvent({ order: copy, origin: BasketOrigin.NEW }));
    await this.locations.ensureChosen(copy.vendorid);
  }

  private tellLeftOut(names: string[]): void {
    this.alerts.openAlertModalWith(
      this.translate.instant('Common.Labels.heads_up'),
      this.translate.instant('Bag.lines_left_out', { names: names.join(', ') }),
    );
  }

  /** Leaves out the single lines and options that the backend refuses, and fails on anything else. */
  private async fill(empty: Basket, old: Basket): Promise<{ copy: Basket; refusals: unknown[] }> {
    const { handoff, ordering } = this;
    const { timewanted, deliveryaddress, products = [], coupon } = old;
    const mode = findClosestMode(old);
    const refusals: unknown[] = [];
    let copy = empty;
    const copyOption = async (request: Promise<Basket>) => {
      copy = await request.catch((failure) => {
        if (!isRefusedForGood(failure)) throw failure;
        refusals.push(failure.error);
        return copy;
      });
    };

    if (timewanted) await copyOption(handoff.sendTime(copy, timewanted));
    if (mode !== copy.deliverymode || old.isDelivery())
      await copyOption(handoff.sendMode(copy, mode, deliveryaddress));
    if (old.inManualFireMode()) await copyOption(handoff.sendTime(copy, null, true));
    if (products.length) {
      const reply = await ordering.addToBasket(copy, products.map(copyLine));
      refusals.push(...refusedLinesOf(reply));
      copy = reply.id ? reply : await ordering.getBasket(copy, true);
    }
    if (coupon) await copyOption(ordering.applyCoupon(copy, coupon.couponcode));
    for (const field of carryOverAnswers(old, copy))
      await copyOption(ordering.updateCustomField(field, copy));
    if (!copy.id) throw new Error('Unknown error occurred');
    return { copy, refusals };
  }
}
