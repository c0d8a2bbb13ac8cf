import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage, isRefusedForGood } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { findProductByProperty } from '../../../core/models/menu/menu-search';
import type { AppAction } from '../../store-actions';
import { asBackendFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';
import { HeldBasket } from './held-basket';
import { requireAccepted, toLineUpdate } from './line-requests';

const unknownProblem = 'Unable to validate your basket - please try again later';

/** Sends a request about the basket, and returns the changed basket. */
type Change = (basket: Basket) => Basket | Promise<Basket>;

/**
 * Validates the open basket and changes its lines; it never creates or moves one. When the backend refuses lines, the
 * operation fails with a list that has one entry for each.
 */
@Injectable({ providedIn: 'root' })
export class BasketFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);

  /** Fails with the reason, which always has a message, when the basket can't be ordered as it is. */
  validateBasket(validate = true): Promise<void> {
    return this.failures.recordUnchangedOnFailure(async () => {
      if (!validate) return void this.state.dispatch('SET_BASKET', this.state.current.basket);
      try {
        const basket = this.state.requireBasket();
        const validated = await this.ordering.validate(basket);
        if (this.held.isHeld(basket)) this.state.dispatch('BASKET_VALIDATED', true);
        this.held.publishReply(basket, validated);
      } catch (failure) {
        await this.reads.catchUp();
        throw extractReason(failure);
      }
    });
  }

  /** Adds lines to the basket that is open. */
  addLines(lines: BasketProduct[], validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.failures.recordOnFailure(() =>
      this.changeLines((basket) => this.ordering.addToBasket(basket, lines), { validate }),
    );
  }

  updateInBasket(lines: BasketProduct[], validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.failures.recordOnFailure(() => {
      const updates = lines.map((line) => toLineUpdate(this.succession.presentLine(line)));
      const update: Change = (basket) => this.ordering.updateInBasket(basket, updates);
      return this.changeLines(update, { validate, readAfterRefusal: false });
    }, 'The lines could not be changed: ');
  }

  deleteFromBasket(line: BasketProduct, validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    const remove: Change = (basket) =>
      this.ordering.deleteFromBasket(basket, this.succession.presentLine(line));
    return this.failures.recordOnFailure(() => this.changeLines(remove, { validate }));
  }

  /** Deletes the lines that the restaurant's menu hides: guests could neither see nor remove them. */
  async removeHiddenProducts(basket: Basket): Promise<void> {
    for (const line of basket.products ?? []) {
      const store =
        this.state.current.basket?.restaurant ?? (await this.locationService.location(basket.vendorid));
      const product = findProductByProperty('id', line.productId, store?.menu);
      if (product?.category?.hiddenCategory()) await this.deleteFromBasket(line);
    }
  }

  /** `write`, with its failure recorded. */
  async applyChange(change: Change): Promise<void> {
    await this.failures.recordOnFailure(() => this.write(change));
  }

  /** Runs `change` on the open basket and publishes the basket that it returns. */
  write(change: Change): Promise<Basket> {
    return this.send(async (basket) => {
      const reply = await change(basket);
      this.held.publishReply(basket, reply);
      return reply;
    });
  }

  /** Runs `change` on the open basket. Unless a failure is a refusal, the backend may have done the work: it is asked. */
  async send(change: Change): Promise<Basket> {
    const basket = this.state.requireBasket();
    try {
      return await change(basket);
    } catch (failure) {
      if (!isRefusedForGood(failure)) await this.reads.catchUp();
      throw failure;
    }
  }

  private async changeLines(
    change: Change,
    { validate = false, readAfterRefusal = true },
  ): Promise<AppAction<'SET_BASKET'> | void> {
    const reply = await this.write(change)
      .then(requireAccepted)
      .catch(async (failure) => {
        const isRefusal = Array.isArray(failure) || isRefusedForGood(failure);
        if (isRefusal && readAfterRefusal) await this.reads.catchUp();
        throw failure;
      });
    if (!validate || !this.held.isHeld(reply)) return this.held.asAction();
    // The change has succeeded: a basket that is invalid as a whole doesn't fail it, only one that is gone.
    return this.validateBasket().catch((reason) => {
      if (!this.state.current.basket) throw reason;
      return this.held.asAction();
    });
  }
}

/** The backend's error record, always with a message for the guest. */
function extractReason(failure: unknown) {
  const body = asBackendFailure(failure).error;
  const record = body?.error ?? body;
  const message = extractErrorMessage(failure) ?? unknownProblem;
  return { ...(typeof record === 'object' && record), message };
}
