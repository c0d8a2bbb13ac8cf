/*
 * Passes the guest's choice of handoff, the address and the custom field answers to the ordering
 * service. The `make` methods wrap the setters in `recorded`, and the setters give `changed` a
 * function that leads from the current basket to the next one. The underscored methods return the
 * resulting basket without dispatching it, so storing it is left to their caller. Custom fields go
 * through neither wrapper and dispatch the reply themselves.
 */
import { Basket } from '../../core/models/basket/basket';
import { type CustomField, DeliveryAddress } from '../../core/models/basket/basket-parts';
import type { Address } from './actions-frame';
import { WantedTimeActions } from './wanted-time-actions';

/** How the guest gets the order, and the restaurant's questions about it. */
export abstract class HandoffActions extends WantedTimeActions {
  /**
   * Hands back the same basket when the mode already matches, so choosing pickup for a pickup
   * basket sends no request.
   */
  setDeliveryMode(mode: string): Promise<void> {
    return this.changed((basket) => (basket.deliverymode === mode ? basket : this._setDeliveryMode(mode)));
  }

  makePickup(): Promise<void> {
    return this.recorded(() => this.setDeliveryMode(Basket.MODE_PICKUP));
  }

  makeCurbside(): Promise<void> {
    return this.recorded(() => this.setDeliveryMode(Basket.MODE_CURBSIDE));
  }

  makeDelivery(address: Address): Promise<void> {
    return this.recorded(() => this.setDeliveryAddress(asNew(address)));
  }

  makeDispatch(address: Address): Promise<void> {
    return this.recorded(() => this.setDispatchAddress(asNew(address)));
  }

  setDeliveryAddress(address: Address): Promise<void> {
    return this.changed((basket) => this.oloOrderingService.deliveryAddress(basket, address));
  }

  setDispatchAddress(address: Address): Promise<void> {
    return this.changed((basket) => this.oloOrderingService.dispatchAddress(basket, address));
  }

  /**
   * The instructions travel inside the address, so the whole address is sent again. When the
   * basket is neither in-house delivery nor dispatch, or there is none, nothing is sent.
   */
  async setDeliveryInstructions(address: Address): Promise<void> {
    const { basket } = this.appState;
    if (basket?.isInHouseDelivery()) await this.setDeliveryAddress(address);
    else if (basket?.isDispatch()) await this.setDispatchAddress(address);
  }

  // A basket on its way to another restaurant gets its mode before anybody sees it.

  async _setDeliveryMode(mode: string, basket = this.basket): Promise<Basket> {
    return this.oloOrderingService.deliveryMode(basket, mode);
  }

  async _setDeliveryAddress(address: Address, basket = this.basket): Promise<Basket> {
    return this.oloOrderingService.deliveryAddress(basket, asNew(address));
  }

  async _setDispatchAddress(address: Address, basket = this.basket): Promise<Basket> {
    return this.oloOrderingService.dispatchAddress(basket, asNew(address));
  }

  /**
   * The request comes first: if it fails, the promise rejects and nothing is dispatched.
   */
  async setCustomField(field: CustomField, basketId: string): Promise<void> {
    this.dispatch('SET_BASKET', await this.oloOrderingService.updateCustomField(field, basketId));
  }

  async deleteCustomField(field: CustomField, basketId: string): Promise<void> {
    this.dispatch('SET_BASKET', await this.oloOrderingService.deleteCustomField(field, basketId));
  }
}

/** The id of a saved address means nothing to a basket. */
const asNew = (address: Address) => new DeliveryAddress({ ...address, id: 0 });
