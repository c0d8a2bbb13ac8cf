import type { Basket } from '../../core/models/basket/basket';
import { sameId } from '../../core/models/ids';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import type { AppStateActions } from '../../state/app/app-state-actions';

export const findAppliedReward = (basket: Basket | null | undefined, reward: OloReward) =>
  basket?.appliedrewards?.find(({ reference }) => sameId(reference, reward.reference));

/**
 * One reward at most is on a basket: choosing the applied one takes it off, choosing another replaces it, and a basket
 * with a coupon takes none. `apply` puts a reward on and deals with its failure.
 */
export async function switchReward(
  actions: Pick<AppStateActions, 'removeReward'>,
  basket: Basket,
  reward: OloReward,
  apply: (reward: OloReward) => Promise<void>,
): Promise<void> {
  if (basket.coupon) return;
  const [applied] = basket.appliedrewards ?? [];
  try {
    if (applied) await actions.removeReward(applied);
  } catch {
    // The store has recorded the failure, and the cards go on showing which reward the basket has.
    return;
  }
  if (!findAppliedReward(basket, reward)) await apply(reward);
}
