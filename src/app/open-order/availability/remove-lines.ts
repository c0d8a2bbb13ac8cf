import { extractErrorMessage } from '../../core/http/failures';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { AppStateActions } from '../../state/app/app-state-actions';

/**
 * Takes lines out of the open order and gives the names of those that are gone; what the backend refuses stays.
 * One after the other: each answer is the whole order, and the last one to arrive is shown.
 */
export async function removeLines(
  actions: Pick<AppStateActions, 'deleteFromBasket'>,
  lines: BasketProduct[],
): Promise<string[]> {
  const gone: string[] = [];
  for (const line of lines) {
    try {
      await actions.deleteFromBasket(line);
      gone.push(line.name ?? '');
    } catch (failure) {
      console.error('error deleting items: ', extractErrorMessage(failure) ?? 'no reason given');
    }
  }
  return gone;
}
