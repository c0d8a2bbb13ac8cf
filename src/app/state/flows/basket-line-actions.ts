import type { Basket } from '../../core/models/basket/basket';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import type { AppAction } from '../app/app-state-reducer';
import type { Store } from './actions-frame';
import { accepted, changedLine } from './line-requests';
import { BasketReadActions } from './basket-read-actions';

/** Filling the open order. Lines that the backend refuses fail as a list, one entry for each. */
export abstract class BasketLineActions extends BasketReadActions {
  /** The basket that is being created; products added meanwhile go there. */
  protected creation?: Promise<void>;
  /** Settled unless the basket is being created again for another guest. */
  protected renewal: Promise<void> = Promise.resolve();

  /** With a restaurant the lines begin a new order there. */
  async addToBasket(
    lines: BasketProduct[],
    store?: Store | null,
    validate = false,
  ): Promise<AppAction<'SET_BASKET'> | void> {
    await this.renewal;
    const { basket, selectedLocation } = this.appState;
    if (store) await this.createBasket(store);
    else if (!basket && selectedLocation) await (this.creation ?? this.createBasket(selectedLocation));
    return this.addLines(lines, validate);
  }

  updateInBasket(lines: BasketProduct[], validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.recorded(async () => {
      const reply = await this.oloOrderingService.updateInBasket(this.basket, lines.map(changedLine));
      return this.published(accepted(reply), validate);
    }, 'The lines could not be changed: ');
  }

  deleteFromBasket(line: BasketProduct, validate = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.resynced(async () => {
      const reply = await this.oloOrderingService.deleteFromBasket(this.basket, line);
      return this.published(accepted(reply), validate);
    });
  }

  /** Takes out what the restaurant's menu hides: guests could neither see nor remove it. */
  async removeHiddenProducts(basket: Basket): Promise<void> {
    await this.asyncForEach(basket.products ?? [], async (line) => {
      const store =
        this.appState.basket?.restaurant ?? (await this.zenmurLocationService.location(basket.vendorid));
      const product = findProductByProperty('id', line.productId, store?.menu);
      if (product?.category?.hiddenCategory()) await this.deleteFromBasket(line);
    });
  }

  /** One element after the other. */
  async asyncForEach<T>(list: T[], step: (element: T, index: number, list: T[]) => unknown): Promise<void> {
    for (const [index, element] of list.entries()) await step(element, index, list);
  }

  protected addLines(lines: BasketProduct[], validate = false) {
    return this.resynced(async () => {
      accepted(await this.oloOrderingService.addToBasket(this.basket, lines));
      return validate ? this.validated() : this.getBasket();
    });
  }

  private published(basket: Basket, validate: boolean) {
    return validate ? this.validated() : this.dispatch('SET_BASKET', basket);
  }

  /** The change itself went well, so that what is wrong with the basket as a whole is no failure here. */
  private validated() {
    return this.validateBasket().catch(() => this.getBasket());
  }

  private async resynced<T>(change: () => Promise<T>): Promise<T> {
    try {
      return await change();
    } catch (failure) {
      await this.resync(failure);
      throw this.record(failure);
    }
  }
}
