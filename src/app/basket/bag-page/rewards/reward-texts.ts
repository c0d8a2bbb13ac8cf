import { sameId } from '../../../core/models/ids';
import type { LoyaltyReward } from '../../../core/models/loyalty/loyalty-reward';
import { OloReward } from '../../../core/models/loyalty/olo-reward';

/** The banked dollars first; a reward that the wallet knows too gets the wallet's expiry. */
export function arrangeRewards(
  rewards: OloReward[],
  wallet: (LoyaltyReward & { reward_id?: number | string })[],
): OloReward[] {
  const dated = rewards.map((reward) => {
    const { externalreference } = reward;
    const twin = externalreference
      ? wallet.find(({ reward_id }) => sameId(reward_id, externalreference))
      : null;
    const expiry = twin?.getExpirationDate();
    return expiry ? new OloReward({ ...reward, expirationdate: formatExpiry(expiry) }) : reward;
  });
  const isBanked = ({ reference }: OloReward) => reference === 'banked';
  return [...dated.filter(isBanked), ...dated.filter((reward) => !isBanked(reward))];
}

/** "01/31/2026", from the ordering backend's "20260131 23:59" or from an instant, which is read on the guest's clock. */
export function formatExpiry(expiry: string): string {
  const [date] = expiry.split(' ');
  if (!date.includes('T')) return date.replace(/^(\d{4})-?(\d\d)-?(\d\d)$/, '$2/$3/$1');
  return new Date(date).toLocaleDateString('en-US', { month: '2-digit', day: '2-digit', year: 'numeric' });
}

/** A balance, which never expires, is named with its dollars: "$4 Banked Rewards". */
export function getRewardTitle(reward: OloReward): string {
  const dollars = !reward.getExpirationDate() && reward.quantityavailable;
  if (!dollars) return reward.getName();
  return `$${Number.isInteger(dollars) ? dollars : Number(dollars).toFixed(2)} ${reward.getName()}`;
}
