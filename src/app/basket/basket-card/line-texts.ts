import type { BasketChoice } from '../../core/models/basket/basket-parts';

/** "Avocado, Avocado" for a choice that was taken twice. */
export const returnTheSameThingAFewTimes = ({ name, quantity }: BasketChoice): string =>
  name ? Array.from({ length: Math.max(quantity ?? 1, 1) }, () => name).join(', ') : '';

export const displaySuboptions = (choices: BasketChoice[]): string =>
  choices.map(returnTheSameThingAFewTimes).join(', ');
