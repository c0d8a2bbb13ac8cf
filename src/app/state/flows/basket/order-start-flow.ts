import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { BasketOrigin } from '../../../core/models/enums';
import { StartOrderEvent } from '../../../core/models/events/events';
import { sameId } from '../../../core/models/ids';
import { FavoriteOrder } from '../../../core/models/order/favorite-order';
import type { Order } from '../../../core/models/order/order';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import type { Address, Store, WantedTime } from '../../app/order-inputs';
import { EventStateActions } from '../../events/event-state-actions';
import type { AppAction } from '../../store-actions';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketFlow } from './basket-flow';
import { BasketRenewal } from './basket-renewal';
import { BasketTransfer } from './basket-transfer';
import { HandoffFlow } from './handoff-flow';

/** Every operation that may give the guest a new basket or move the open one to another restaurant. */
@Injectable({ providedIn: 'root' })
export class OrderStartFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly events = inject(EventStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly locations = inject(LocationFlow);
  private readonly basket = inject(BasketFlow);
  private readonly handoff = inject(HandoffFlow);
  private readonly transfer = inject(BasketTransfer);
  private readonly renewal = inject(BasketRenewal);

  /** Set while a basket is being created; lines added meanwhile wait for it. */
  private pendingCreation?: Promise<void>;
  /** Pending while the basket is being created again for another guest. */
  private pendingRenewal = Promise.resolve();

  createBasket(
    store: Store,
    time?: WantedTime | null,
    mode?: string | null,
    address?: Address | null,
  ): Promise<void> {
    const creation = this.openBasket(store, time, mode, address).finally(() => {
      if (this.pendingCreation === creation) this.pendingCreation = undefined;
    });
    return (this.pendingCreation = creation);
  }

  /** Moves the order to another restaurant; `itemsnottransferred` then names what that one doesn't sell. */
  transferBasket(
    store: Store,
    mode?: string | null,
    address?: Address | null,
  ): Promise<AppAction<'BASKET_TRANSFER'>> {
    return this.transfer.move(store, mode, address);
  }

  createBasketFromOrder(
    source: Order | FavoriteOrder,
    ignoreUnavailable?: boolean,
  ): Promise<AppAction<'SET_BASKET'>> {
    return this.failures.recordOnFailure(async () => {
      const { authentication } = this.state.current;
      const basket = await this.ordering.createBasketFromOrder(source, authentication, ignoreUnavailable);
      const action = this.state.dispatch('SET_BASKET', basket);
      await this.locations.setLocation(basket.vendorid);
      const isFavorite = source instanceof FavoriteOrder;
      const { selectedLocation } = this.state.current;
      if (!isFavorite && source.isCurbside() && selectedLocation?.supportscurbside)
        await this.handoff.makeCurbside();
      await this.basket.removeHiddenProducts(basket);
      await this.basket.refreshBasket();
      const origin = isFavorite ? BasketOrigin.FAVORITE : BasketOrigin.REORDER;
      this.events.startOrder(new StartOrderEvent({ order: this.state.requireBasket(), origin }));
      return action;
    }, 'The order could not be repeated: ');
  }

  /** Adds lines, and creates the basket if there is none. With `store` they always begin a new order there. */
  async addToBasket(
    lines: BasketProduct[],
    store?: Store | null,
    validate = false,
  ): Promise<AppAction<'SET_BASKET'> | void> {
    await this.pendingRenewal;
    const { basket, selectedLocation } = this.state.current;
    if (store) await this.createBasket(store);
    else if (!basket && selectedLocation) await (this.pendingCreation ?? this.createBasket(selectedLocation));
    return this.basket.addLines(lines, validate);
  }

  /**
   * Creates the basket again for whoever is signed in now, as a basket belongs to the guest it was created for.
   * Never fails: what the backend refuses is recorded, and signing in or out goes on. A basket that was just
   * ordered stays as it is.
   */
  initializeBasket(): Promise<void> {
    // One at a time: two at once would each start from a basket that the other is still filling.
    this.pendingRenewal = this.pendingRenewal
      .then(() => this.renewal.renew((store) => this.createBasket(store)))
      .catch((failure) => this.failures.errors(failure));
    return this.pendingRenewal;
  }

  /** Looks a restaurant up by id or slug and, with `startOrder`, takes the guest's order there. */
  async getLocation(
    id: number | string,
    startOrder = true,
  ): Promise<Restaurant | AppAction<'SET_LOCATION'> | undefined> {
    const store = await this.locationService.location(id);
    return store && startOrder ? this.startOrderAt(store) : store;
  }

  /** `getLocation` for the chosen restaurant. It only looks up when the guest chooses another one meanwhile. */
  async refreshLocation(): Promise<Restaurant | AppAction<'SET_LOCATION'> | undefined> {
    const chosen = this.state.current.selectedLocation;
    if (!chosen?.id) return undefined;
    const store = await this.locationService.location(chosen.id);
    return store && this.state.current.selectedLocation === chosen ? this.startOrderAt(store) : store;
  }

  private async openBasket(
    store: Store,
    time?: WantedTime | null,
    mode?: string | null,
    address?: Address | null,
  ): Promise<void> {
    const { payload: chosen } = await this.locations.setLocation(store);
    await this.failures.recordOnFailure(async () => {
      const basket = await this.ordering.createBasket(chosen!, this.state.current.authentication);
      this.state.dispatch('SET_BASKET', basket);
      if (time) await this.handoff.setTimeWanted(time);
      if (mode) await this.handoff.applyMode(mode, address);
      this.events.startOrder(new StartOrderEvent({ order: basket, origin: BasketOrigin.NEW }));
    }, 'The basket could not be created: ');
  }

  private async startOrderAt(store: Restaurant): Promise<AppAction<'SET_LOCATION'>> {
    const { basket } = this.state.current;
    if (!basket) {
      // The restaurant is chosen all the same; adding a product tries again.
      await this.createBasket(store).catch(() => {});
    } else if (!sameId(basket.vendorid, store.id)) {
      await this.moveOrderTo(store);
    }
    return this.locations.setLocation(store);
  }

  private async moveOrderTo(store: Restaurant): Promise<void> {
    if (store.supportsbaskettransfers) {
      // The failure is recorded. What counts here is whether the basket arrived, even if a later step failed.
      await this.transferBasket(store).catch(() => {});
      if (sameId(this.state.current.basket?.vendorid, store.id)) return;
    }
    this.state.dispatch('SET_BASKET', null);
    await this.createBasket(store);
  }
}
