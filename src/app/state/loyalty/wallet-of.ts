/*
 * Builds the wallet as a new list: the codes are turned round, thinned to one for each reward and
 * given a picture, before the rewards without a code are added.
 */
import type { PunchhBalance } from '../../core/models/loyalty/loyalty';
import { PunchhRedemption, type PunchhReward } from '../../core/models/loyalty/punchh-reward';
import type { PurchasableReward } from '../../core/models/loyalty/purchasable-reward';
import type { WalletReward } from '../../core/providers/loyalty-provider';

/**
 * Null, or a text where a list belongs, counts as an empty list.
 */
const listOf = <T>(value: T[] | undefined) => (Array.isArray(value) ? value : []);

/** What the guest can use: of each kind of reward the newest code, then the rewards that have none yet. */
export function walletOf(
  balance: PunchhBalance,
  catalogue: PurchasableReward[],
  offers: PunchhReward[],
): WalletReward[] {
  // With `||` an empty address also falls through to the next source.
  const pictureOf = (redemption: PunchhRedemption) =>
    catalogue.find((reward) => reward.getPurchaseId() === redemption.getReference())?.getImageUri() ||
    offers.find((offer) => offer.redemption_details?.getId() === redemption.getId())?.getImageUri() ||
    redemption.getImageUri();

  // `toReversed` copies, so the caller's balance keeps its order. The filter keeps the first entry
  // of each id, which is the newest only after this turn.
  const redemptions = listOf(balance.active_redemptions)
    .toReversed()
    .filter(({ redeemable_id: id }, i, all) => all.findIndex((other) => other.redeemable_id === id) === i)
    .map(
      (redemption) => new PunchhRedemption({ ...redemption, redemption_image_url: pictureOf(redemption) }),
    );
  return [...redemptions, ...listOf(balance.rewards)];
}
