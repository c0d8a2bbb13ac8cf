import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage, isRefusedForGood, provesNothing } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import { BasketProduct } from '../../../core/models/basket/basket-product';
import { sameId } from '../../../core/models/ids';
import { findProductByProperty } from '../../../core/models/menu/menu-search';
import { findProduct, hasSameNotes, isAsAsked } from '../../../core/ordering/basket-lines';
import type { AppAction } from '../../store-actions';
import { asBackendFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { type Change, UnconfirmedChange } from '../basket-change';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';
import { HeldBasket } from './held-basket';
import { requireAccepted, toLineUpdate } from './line-requests';
import { RepeatedAdds } from './repeated-adds';

const unknownProblem = 'Unable to validate your basket - please try again later';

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
  private readonly repeated = inject(RepeatedAdds);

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
    return this.failures.recordOnFailure(async () => {
      const arrived = lines.length === 1 && (await this.repeated.findArrived(lines[0]));
      if (arrived) return this.adapt(arrived, lines[0], validate);
      const { products } = this.state.requireBasket();
      const change: Change = {
        send: (basket) => this.ordering.addToBasket(basket, lines),
        isDone: (basket) => {
          const added = products ? this.succession.findNewLines(products, basket.products) : [];
          // Another add of the product may have arrived meanwhile.
          const findAdded = (line: BasketProduct) => added.filter((each) => hasSameNotes(each, line));
          return lines.every((line) => findProduct(line, findAdded(line)));
        },
        onGivenUp: () => this.repeated.expect(lines),
      };
      return this.changeLines(change, { validate });
    });
  }

  updateInBasket(lines: BasketProduct[], validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.failures.recordOnFailure(() => {
      const present = lines.map((line) => this.succession.presentLine(line));
      const change: Change = {
        send: (basket) => this.ordering.updateInBasket(basket, present.map(toLineUpdate)),
        isDone: ({ products }) =>
          present.every((asked) =>
            products?.some((line) => sameId(line.id, asked.id) && isAsAsked(line, asked)),
          ),
      };
      return this.changeLines(change, { validate, readAfterRefusal: false });
    }, 'The lines could not be changed: ');
  }

  deleteFromBasket(line: BasketProduct, validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.failures.recordOnFailure(() => {
      const present = this.succession.presentLine(line);
      const change: Change = {
        send: (basket) => this.ordering.deleteFromBasket(basket, present),
        isDone: ({ products }) => !products?.some(({ id }) => sameId(id, present.id)),
      };
      return this.changeLines(change, { validate });
    });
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

  /** Makes a change and publishes the basket that has it. */
  async write(change: Change): Promise<Basket> {
    const basket = this.state.requireBasket();
    const reply = await this.send(change);
    this.held.publishReply(basket, reply);
    return reply;
  }

  /**
   * Makes a change without publishing it. Unless a failure is a refusal, the backend may have done the work: the basket is
   * read, and when that doesn't show the change either, it fails with an `UnconfirmedChange`. That is about the `whole`
   * change where this one is only its first step.
   */
  async send(change: Change, whole = change): Promise<Basket> {
    const basket = this.state.requireBasket();
    try {
      return await change.send(basket);
    } catch (failure) {
      if (isRefusedForGood(failure)) throw failure;
      await this.reads.catchUp();
      const { basket: now } = this.state.current;
      if (now?.products && this.held.isHeld(basket) && change.isDone(now)) return now;
      throw provesNothing(failure) ? new UnconfirmedChange(failure, basket.id, whole) : failure;
    }
  }

  /** Makes a line that is in the basket already the one that the guest asks for now. */
  private async adapt(present: BasketProduct, asked: BasketProduct, validate: boolean) {
    if (isAsAsked(present, asked)) return this.held.asAction();
    return this.updateInBasket([new BasketProduct({ ...asked, id: present.id })], validate);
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
