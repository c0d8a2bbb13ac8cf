// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { extractBagMessage } from '../basket/bag-failure';
import type { BasketProduct } from '../core/models/basket/basket-product';
import { sameId } from '../core/models/ids';
import type { Menu } from '../core/models/menu/menu';
import type { FavoriteOrder } from '../core/models/order/favorite-order';
import type { Order } from '../core/models/order/order';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore } from '../state/root-state';
import { Alerts } from '../widgets/alerts/alerts';
import { Reorder, bagPath } from './reorder';

export interface RefillRequest {
  order: Order | FavoriteOrder;
  selectedMenu?: Menu | null;
  location?: Restaurant | null;
  /** Adds `products` to the open basket, in place of making a new one from the order. */
  favoriteTab?: boolean;
  products?: BasketProduct[];
}

/** Puts lines of an earlier order into the bag, and names those that the restaurant no longer has. */
@Injectable({ providedIn: 'root' })
export class BasketRefill {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);
  private readonly alerts = inject(Alerts);
  private readonly reorder = inject(Reorder);

  /** Names that the menu lacks, from the menu check until the update after it has ended. */
  readonly itemsnottransferred: string[] = [];

  /** With `store` the products begin a new order there. Every outcome is shown to the guest. */
  async createBasketFromProductList(products: BasketProduct[], store?: Restaurant | null): Promise<void> {
    try {
      await this.actions.addToBasket(products, store);
    } catch (failure) {
      return this.tellError(extractBagMessage(failure) ?? 'Error.bag_not_updated');
    }
    const lines = this.state.basket?.products ?? [];
    const storeName = this.state.selectedLocation?.name;
    if (!lines.length) return this.reorder.tellNothingAvailable(storeName);

    await this.router.navigateByUrl(bagPath);
    const missing = products.filter((product) => !lines.some((line) => line.equals(product)));
    if (missing.length) this.tellLeftOut(storeName, namesOf(missing));
  }

  /** Despite its name, it fills the bag: `updateBasket`, without what the menu of the order's restaurant no longer names. */
  getNonTransferableItems(request: RefillRequest): void {
    const { order, selectedMenu, location } = request;
    const categories = selectedMenu?.categories ?? [];
    if (categories.length && sameId(location?.id, order.vendorid)) {
      const onMenu = new Set(namesOf(categories.flatMap(({ products }) => products ?? [])));
      this.itemsnottransferred.push(...namesOf(order.products ?? []).filter((name) => !onMenu.has(name)));
    }
    this.updateBasket(request);
    if (this.itemsnottransferred.length) this.tellLeftOut(location?.storename, this.itemsnottransferred);
  }

  /** Only starts the update. The state records its failure. */
  updateBasket({ order, favoriteTab, products = [] }: RefillRequest): void {
    const update = favoriteTab
      ? this.actions.addToBasket(products)
      : this.actions.createBasketFromOrder(order);
    update.then(
      () => {
        this.cleanBasket();
        order.success = this.translate.instant('Order.basket_updated_message');
      },
      // Kept, the names would take lines out of the next order.
      () => this.itemsnottransferred.splice(0),
    );
  }

  /** Opens in the next turn of the event loop, so that it follows an alert of this one. */
  promptErrors(text: string): void {
    this.actions.appendError(text);
    setTimeout(() => {
      this.tellError(text);
      this.actions.clearErrors();
    });
  }

  private cleanBasket(): void {
    const lines = [...(this.state.basket?.products ?? [])];
    for (const name of this.itemsnottransferred.splice(0)) {
      const index = lines.findIndex((line) => line.name === name);
      // A line that stays is shown in the bag, and the state records why.
      if (index >= 0) this.actions.deleteFromBasket(lines.splice(index, 1)[0]).catch(() => {});
    }
    void this.router.navigateByUrl(bagPath);
  }

  private tellLeftOut(selectedLocation: string | null | undefined, names: string[]): void {
    const lead = this.translate.instant('Error.item_not_added_current_availability', { selectedLocation });
    this.promptErrors(lead + names.join(', '));
  }

  private tellError(description: string): void {
    void this.alerts.ask({ title: 'Error.basic.title', description, button: 'Error.basic.buttonLabel' });
  }

  private get state() {
    return this.store.getValue().appState;
  }
}

const namesOf = (products: { name?: string | null }[]) => products.map(({ name }) => name ?? '');
