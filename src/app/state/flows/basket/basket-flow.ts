import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage, isOutage, isRefusedForGood } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { sameId } from '../../../core/models/ids';
import { findProductByProperty } from '../../../core/models/menu/menu-search';
import { environment } from '../../../core/settings/environment';
import type { AppAction } from '../../store-actions';
import { AlertFlow } from '../alerts/alert-flow';
import { asBackendFailure, logFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { requireAccepted, toLineUpdate } from './line-requests';

const unknownProblem = 'Unable to validate your basket - please try again later';

/** The backend's error number whose message tells the guest why the basket is gone. */
const basketUnavailable = 209;

/**
 * Reads and validates the open basket and changes its lines; it never creates or moves one. When the backend refuses
 * lines, the operation fails with a list that has one entry for each.
 */
@Injectable({ providedIn: 'root' })
export class BasketFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly alerts = inject(AlertFlow);
  private readonly locations = inject(LocationFlow);

  /** Never fails: a basket that the backend refuses for good is cleared, any other is kept. */
  async getBasket(force = false): Promise<AppAction<'SET_BASKET'> | void> {
    const { basket } = this.state.current;
    if (!basket) return;
    // By the time of the answer the guest may have begun another order.
    const isHeld = () => this.state.current.basket?.id === basket.id;
    try {
      const read = await this.ordering.getBasket(basket, force);
      if (!read && !force) {
        if (!isProduction()) console.warn('getBasket successfully returned undefined, retrying with force');
        return await this.getBasket(true);
      }
      if (isHeld()) return this.state.dispatch('SET_BASKET', read);
    } catch (failure) {
      if (!isProduction()) logFailure('error fetching basket information: ', failure);
      if (isHeld() && isRefusedForGood(failure)) this.giveUpBasket(failure);
    }
  }

  /** Reads the basket again and chooses its restaurant. */
  async refreshBasket(): Promise<void> {
    await this.getBasket(true);
    const vendorid = this.state.current.basket?.vendorid;
    if (!vendorid) return;
    await this.chooseOwnRestaurant(vendorid);
    this.state.dispatch('SET_REFRESHED', true);
  }

  /** Fails with the reason, which always has a message, when the basket can't be ordered as it is. */
  async validateBasket(validate = true): Promise<void> {
    if (!validate) {
      this.state.dispatch('SET_BASKET', this.state.current.basket);
      return;
    }
    try {
      const basket = await this.ordering.validate(this.state.requireBasket());
      this.state.dispatch('BASKET_VALIDATED', true);
      this.state.dispatch('SET_BASKET', basket);
    } catch (failure) {
      await this.refreshAfterRefusal(failure);
      const reason = extractReason(failure);
      this.failures.errors(reason);
      throw reason;
    }
  }

  /** Adds lines to the basket that is open. */
  addLines(lines: BasketProduct[], validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.withRefreshOnRefusal(async () => {
      const reply = await this.ordering.addToBasket(this.state.requireBasket(), lines);
      this.state.dispatch('SET_BASKET', requireAccepted(reply));
      return validate ? this.validateOrRead() : this.getBasket();
    });
  }

  updateInBasket(lines: BasketProduct[], validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.failures.recordOnFailure(async () => {
      const reply = await this.ordering.updateInBasket(this.state.requireBasket(), lines.map(toLineUpdate));
      return this.publishReply(requireAccepted(reply), validate);
    }, 'The lines could not be changed: ');
  }

  deleteFromBasket(line: BasketProduct, validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.withRefreshOnRefusal(async () => {
      const reply = await this.ordering.deleteFromBasket(this.state.requireBasket(), line);
      return this.publishReply(requireAccepted(reply), validate);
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

  /** Runs `change` on the open basket and publishes the basket that it returns. A failure is recorded. */
  applyChange(change: (basket: Basket) => Basket | Promise<Basket>): Promise<void> {
    return this.failures.recordOnFailure(async () => {
      this.state.dispatch('SET_BASKET', await change(this.state.requireBasket()));
    });
  }

  /** Does nothing when the guest chooses a restaurant during the look-up, or the basket is no longer at this one. */
  private async chooseOwnRestaurant(vendorid: Basket['vendorid']): Promise<void> {
    const chosenBefore = this.state.current.selectedLocation;
    const store = await this.locationService.location(vendorid);
    const { selectedLocation, basket } = this.state.current;
    if (store && selectedLocation === chosenBefore && sameId(basket?.vendorid, vendorid)) {
      await this.locations.setLocation(store);
    }
  }

  private publishReply(basket: Basket, validate: boolean) {
    return validate ? this.validateOrRead() : this.state.dispatch('SET_BASKET', basket);
  }

  /** The change of lines has succeeded, so a basket that is invalid as a whole doesn't fail it. */
  private validateOrRead() {
    return this.validateBasket().catch(() => this.getBasket());
  }

  private async withRefreshOnRefusal<T>(change: () => Promise<T>): Promise<T> {
    try {
      return await change();
    } catch (failure) {
      await this.refreshAfterRefusal(failure);
      throw this.failures.record(failure);
    }
  }

  /** A refused change may have been applied in part. Skipped in an outage, where reading would clear the basket. */
  private async refreshAfterRefusal(refusal: unknown): Promise<void> {
    if (isOutage(refusal)) return;
    await this.refreshBasket().catch((failure) => logFailure('The basket could not be refreshed: ', failure));
  }

  private giveUpBasket(failure: unknown): void {
    const body = asBackendFailure(failure).error;
    if (body?.error?.num === basketUnavailable) {
      this.alerts.openAlertModalWith('Alert', body.error.message, 'Continue');
      this.failures.errors(body);
    }
    this.state.dispatch('SET_BASKET', null);
  }
}

const isProduction = () => environment.envName.includes('prod');

/** The backend's error record, always with a message for the guest. */
function extractReason(failure: unknown) {
  const body = asBackendFailure(failure).error;
  const record = body?.error ?? body;
  const message = extractErrorMessage(failure) ?? unknownProblem;
  return { ...(typeof record === 'object' && record), message };
}
