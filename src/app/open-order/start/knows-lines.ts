import type { AppStateActions } from '../../state/app/app-state-actions';
import type { RootStore } from '../../state/root-state';

/**
 * Reads the lines of a basket from storage, which comes without them: unread, it would pass for an empty one. False when
 * nobody answers.
 */
export async function knowsLines(actions: AppStateActions, store: RootStore): Promise<boolean> {
  // A change that is still under way belongs to the order as it was.
  await actions.waitForBasketTurns();
  const isUnread = () => {
    const { basket } = store.getValue().appState;
    return !!basket && !basket.products;
  };
  return !isUnread() || !!(await actions.getBasket(true)) || !isUnread();
}
