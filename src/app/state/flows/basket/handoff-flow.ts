import { Injectable, inject } from '@angular/core';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { Basket } from '../../../core/models/basket/basket';
import { CustomField, DeliveryAddress } from '../../../core/models/basket/basket-parts';
import { TimeWanted } from '../../../core/models/basket/time-wanted';
import { sameId } from '../../../core/models/ids';
import { isSameDoor } from '../../../core/ordering/order-contents';
import { DateTime } from '../../../core/time/date-time';
import { atOffset } from '../../../core/time/store-time';
import type { Address, WantedTime } from '../../app/order-inputs';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { BasketFlow } from './basket-flow';
import { BasketSuccession } from './basket-succession';

/** How and when the guest gets the order, and the restaurant's questions about it. */
@Injectable({ providedIn: 'root' })
export class HandoffFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly basket = inject(BasketFlow);
  private readonly succession = inject(BasketSuccession);

  setDeliveryMode(mode: string): Promise<void> {
    const isDone = (basket: Basket) => basket.deliverymode === mode;
    return this.basket.applyChange({
      send: (basket) => (isDone(basket) ? basket : this._setDeliveryMode(mode)),
      isDone,
    });
  }

  makePickup(): Promise<void> {
    return this.failures.recordOnFailure(() => this.setDeliveryMode(Basket.MODE_PICKUP));
  }

  makeCurbside(): Promise<void> {
    return this.failures.recordOnFailure(() => this.setDeliveryMode(Basket.MODE_CURBSIDE));
  }

  makeDelivery(address: Address): Promise<void> {
    return this.failures.recordOnFailure(() => this.setDeliveryAddress(toNewAddress(address)));
  }

  makeDispatch(address: Address): Promise<void> {
    return this.failures.recordOnFailure(() => this.setDispatchAddress(toNewAddress(address)));
  }

  setDeliveryAddress(address: Address): Promise<void> {
    return this.basket.applyChange({
      send: (basket) => this.ordering.deliveryAddress(basket, address),
      isDone: (basket) => basket.isInHouseDelivery() && isSameDelivery(basket.deliveryaddress, address),
    });
  }

  setDispatchAddress(address: Address): Promise<void> {
    return this.basket.applyChange({
      send: (basket) => this.ordering.dispatchAddress(basket, address),
      isDone: (basket) => basket.isDispatch() && isSameDelivery(basket.deliveryaddress, address),
    });
  }

  async setDeliveryInstructions(address: Address): Promise<void> {
    const { basket } = this.state.current;
    if (basket?.isInHouseDelivery()) await this.setDeliveryAddress(address);
    else if (basket?.isDispatch()) await this.setDispatchAddress(address);
  }

  /** Sets the mode; with an address, only the two delivery modes are set. */
  async applyMode(mode: string, address?: Address | null): Promise<void> {
    if (!address) await this.setDeliveryMode(mode);
    else if (mode === Basket.MODE_DELIVERY) await this.makeDelivery(address);
    else if (mode === Basket.MODE_DISPATCH) await this.makeDispatch(address);
  }

  // The next three return the changed basket without publishing it, so that a transfer shows only its result.

  async _setDeliveryMode(mode: string, basket = this.state.requireBasket()): Promise<Basket> {
    return this.ordering.deliveryMode(basket, mode);
  }

  async _setDeliveryAddress(address: Address, basket = this.state.requireBasket()): Promise<Basket> {
    return this.ordering.deliveryAddress(basket, toNewAddress(address));
  }

  async _setDispatchAddress(address: Address, basket = this.state.requireBasket()): Promise<Basket> {
    return this.ordering.dispatchAddress(basket, toNewAddress(address));
  }

  async setCustomField(field: CustomField, basketId: string): Promise<void> {
    const present = this.findPresentField(field, basketId);
    await this.basket.write({
      send: (basket) => this.ordering.updateCustomField(present, basket.id),
      isDone: (basket) => readAnswer(basket, present) === present.value,
    });
  }

  async deleteCustomField(field: CustomField, basketId: string): Promise<void> {
    const present = this.findPresentField(field, basketId);
    await this.basket.write({
      send: (basket) => this.ordering.deleteCustomField(present, basket.id),
      isDone: (basket) => !readAnswer(basket, present),
    });
  }

  /** As soon as possible. */
  setAsap(): Promise<void> {
    return this.basket.applyChange({
      send: (basket) => this.ordering.asap(basket),
      isDone: (basket) => basket.inASAPMode(),
    });
  }

  /** `time` defaults to the basket's own, or else to now. `manualFire` holds the order until the guest releases it. */
  setTimeWanted(time?: WantedTime | null, manualFire = false): Promise<void> {
    return this.basket.applyChange({
      send: (basket) => this.sendTime(basket, time, manualFire),
      isDone: (basket) =>
        manualFire
          ? basket.inManualFireMode()
          : !!time &&
            basket.timewanted?.valueOf() === readMoment(basket, toTimeWanted(time, false)).valueOf(),
    });
  }

  /** Sets the time of any basket, and returns the changed one without publishing it. */
  async sendTime(basket: Basket, time?: WantedTime | null, manualFire = false): Promise<Basket> {
    const wanted = toTimeWanted(time ?? basket.getTimeWanted(), manualFire);
    const moment = readMoment(basket, wanted);
    const isNew = manualFire || basket.timewanted?.valueOf() !== moment.valueOf();
    const result = isNew ? await this.ordering.timeWanted(basket, wanted) : basket;

    // Some restaurants read the time from a custom field.
    const field = time && result.customfields?.find(({ label }) => label === 'timewanted');
    if (!field) return result;
    const value = atOffset(result.timewanted ?? moment, offsetOf(basket)).toISO();
    return this.ordering.updateCustomField(new CustomField({ ...field, value }), result.id);
  }

  /** Sets the mode of any basket, with the address where it takes one, and returns the changed one unpublished. */
  async sendMode(basket: Basket, mode: string, address?: Address | null): Promise<Basket> {
    if (address && mode === Basket.MODE_DELIVERY) return this._setDeliveryAddress(address, basket);
    if (address && mode === Basket.MODE_DISPATCH) return this._setDispatchAddress(address, basket);
    return this._setDeliveryMode(mode, basket);
  }

  /** The field as the open basket knows it, which may have been re-created or moved since `basketId` was read. */
  private findPresentField(field: CustomField, basketId: string): CustomField {
    const { id, customfields = [] } = this.state.requireBasket();
    if (id !== basketId && id !== this.succession.presentBasketId(basketId))
      throw this.succession.createChangedError();
    const namesakes = customfields.filter(({ label }) => label === field.label);
    const present = namesakes.find((each) => sameId(each.id, field.id)) ?? namesakes[0] ?? field;
    return new CustomField({ ...field, id: present.id });
  }
}

/** The id of a saved address means nothing to a basket. */
const toNewAddress = (address: Address) => new DeliveryAddress({ ...address, id: 0 });

const isSameDelivery = (one: Address | undefined, other: Address) =>
  isSameDoor(one, other) && (one?.specialinstructions || '') === (other.specialinstructions || '');

const readAnswer = ({ customfields }: Basket, { id }: CustomField) =>
  customfields?.find((field) => sameId(field.id, id))?.value;

const offsetOf = ({ restaurant }: Basket) => restaurant?.utcoffset ?? 0;

const readMoment = (basket: Basket, time: TimeWanted) =>
  DateTime.fromJSDate(time.getDateObject(offsetOf(basket)));

/** Takes the wall-clock fields of `time` as they are, without converting between offsets. */
function toTimeWanted(time: WantedTime, ismanualfire: boolean): TimeWanted {
  if (time instanceof TimeWanted) return time;
  const { minute, hour, day, month, year } = time instanceof Date ? DateTime.fromJSDate(time) : time;
  return new TimeWanted({ minute, hour, day, month, year, ismanualfire });
}
