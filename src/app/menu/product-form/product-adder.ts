import { Injectable, inject } from '@angular/core';
import { isOutage } from '../../core/http/failures';
import type { Basket } from '../../core/models/basket/basket';
import type { BatchProduct } from '../../core/models/basket/basket-parts';
import { BasketProduct } from '../../core/models/basket/basket-product';
import type { AddToBasketSource } from '../../core/models/enums';
import { AddedToBasketEvent } from '../../core/models/events/events';
import { sameId } from '../../core/models/ids';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Menu } from '../../core/models/menu/menu';
import { findOptionByProperty, findProductByProperty } from '../../core/models/menu/menu-search';
import type { ModifierGroup } from '../../core/models/menu/modifiers';
import { findProduct, findProductInstancesInBasket } from '../../core/ordering/basket-lines';
import { AppStateActions } from '../../state/app/app-state-actions';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import type { AppAction } from '../../state/store-actions';

/** Nothing when the basket is gone, or can't be read to tell whether an earlier attempt arrived. */
export type BasketChange = AppAction<'SET_BASKET'> | void;

export interface Addition {
  /** The form that sends. When it repeats an add that failed, a line that arrived all the same isn't sent again. */
  sender: object;
  line: BasketProduct;
  product: CategoryProduct;
  /** Where companions are looked up; without it none are added. */
  menu: Menu | null;
  validate: boolean;
  addMethod?: `${AddToBasketSource}` | null;
  /** Takes over when the line itself fails. A failed companion never gets here: its main line is in the basket. */
  recover(failure: unknown): Promise<BasketChange>;
}

/** An add that hasn't succeeded yet. */
interface Attempt {
  request: string;
  /** How many of the product the basket holds once the line is in. Set when the line is sent. */
  expectedQuantity?: number;
  isAnnounced?: boolean;
}

/** Sends a form's line to the basket, and after a new line the companions that the product brings along. */
@Injectable({ providedIn: 'root' })
export class ProductAdder {
  private readonly actions = inject(AppStateActions);
  private readonly events = inject(EventStateActions);
  private readonly store = inject(RootStore);
  private readonly attempts = new WeakMap<object, Attempt>();

  async add(addition: Addition): Promise<BasketChange> {
    const attempt = this.findOrBeginAttempt(addition);
    let action: BasketChange;
    try {
      action = await this.sendOnce(addition, attempt);
    } catch (failure) {
      if (!isOutage(failure)) this.attempts.delete(addition.sender);
      return addition.recover(failure);
    }
    if (!action?.payload) return;
    const afterCompanions = await this.finish(addition, attempt, action.payload);
    this.attempts.delete(addition.sender);
    // Everything is in the basket by now, whether or not the last read succeeded.
    return afterCompanions ?? action;
  }

  update(line: BasketProduct, validate: boolean): Promise<BasketChange> {
    return this.actions.updateInBasket([line], validate);
  }

  remove(line: BasketProduct, validate: boolean): void {
    // The store has recorded the failure, and the line stays in the bag for the guest to see.
    this.actions.deleteFromBasket(line, validate).catch(() => {});
  }

  /** The groups aren't published: the state's selected product is the one whose page is open. */
  loadGroups(product: CategoryProduct): Promise<ModifierGroup[]> {
    const restaurant =
      product.restaurant ??
      product.category?.menu?.restaurant ??
      this.store.getValue().appState.selectedLocation!;
    return this.actions.getModifiers(restaurant, product, false);
  }

  private get basket(): Basket | null | undefined {
    return this.store.getValue().appState.basket;
  }

  private findOrBeginAttempt({ sender, line }: Addition): Attempt {
    const request = JSON.stringify(line);
    const earlier = this.attempts.get(sender);
    if (earlier?.request === request) return earlier;
    const attempt = { request };
    this.attempts.set(sender, attempt);
    return attempt;
  }

  /** The backend may have added a line although its answer got lost: the basket, read again, tells. */
  private async sendOnce({ line, product, validate }: Addition, attempt: Attempt): Promise<BasketChange> {
    const countInBasket = () => sumQuantities(findProductInstancesInBasket(product, this.basket));
    const hasArrived = () => !!attempt.expectedQuantity && countInBasket() >= attempt.expectedQuantity;

    if (attempt.expectedQuantity && this.basket) {
      const reread = await this.actions.getBasket(true);
      const isUnreadable = !reread && !!this.basket;
      if (isUnreadable || hasArrived()) return reread;
    }
    // A basket that was restored from storage may still be without its lines.
    if (!this.basket || this.basket.products)
      attempt.expectedQuantity = countInBasket() + Number(line.quantity);
    try {
      return await this.actions.addToBasket([line], null, validate);
    } catch (failure) {
      // After an outage the store has read the basket again.
      if (isOutage(failure) && hasArrived()) return { type: 'SET_BASKET', payload: this.basket! };
      throw failure;
    }
  }

  /** Raises the event and adds the companions. Gives the basket as read after them, if there were any. */
  private async finish(
    { line, product, menu, addMethod }: Addition,
    attempt: Attempt,
    basket: Basket,
  ): Promise<BasketChange> {
    const basketProduct = findProduct(line, basket.products);
    if (!basketProduct) return;
    const event = new AddedToBasketEvent({ categoryProduct: product, basketProduct, addMethod });
    if (!attempt.isAnnounced) this.events.addedToBasket([event]);
    attempt.isAnnounced = true;

    const companions = findCompanions(product, menu);
    if (!companions.length) return;
    const results = await Promise.allSettled(
      companions.map(({ rule, companion }) => this.addCompanion(rule, companion, basket)),
    );
    for (const result of results) if (result.status === 'rejected') throw result.reason;
    return this.actions.getBasket(true);
  }

  /** Tops the companion up to the rule's quantity. */
  private async addCompanion(rule: BatchProduct, companion: CategoryProduct, basket: Basket): Promise<void> {
    const groups = await this.loadGroups(companion);
    // A choice that this restaurant doesn't offer is left out.
    const choices = (rule.choices ?? []).flatMap((choice) => {
      const option = findOptionByProperty('chainoptionid', choice.chainchoiceid, groups);
      return option ? [{ ...choice, choiceid: option.id }] : [];
    });
    const present = findProductInstancesInBasket(companion, basket).filter((line) =>
      choices.every(({ choiceid }) => line.choices.some((own) => sameId(own.optionid, choiceid))),
    );
    const quantity = Number(rule.quantity) - sumQuantities(present);
    if (quantity > 0) {
      await this.actions.addToBasket([createBasketProduct({ productid: companion.id, quantity, choices })]);
    }
  }
}

/** The line for a companion rule. */
export const createBasketProduct = ({
  productid,
  quantity,
  choices = [],
}: Pick<BatchProduct, 'productid' | 'quantity'> & {
  choices?: { choiceid: number | string | null; quantity: number | null }[];
}) =>
  new BasketProduct({
    productid,
    quantity,
    choices: choices.map((choice) => ({ choiceid: choice.choiceid, quantity: choice.quantity })),
  });

const sumQuantities = (lines: BasketProduct[]) => lines.reduce((sum, line) => sum + Number(line.quantity), 0);

function findCompanions({ productAddRules = [] }: CategoryProduct, menu: Menu | null) {
  return productAddRules.flatMap((rule) => {
    const companion = rule.quantity
      ? findProductByProperty('chainproductid', rule.chainproductid, menu)
      : null;
    return companion ? [{ rule, companion }] : [];
  });
}
