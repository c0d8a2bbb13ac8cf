import { sameId } from '../../core/models/ids';
import { PunchhReward } from '../../core/models/loyalty/punchh-reward';
import type { WalletReward } from '../../core/providers/loyalty-provider';

/** An entry of the wallet, completed by what only the guest's offers know of it. */
export interface RewardOffer {
  /** The entry itself or, where it has been activated meanwhile, its redemption. */
  reward: WalletReward;
  rewardImage?: string | null;
  /** Where it can be used; empty when no offer says so. */
  discountChannel: string;
}

export function findRewardOffer(entry: WalletReward, offers: PunchhReward[]): RewardOffer {
  if (entry instanceof PunchhReward) {
    const activated = offers.find(
      (offer) => offer.redemption_details && sameId(offer.reward_id, entry.reward_id),
    );
    return { ...termsOf(entry), reward: activated?.redemption_details ?? entry };
  }
  const holder = offers.find((offer) => sameId(offer.redemption_details?.redemption_id, entry.redemption_id));
  return { ...termsOf(holder), reward: entry };
}

const termsOf = (offer?: PunchhReward) => ({
  rewardImage: offer?.reward_image_url,
  discountChannel: offer?.discount_channel ?? '',
});
