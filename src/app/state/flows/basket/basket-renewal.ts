import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { injectPart } from '../../../core/load-part';
import type { Basket } from '../../../core/models/basket/basket';
import { BasketOrigin } from '../../../core/models/enums';
import { StartOrderEvent } from '../../../core/models/events/events';
import { contentsOf } from '../../../core/ordering/order-contents';
import { EventStateActions } from '../../events/event-state-actions';
import type { ChangeNotice } from '../../notices/change-notice';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';
import { HeldBasket } from './held-basket';
import { OrderFilling } from './order-filling';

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
  private readonly locations = inject(LocationFlow);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);
  private readonly filling = inject(OrderFilling);
  private readonly loadNotice = injectPart(
    () => import('../../notices/change-notice'),
    (part) => part.ChangeNotice,
  );

  /** Never fails: what goes wrong is recorded, and signing in or out goes on. A paid basket stays as it is. */
  async initializeBasket(): Promise<void> {
    if (!this.state.current.basket || this.held.isPaid()) return;
    await this.failures
      .recordOnFailure(() => this.renew(), 'The basket could not be created again: ')
      .catch(() => {});
  }

  /** `initializeBasket` for a basket that was created before the member signed in. What fails is made up for later. */
  async claimBasket(): Promise<void> {
    if (this.held.isUnclaimed()) await this.initializeBasket();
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
    // Changes that were begun signed out go on.
    if (this.holdsChangesToPlacedOrder(old))
      return this.held.belongsToFormerGuest(old) ? this.dropChanges() : this.keepUnclaimed();
    const empty = await this.ordering.createBasket(old.vendorid, owner);
    // A reward belongs to the guest who applied it, and the address of an empty bag to the guest who left.
    const isLeftEmpty = old.isEmpty() && this.held.belongsToFormerGuest(old);
    const contents = { ...contentsOf(isLeftEmpty ? empty : old), reward: undefined };
    const { basket: copy, refusals, failure } = await this.filling.fill(empty, contents);
    if (failure) throw failure;
    if (!this.held.isHeld(old)) return;
    // Rather than lose every line, the guest goes on with the old basket where that is safe.
    if (copy.isEmpty() && !old.isEmpty() && !this.held.belongsToFormerGuest()) {
      this.keepUnclaimed();
      return this.failures.errors(refusals);
    }

    if (this.held.isSubmitted(old)) this.state.dispatch('MARK_SUBMITTED_COPY', copy.id);
    this.succession.note(old, copy);
    this.held.publishNew(copy, owner);
    this.tell((notice) => notice.tellChanges(old, copy, { refusals }));
    this.events.startOrder(new StartOrderEvent({ order: copy, origin: BasketOrigin.NEW }));
    await this.locations.chooseFor(copy);
  }

  /** Created again, such a basket would become a second order. One whose submit is still open may be about to succeed. */
  private holdsChangesToPlacedOrder({ id }: Basket): boolean {
    const { reopenedOrder, pendingSubmit } = this.state.current;
    return reopenedOrder?.basketId === id && pendingSubmit?.basket.id !== id;
  }

  /** The basket stays as it is, and no later change tries again. */
  private keepUnclaimed(): void {
    this.state.dispatch('MARK_UNCLAIMED_BASKET', null);
  }

  private dropChanges(): void {
    this.state.dispatch('SET_BASKET', null);
    this.state.dispatch('SET_REOPENED_ORDER', null);
    this.tell((notice) => notice.tellDroppedChanges());
  }

  /** Without a connection the notice can't be loaded; the bag shows what it holds. */
  private tell(about: (notice: ChangeNotice) => void): void {
    this.loadNotice().then(about, () => {});
  }
}
