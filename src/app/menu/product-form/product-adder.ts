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

/** Nothing when the basket is gone after the change. */
export type BasketChange = AppAction<'SET_BASKET'> | void;

export interface Addition {
  line: BasketProduct;
  product: CategoryProduct;
  /** Where companions are looked up; without it none are added. */
  menu: Menu | null;
  validate: boolean;
  addMethod?: `${AddToBasketSource}` | null;
  /** Takes over when the line itself fails. A failed companion never gets here: its main line is in the basket. */
  recover(failure: unknown): Promise<BasketChange>;
}

/** Sends a form's line to the basket, and after a new line the companions that the product brings along. */
@Injectable({ providedIn: 'root' })
export class ProductAdder {
  private readonly actions = inject(AppStateActions);
  private readonly events = inject(EventStateActions);
  private readonly store = inject(RootStore);

  async add({ line, product, menu, validate, addMethod, recover }: Addition): Promise<BasketChange> {
    const countBefore = this.countInBasket(line);
    let action: BasketChange;
    try {
      action = await this.actions.addToBasket([line], null, validate);
    } catch (failure) {
      // The backend may have added the line although its answer got lost. Asked to try again, the guest would have two.
      const hasArrived = isOutage(failure) && this.countInBasket(line) > countBefore;
      if (!hasArrived) return recover(failure);
      action = { type: 'SET_BASKET', payload: this.store.getValue().appState.basket };
    }
    const basket = action?.payload;
    if (!basket) return;
    const basketProduct = findProduct(line, basket.products);
    if (!basketProduct) return action;
    this.events.addedToBasket([
      new AddedToBasketEvent({ categoryProduct: product, basketProduct, addMethod }),
    ]);

    const companions = findCompanions(product, menu);
    if (!companions.length) return action;
    const results = await Promise.allSettled(
      companions.map(({ rule, companion }) => this.addCompanion(rule, companion, basket)),
    );
    for (const result of results) if (result.status === 'rejected') throw result.reason;
    // Everything is in the basket by now, whether or not this read succeeds.
    return (await this.actions.getBasket(true)) ?? action;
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

  /** How many of the basket's lines are like `line`. NaN, which no comparison passes, while its lines are unread. */
  private countInBasket(line: BasketProduct): number {
    const { basket } = this.store.getValue().appState;
    return basket ? (basket.products?.filter((each) => findProduct(line, [each])).length ?? NaN) : 0;
  }

  /** Tops the companion up to the rule's quantity. */
  private async addCompanion(rule: BatchProduct, companion: CategoryProduct, basket: Basket): Promise<void> {
    const groups = await this.loadGroups(companion);
    // A choice that this restaurant doesn't offer is left out.
    const choices = (rule.choices ?? []).flatMap((choice) => {
      const option = findOptionByProperty('chainoptionid', choice.chainchoiceid, groups);
      return option ? [{ ...choice, choiceid: option.id }] : [];
    });
    const quantity = findProductInstancesInBasket(companion, basket)
      .filter((line) =>
        choices.every(({ choiceid }) => line.choices.some((own) => sameId(own.optionid, choiceid))),
      )
      .reduce((missing, line) => missing - Number(line.quantity), Number(rule.quantity));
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

function findCompanions({ productAddRules = [] }: CategoryProduct, menu: Menu | null) {
  return productAddRules.flatMap((rule) => {
    const companion = rule.quantity
      ? findProductByProperty('chainproductid', rule.chainproductid, menu)
      : null;
    return companion ? [{ rule, companion }] : [];
  });
}
