/** The ordering backend's view of a guest's rewards: what each takes off a basket. */
import { type Line, linePrice, unitPrice } from './basket-lines.ts';
import { cents, sum } from '../server/money.ts';
import type { Guest } from '../guests/people.ts';
import { pictureOf, remember, type WalletReward } from '../loyalty/rewards.ts';

export interface BasketReward {
  /** What it takes off these lines; 0 when none of them fits. */
  discount: (lines: Line[]) => number;
  record: { rewardid: string; reference: string; label: string } & Record<string, unknown>;
}

const recordOf = (guest: Guest, reference: string, label: string, more: Record<string, unknown>) => ({
  rewardid: reference,
  reference,
  label,
  membershipid: guest.profile.user_id,
  fineprint: null,
  imageurl: null,
  applied: false,
  ...more,
});

function bankedReward(guest: Guest): BasketReward {
  return {
    discount: (lines) => Math.min(guest.bankedDollars, sum(lines.map(linePrice))),
    record: recordOf(guest, 'banked', 'Banked Rewards', {
      description: 'Dollars you earned with points.',
      quantityavailable: guest.bankedDollars,
    }),
  };
}

function walletReward(guest: Guest, reward: WalletReward, origin: string): BasketReward {
  const { reward_id, deal, expiring_at } = reward;
  const fitting = (lines: Line[]) => lines.filter(({ product }) => deal.of.test(product.name));
  return {
    discount: (lines) =>
      Math.max(0, ...fitting(lines).map((line) => Math.min(deal.off ?? Infinity, unitPrice(line)))),
    record: recordOf(guest, String(reward_id), deal.name, {
      externalreference: String(reward_id),
      description: deal.description,
      expirationdate: expiring_at,
      imageurl: pictureOf(deal, origin),
    }),
  };
}

/** The rewards that a guest can use online, the banked dollars first. */
export const usableOnline = (guest: Guest, origin: string): BasketReward[] => [
  ...(guest.bankedDollars ? [bankedReward(guest)] : []),
  ...guest.rewards
    .filter(({ redemption, discount_channel }) => !redemption && discount_channel !== 'offline_only')
    .map((reward) => walletReward(guest, reward, origin)),
];

/** Takes what an order uses out of the guest's wallet; gives what puts it back. */
export function useUp(guest: Guest, { record }: BasketReward, dollars: number) {
  const { rewards } = guest;
  const banked = record.reference === 'banked' ? dollars : 0;
  guest.bankedDollars = cents(guest.bankedDollars - banked);
  guest.rewards = rewards.filter(({ reward_id }) => String(reward_id) !== record.reference);
  remember(guest, { event_type: 'Redemption', event_value: '', description: record.label });
  return () => {
    guest.bankedDollars = cents(guest.bankedDollars + banked);
    guest.rewards.push(...rewards.filter(({ reward_id }) => String(reward_id) === record.reference));
  };
}
