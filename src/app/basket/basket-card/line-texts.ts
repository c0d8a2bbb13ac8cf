import type { BasketChoice } from '../../core/models/basket/basket-parts';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { hasMetadata } from '../../core/models/menu/metadata';

/** Cutlery and the like, which no list of lines shows. */
export const isServiceWare = ({ categoryProduct, name }: BasketProduct): boolean =>
  hasMetadata(categoryProduct?.category?.metadata, 'display', 'hidden') ||
  /utensils|cutlery/i.test(name ?? '');

/** "Avocado, Avocado" for a choice that was taken twice. */
export const returnTheSameThingAFewTimes = ({ name, quantity }: BasketChoice): string =>
  name ? Array.from({ length: Math.max(quantity ?? 1, 1) }, () => name).join(', ') : '';

export const displaySuboptions = (choices: BasketChoice[]): string =>
  choices.map(returnTheSameThingAFewTimes).join(', ');
