import { extractErrorMessage, isUnanswered } from '../../core/http/failures';
import type { Basket } from '../../core/models/basket/basket';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app/app-state-reducer';
import { LocationActions } from './location-actions';

const unknownProblem = 'Unable to validate your basket - please try again later';

/** Reading the open order again, and asking whether it can be ordered as it is. */
export abstract class BasketReadActions extends LocationActions {
  /** Never fails: a basket that can't be read is gone. */
  async getBasket(force = false): Promise<AppAction<'SET_BASKET'> | void> {
    const { basket } = this.appState;
    if (!basket) return;
    // By the time of the answer the guest may have begun another order.
    const isHeld = () => this.appState.basket?.id === basket.id;
    try {
      const read = await this.oloOrderingService.getBasket(basket, force);
      if (!read && !force) {
        if (!isProduction()) console.warn('getBasket successfully returned undefined, retrying with force');
        return await this.getBasket(true);
      }
      if (isHeld()) return this.dispatch('SET_BASKET', read);
    } catch (failure) {
      if (!isProduction()) this.log('error fetching basket information: ', failure);
      if (isHeld()) this.giveUpBasket(failure);
    }
  }

  /** Reads the order and its restaurant anew. */
  async refreshBasket(): Promise<void> {
    await this.getBasket(true);
    const vendorid = this.appState.basket?.vendorid;
    if (!vendorid) return;
    await this.chooseAgain(vendorid);
    this.dispatch('SET_REFRESHED', true);
  }

  /** Fails with the reason, which always has a message, when the basket can't be ordered as it is. */
  async validateBasket(validate = true): Promise<void> {
    if (!validate) {
      this.dispatch('SET_BASKET', this.appState.basket);
      return;
    }
    try {
      const basket = await this.oloOrderingService.validate(this.basket);
      this.setBasketWasValidated(true);
      this.dispatch('SET_BASKET', basket);
    } catch (failure) {
      await this.resync(failure);
      const reason = reasonOf(failure);
      this.errors(reason);
      throw reason;
    }
  }

  /** Publishes what a change makes of the basket. */
  protected changed(change: (basket: Basket) => Basket | Promise<Basket>): Promise<void> {
    return this.recorded(async () => {
      this.dispatch('SET_BASKET', await change(this.basket));
    });
  }

  /** Shows what the backend made of a change that it refused. Without a connection, to read would empty the basket. */
  protected async resync(refusal: unknown): Promise<void> {
    if (isUnanswered(refusal)) return;
    await this.refreshBasket().catch((failure) => this.log('The basket could not be refreshed: ', failure));
  }

  private giveUpBasket(failure: any) {
    const reason = failure?.error?.error;
    if (reason?.num === 209) {
      this.openAlertModalWith('Alert', reason.message, 'Continue');
      this.errors(failure.error);
    }
    this.clearBasket();
  }
}

const isProduction = () => environment.envName.includes('prod');

/** The backend's record of what is wrong, with a text for the guest in any case. */
function reasonOf(failure: any) {
  const record = failure?.error?.error ?? failure?.error;
  const message = extractErrorMessage(failure) ?? unknownProblem;
  return { ...(typeof record === 'object' && record), message };
}
