import { DOCUMENT, Injectable, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { LinkedOrder } from '../../locations/order-start/linked-order';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';

/** Gets the guest's order to the restaurant that a product's address names. */
@Injectable({ providedIn: 'root' })
export class ProductRestaurant {
  private readonly actions = inject(AppStateActions);
  private readonly linkedOrder = inject(LinkedOrder);
  private readonly store = inject(RootStore);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly window = inject(DOCUMENT).defaultView!;

  /** Gives the restaurant that has the order afterwards; undefined when there is none of that name. */
  choose(slugOrId: string | number): Promise<Restaurant | undefined> {
    return this.linkedOrder.follow(slugOrId);
  }

  /** Moves an order that is still elsewhere, and gives the restaurant that has it afterwards. */
  async bringOrderTo(restaurant: Restaurant): Promise<Restaurant | undefined> {
    const { basket } = this.store.getValue().appState;
    if (!basket || sameId(basket.vendorid, restaurant.id)) return restaurant;
    return this.linkedOrder.takeOrderTo(restaurant).catch(() => basket.restaurant ?? undefined);
  }

  /** Fails when the order's lines can't be read: a guest who means to change one would add a second. */
  async findLine(lineId: string | number): Promise<BasketProduct | undefined> {
    const basket = () => this.store.getValue().appState.basket;
    // A basket that is restored from storage comes without its lines.
    const lacksLines = () => !!basket() && !basket()?.products;
    if (lacksLines()) await this.actions.getBasket(true);
    if (lacksLines()) throw new Error('The basket could not be read.');
    return basket()?.products?.find(({ id }) => sameId(id, lineId));
  }

  /** For a restaurant that takes its orders on a site of its own. */
  leaveFor(site: string): void {
    this.window.location.replace(this.sanitizer.sanitize(SecurityContext.URL, site) ?? '');
  }
}
