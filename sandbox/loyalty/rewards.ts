/** What the loyalty programme gives: points for money, banked dollars for points, and rewards. */
import { pictureAddress } from '../catalogue/pictures.ts';
import { type Deal, deals } from '../data/deals.ts';
import { type Guest, nextId } from '../guests/people.ts';
import { refuseLoyalty } from '../server/refusals.ts';
import { daysAhead } from '../server/times.ts';

export interface WalletReward {
  reward_id: number;
  deal: Deal;
  expiring_at: string | null;
  discount_channel: 'all' | 'offline_only' | 'online_only';
  /** Set once it was activated for use in a restaurant; it can't be used online any more. */
  redemption?: { redemption_id: number; redemption_tracking_code: string; redeemed_value?: string };
}

export interface HistoryEvent {
  event_title: string;
  event_value: string;
  description: string;
  date: string;
  event_expiry: string | null;
  event_type: 'Checkin' | 'Redemption';
}

const dealOf = (id: unknown) =>
  deals.find((deal) => String(deal.redeemable_id) === String(id)) ??
  refuseLoyalty('This reward is no longer available.');

export const pictureOf = ({ picture }: Deal, origin: string) =>
  picture ? pictureAddress(picture, origin) : null;

/** Writes something into the guest's loyalty history. */
export function remember(
  guest: Guest,
  event: Pick<HistoryEvent, 'event_type' | 'event_value' | 'description'>,
  when = new Date(),
) {
  guest.history.unshift({
    event_title: event.event_type === 'Checkin' ? 'Points earned' : 'Reward redeemed',
    date: when.toISOString(),
    event_expiry: null,
    ...event,
  });
}

function addPoints(guest: Guest, points: number, description: string, when?: Date) {
  guest.points += points;
  guest.lifetimePoints += points;
  const steps = Math.floor(guest.points / 2500);
  guest.points -= steps * 2500;
  guest.bankedDollars += steps * 2;
  const event_value = `${points < 0 ? '' : '+'}${points} punches`;
  remember(guest, { event_type: 'Checkin', event_value, description }, when);
}

/** 100 points for each dollar; 2,500 of them become two banked dollars. Gives what takes them back. */
export function earn(guest: Guest, dollars: number, description: string, when?: Date) {
  const points = Math.round(dollars * 100);
  addPoints(guest, points, description, when);
  return () => addPoints(guest, -points, `${description}, canceled`);
}

export function give(
  guest: Guest,
  redeemableId: number,
  days: number,
  channel: WalletReward['discount_channel'] = 'all',
) {
  const reward: WalletReward = {
    reward_id: nextId(),
    deal: dealOf(redeemableId),
    expiring_at: daysAhead(days),
    discount_channel: channel,
  };
  guest.rewards.push(reward);
  return reward;
}

/** Makes the code that a guest shows in the restaurant. */
export function activate(guest: Guest, rewardId: unknown): WalletReward {
  const reward =
    guest.rewards.find(({ reward_id }) => String(reward_id) === String(rewardId)) ??
    refuseLoyalty('This reward has already been used.');
  const id = nextId();
  reward.redemption ??= { redemption_id: id, redemption_tracking_code: `R${id}${reward.reward_id}` };
  return reward;
}

/** Takes a reward, banked dollars or both from the guest, as a register does that redeems them. */
export function useUp(guest: Guest, { reward_id, dollars = 0 }: { reward_id?: unknown; dollars?: number }) {
  guest.rewards = guest.rewards.filter((reward) => String(reward.reward_id) !== String(reward_id));
  guest.bankedDollars -= dollars;
}

export function buy(guest: Guest, redeemableId: unknown): WalletReward {
  const { points = Infinity, name } = dealOf(redeemableId);
  if (guest.points < points) refuseLoyalty(`You need more points for ${name}.`);
  guest.points -= points;
  remember(guest, { event_type: 'Redemption', event_value: `-${points} punches`, description: name });
  return activate(guest, give(guest, Number(redeemableId), 30).reward_id);
}
