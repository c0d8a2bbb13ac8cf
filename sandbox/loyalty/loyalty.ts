/** The loyalty programme: points, rewards, challenges and their history. */
import { deals } from '../data/deals.ts';
import type { Routes } from '../server/frame.ts';
import { member } from '../guests/people.ts';
import { refuseLoyalty } from '../server/refusals.ts';
import { activate, buy, earn, pictureOf, type WalletReward } from './rewards.ts';
import { daysAhead } from '../server/times.ts';

const rewardRecord = ({ reward_id, deal, expiring_at, discount_channel }: WalletReward, origin: string) => ({
  reward_id,
  name: deal.name,
  description: deal.description,
  reward_image_url: pictureOf(deal, origin),
  expiring_at,
  discount_channel,
  redemption_tracking_code: null,
});

/**
 * Gives undefined for a reward that hasn't been activated, and the balance route relies on that to
 * drop it from the active redemptions. `redeemed_value` comes after the spread, so that a missing
 * one turns into null.
 */
const redemptionRecord = ({ deal, expiring_at, redemption }: WalletReward) =>
  redemption && {
    ...redemption,
    redeemable_id: deal.redeemable_id,
    redeemable_name: deal.name,
    redeemable_description: deal.description,
    redeemed_value: redemption.redeemed_value ?? null,
    expiring_at,
    offer_details: { title: deal.name },
  };

const challenges = [
  {
    id: 61,
    name: 'Bowl Season',
    description: 'Order three different bowls this month.',
    challenge_type: 'product',
    gift_reason: '500 bonus points',
    tasks: 3,
  },
  {
    id: 62,
    name: 'Early Bird',
    description: 'Pick up two breakfasts before nine.',
    challenge_type: 'visit',
    gift_reason: 'Free House Coffee',
    tasks: 2,
  },
];

/**
 * Receipts used so far. One set serves all guests, so a receipt that one guest has claimed is
 * refused to the others too; it lasts as long as the process.
 */
const claimed = new Set<string>();

export const loyaltyRoutes: Routes = {
  'GET /api/punchhv2/balance': (call) => {
    // Each reward lands in one of two lists, depending on whether it has a redemption. `points` is
    // what is left after `earn` has turned full steps of 2,500 into banked dollars, so 2,600
    // points show as 100 points and "2.00" more in the bank.
    const { points, lifetimePoints, bankedDollars, bankedDollarsExpireAt, rewards } = member(call);
    return {
      account_balance: {
        redeemable_points: points,
        unbanked_points: points,
        lifetime_points: lifetimePoints,
        banked_currency: bankedDollars.toFixed(2),
        banked_currency_expiring_on: bankedDollarsExpireAt ?? null,
        current_membership_level_name: lifetimePoints >= 100_000 ? 'Champion' : 'Orbello',
      },
      rewards: rewards
        .filter(({ redemption }) => !redemption)
        .map((reward) => rewardRecord(reward, call.origin)),
      active_redemptions: rewards.flatMap((reward) => redemptionRecord(reward) ?? []),
    };
  },
  'GET /api/punchhv2/rewards': (call) => {
    member(call);
    // A deal without a price in points isn't for sale and is left out; `buy` treats a missing
    // price as Infinity.
    return deals.flatMap((deal) =>
      deal.points
        ? {
            redeemable_id: deal.redeemable_id,
            name: deal.name,
            description: deal.description,
            redeemable_image_url: pictureOf(deal, call.origin),
            points_required_to_redeem: deal.points,
          }
        : [],
    );
  },
  'GET /api/punchhv2/offers': (call) => ({
    rewards: member(call).rewards.map((reward) => ({
      ...rewardRecord(reward, call.origin),
      redemption_details: redemptionRecord(reward),
    })),
  }),
  'POST /api/punchhv2/reward': (call) => {
    // A `reward_id` activates a reward that the guest holds, and asking again gives the same code.
    // Otherwise `redeemable_id` is bought with points and activated at once, so each such call
    // pays again. Both ways return a reward with its redemption set.
    const { reward_id, redeemable_id } = call.body;
    const guest = member(call);
    return redemptionRecord(reward_id ? activate(guest, reward_id) : buy(guest, redeemable_id));
  },

  'GET /api/punchhv2/challenges': (call) => {
    member(call);
    return { challenges };
  },
  'GET /api/punchhv2/challenges/:id': (call) => {
    member(call);
    // The ids are numbers but the path gives text, so they are compared as strings.
    const challenge = challenges.find(({ id }) => String(id) === call.params['id']);
    if (!challenge) refuseLoyalty({ error: 'Challenge not found.' }, 404);
    return { ...challenge, progress: 1, challenge_status: 'active', end_date: daysAhead(20) };
  },
  'GET /api/punchhv2/history': (call) => member(call).history,

  /** The 13 digits under a receipt's barcode end in the amount in cents; each receipt counts once. */
  'POST /api/punchhv2/barcode': (call) => {
    const guest = member(call);
    // A missing code becomes the text "undefined", which the pattern below refuses like any other
    // wrong input.
    const code = String(call.body.bar_code).trim();
    if (!/^\d{13}$/.test(code))
      refuseLoyalty({ errors: { bar_code: ['Please enter the 13 digits of your receipt.'] } });
    if (claimed.has(code)) refuseLoyalty('This receipt has already been used.');
    // Added after both checks, so a mistyped code isn't kept as used.
    claimed.add(code);
    // The last four digits are cents, and a cent is worth one point: a code ending in 1250 is
    // $12.50 and earns 1,250 points. The most that a receipt can give is 9,999.
    const points = Number(code.slice(-4));
    earn(guest, points / 100, 'Receipt');
    return { points_earned: points };
  },
};
