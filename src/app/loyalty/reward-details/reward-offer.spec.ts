/*
 * Checks which reward, picture and channel `findRewardOffer` returns for rewards and redemptions,
 * with and without a matching offer.
 */
import { PunchhRedemption, PunchhReward } from '../../core/models/loyalty/punchh-reward';
import { findRewardOffer } from './reward-offer';

const fresh = new PunchhReward({ reward_id: 1, reward_image_url: 'cone', discount_channel: 'all' });
const listed = new PunchhReward({ reward_id: 2, reward_image_url: 'bowl', discount_channel: 'offline_only' });
const redemption = new PunchhRedemption({ redemption_id: 20, redemption_tracking_code: 'R20' });
/**
 * It has no redemption id, and neither does the offer `fresh`. Two missing ids must not count as
 * the same, or this entry would take over the cone and its channel.
 */
const stray = new PunchhRedemption({ redemption_tracking_code: 'R30' });
/**
 * The second offer is `listed` after its activation, so the entry `listed` plays a wallet that was
 * loaded earlier.
 */
const offers = [fresh, new PunchhReward({ ...listed, redemption_details: { ...redemption } })];

describe('a wallet entry among the offers', () => {
  it.each([
    ['a reward', fresh, fresh, 'cone', 'all'],
    ['a reward that was activated meanwhile', listed, redemption, 'bowl', 'offline_only'],
    ['a redemption', redemption, redemption, 'bowl', 'offline_only'],
    ['a redemption that no offer holds', stray, stray, undefined, ''],
  ])('shows %s', (_name, entry, reward, rewardImage, discountChannel) => {
    expect(findRewardOffer(entry, offers)).toEqual({ reward, rewardImage, discountChannel });
  });
});
