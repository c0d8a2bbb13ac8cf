/*
 * Turns a chosen restaurant, an earlier order or the open basket into the order to go on with, and
 * reports each start as an event. Each path gets a basket from the ordering service and publishes
 * it with a dispatch; a moved basket gets its handover before that, a created one afterwards. The
 * promise in `creation` lets products that are added meanwhile wait for the basket. A transfer
 * that fails over its lines empties the basket and is tried once more.
 */
import { extractErrorMessage } from '../../core/http/failures';
import { Basket } from '../../core/models/basket/basket';
import { BasketOrigin } from '../../core/models/enums';
import { StartOrderEvent } from '../../core/models/events/events';
import { FavoriteOrder } from '../../core/models/order/favorite-order';
import type { Order } from '../../core/models/order/order';
import type { AppAction } from '../app/app-state-reducer';
import type { Address, Store, WantedTime } from './actions-frame';
import { BasketLineActions } from './basket-line-actions';

/** Beginning an order: anew, from an earlier one, or at another restaurant. */
export abstract class BasketStartActions extends BasketLineActions {
  /**
   * Keeps the running creation in a field, where `addToBasket` finds it while the state has a
   * location but no basket yet, and waits for it instead of beginning another.
   */
  createBasket(
    store: Store,
    time?: WantedTime | null,
    mode?: string | null,
    address?: Address | null,
  ): Promise<void> {
    const creation = this.create(store, time, mode, address).finally(() => {
      // A second call may have put its own promise here. If the first one cleared that, products
      // added meanwhile would begin one more basket.
      if (this.creation === creation) this.creation = undefined;
    });
    return (this.creation = creation);
  }

  /** Moves the order to another restaurant; `itemsnottransferred` then names what that one doesn't sell. */
  transferBasket(
    store: Store,
    mode?: string | null,
    address?: Address | null,
  ): Promise<AppAction<'BASKET_TRANSFER'>> {
    return this.move(store, mode, address);
  }

  createBasketFromOrder(
    source: Order | FavoriteOrder,
    ignoreUnavailable?: boolean,
  ): Promise<AppAction<'SET_BASKET'>> {
    return this.recorded(async () => {
      const { authentication } = this.appState;
      const basket = await this.oloOrderingService.createBasketFromOrder(
        source,
        authentication,
        ignoreUnavailable,
      );
      const action = this.dispatch('SET_BASKET', basket);
      // The restaurant is known from the new basket, and must be selected before the check for
      // curbside below reads `selectedLocation`.
      await this.setLocation(basket.vendorid);
      const isFavorite = source instanceof FavoriteOrder;
      const { selectedLocation } = this.appState;
      if (!isFavorite && source.isCurbside() && selectedLocation?.supportscurbside) await this.makeCurbside();
      await this.removeHiddenProducts(basket);
      await this.refreshBasket();
      this.orderStarted(isFavorite ? BasketOrigin.FAVORITE : BasketOrigin.REORDER);
      return action;
    }, 'The order could not be repeated: ');
  }

  /**
   * Picks the values under numeric keys: `{ id: 'a', 0: 'Juice', 1: 'Cookie' }` gives `['Juice',
   * 'Cookie']`, a reply without such keys an empty list.
   */
  convertItemsNotTransferred(reply: object): string[] {
    return Object.entries(reply).flatMap(([key, name]) => (Number.isNaN(Number(key)) ? [] : [name]));
  }

  protected async handOver(mode: string, address?: Address | null) {
    if (!address) await this.setDeliveryMode(mode);
    else if (mode === Basket.MODE_DELIVERY) await this.makeDelivery(address);
    else if (mode === Basket.MODE_DISPATCH) await this.makeDispatch(address);
  }

  private async create(
    store: Store,
    time?: WantedTime | null,
    mode?: string | null,
    address?: Address | null,
  ) {
    const { payload: chosen } = await this.setLocation(store);
    await this.recorded(async () => {
      const basket = await this.oloOrderingService.createBasket(chosen!, this.appState.authentication);
      this.dispatch('SET_BASKET', basket);
      if (time) await this.setTimeWanted(time);
      if (mode) await this.handOver(mode, address);
      this.orderStarted(BasketOrigin.NEW, basket);
    }, 'The basket could not be created: ');
  }

  private async move(
    store: Store,
    mode?: string | null,
    address?: Address | null,
    isSecondTry = false,
  ): Promise<AppAction<'BASKET_TRANSFER'>> {
    const { basket: old } = this.appState;
    const isPickedUp = Basket.isPickupMode(mode);
    // Comes before `setLocation`, while the order is still at its old restaurant, and only if that
    // one offers pickup.
    if (isPickedUp && old && !old.isPickup() && old.restaurant?.canpickup) await this.makePickup();
    const { payload: chosen } = await this.setLocation(store);
    try {
      const moved = await this.oloOrderingService.transfer(this.basket, chosen);
      const basket = await this.handedOver(moved, mode, address).catch((failure) => {
        // However it is handed over, the order is at the new restaurant by now.
        this.setBasket(moved);
        throw failure;
      });
      // Read from `moved`, the reply to the transfer, because `basket` may by now be the answer to
      // the later call for the handover.
      basket.itemsnottransferred = this.convertItemsNotTransferred(moved);
      const action = this.dispatch('BASKET_TRANSFER', basket);
      await this.removeHiddenProducts(basket);
      this.orderStarted(BasketOrigin.TRANSFER);
      return action;
    } catch (failure) {
      if (isSecondTry || !isAboutLines(failure)) throw this.record(failure);
      await this.recorded(() => this.emptyBasket());
      // Without a mode `handedOver` returns the moved basket as it is. The flag ends the
      // recursion: a second failure is thrown, whatever it is about.
      return this.move(store, null, null, true);
    }
  }

  private async handedOver(basket: Basket, mode?: string | null, address?: Address | null) {
    if (!mode) return basket;
    if (address && mode === Basket.MODE_DELIVERY) return this._setDeliveryAddress(address, basket);
    if (address && mode === Basket.MODE_DISPATCH) return this._setDispatchAddress(address, basket);
    return this._setDeliveryMode(mode, basket);
  }

  /**
   * Calls the service directly, since `deleteFromBasket` would also publish or read the basket
   * after each line.
   */
  private async emptyBasket() {
    const { basket } = this;
    await this.asyncForEach(basket.products ?? [], (line) =>
      this.oloOrderingService.deleteFromBasket(basket, line),
    );
  }

  private orderStarted(origin: BasketOrigin, order = this.basket) {
    this.eventStateActions.startOrder(new StartOrderEvent({ order, origin }));
  }
}

/** The backend moves no basket with lines like these. */
const isAboutLines = (failure: unknown) =>
  /Please make a selection|currently unavailable/.test(extractErrorMessage(failure) ?? '');
