// The platform's interface: nothing in this app uses what follows.

import { Injectable, Injector, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { findProduct, findProductInstancesInBasket } from './basket-lines';
import { type CalorieNode, calorieLabel, getChildCalories } from './calories';
import type { Basket } from '../models/basket/basket';
import type { CategoryProduct } from '../models/menu/category-product';
import * as menu from '../models/menu/menu-search';
import { findMetadataByKey, findNutritionalIcons } from '../models/menu/metadata';

/** Questions about a menu and about the lines of a basket. */
@Injectable({ providedIn: 'root' })
export class ProductService {
  /**
   * Static, so callers reach these two on the class itself, without an instance or the injector.
   */
  static readonly findOptionByProperty = menu.findOptionByProperty;
  static readonly findProductByProperty = menu.findProductByProperty;

  /**
   * This field and those below hold the imported functions themselves, so a change of signature
   * there reaches callers here without an edit.
   */
  readonly findCategoryById = menu.findCategoryById;
  readonly findProductCategoryById = menu.findProductCategoryById;
  readonly findProductByMetadata = menu.findProductByMetadata;
  readonly findMetadataByKey = findMetadataByKey;
  readonly findNutritionalIcons = findNutritionalIcons;
  readonly getFeatured = menu.getFeatured;
  readonly getSpecials = menu.getSpecials;
  readonly findProduct = findProduct;
  readonly findProductInstancesInBasket = findProductInstancesInBasket;
  readonly getChildCalories = getChildCalories;

  /**
   * Kept so that `getSubLabel` can fetch the translation service when it is called; creating this
   * service alone does not ask for one.
   */
  private readonly injector = inject(Injector);

  findProductInBasket(product: CategoryProduct | null | undefined, basket: Basket | null | undefined) {
    // Takes the first instance found and ignores further ones; an empty result gives undefined,
    // not null.
    return findProductInstancesInBasket(product, basket)[0];
  }

  /** What an option does to the calories, in the guest's language. */
  getSubLabel(node: CalorieNode, withChildren = false, short = false): string | null {
    const text = this.injector.get(TranslateService);
    // `instant` reads the translations loaded at this moment, so a label made earlier keeps its
    // old words after a change of language.
    const words = {
      adds: text.instant('Common.Labels.adds'),
      removes: text.instant('Common.Labels.removes'),
    };
    return calorieLabel(node, withChildren, short, words);
  }
}
