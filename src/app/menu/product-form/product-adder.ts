import { Injectable, inject } from '@angular/core';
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

/** Nothing when the basket is gone. */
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
  /** The lines that have been told of. */
  private readonly announced = new Set<BasketProduct['id']>();

  async add(addition: Addition): Promise<BasketChange> {
    let action: BasketChange;
    try {
      action = await this.actions.addToBasket([addition.line], null, addition.validate);
    } catch (failure) {
      return addition.recover(failure);
    }
    // Everything is in the basket by now, whether or not the last read succeeds.
    return action?.payload ? ((await this.finish(addition, action.payload)) ?? action) : undefined;
  }

  update(line: BasketProduct, validate: boolean): Promise<BasketChange> {
    return this.actions.updateInBasket([line], validate);
  }

  /** The groups aren't published: the state's selected product is the one whose page is open. */
  loadGroups(product: CategoryProduct): Promise<ModifierGroup[]> {
    const restaurant =
      product.restaurant ??
      product.category?.menu?.restaurant ??
      this.store.getValue().appState.selectedLocation!;
    return this.actions.getModifiers(restaurant, product, false);
  }

  /** Raises the event and adds the companions. Gives the basket as read after them, if there were any. */
  private async finish({ line, product, menu, addMethod }: Addition, basket: Basket): Promise<BasketChange> {
    const basketProduct = findProduct(line, basket.products);
    if (!basketProduct) return;
    const event = new AddedToBasketEvent({ categoryProduct: product, basketProduct, addMethod });
    if (!this.announced.has(basketProduct.id)) this.events.addedToBasket([event]);
    this.announced.add(basketProduct.id);

    const companions = findCompanions(product, menu);
    if (!companions.length) return;
    const results = await Promise.allSettled(
      companions.map(({ rule, companion }) => this.addCompanion(rule, companion, basket)),
    );
    const failed = results.find((result) => result.status === 'rejected');
    if (failed) {
      // The guest presses again, for the companions.
      this.actions.expectRepeatedAdds([basketProduct]);
      throw failed.reason;
    }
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

  // The platform's interface: nothing in this app uses what follows.

  remove(line: BasketProduct, validate: boolean): void {
    // The store has recorded the failure, and the line stays in the bag for the guest to see.
    this.actions.deleteFromBasket(line, validate).catch(() => {});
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
