import { PunchhRedemption, PunchhReward } from '../../core/models/loyalty/punchh-reward';
import { findRewardOffer, findScanRewardId } from './reward-offer';

const fresh = new PunchhReward({ reward_id: 1, reward_image_url: 'cone', discount_channel: 'all' });
const listed = new PunchhReward({ reward_id: 2, reward_image_url: 'bowl', discount_channel: 'offline_only' });
const redemption = new PunchhRedemption({ redemption_id: 20, redemption_tracking_code: 'R20' });
const stray = new PunchhRedemption({ redemption_tracking_code: 'R30' });
const offers = [fresh, new PunchhReward({ ...listed, redemption_details: { ...redemption } })];

describe('a wallet entry among the offers', () => {
  it.each([
    ['a reward', fresh, fresh, 'cone', 'all', 1],
    ['a reward that was activated meanwhile', listed, redemption, 'bowl', 'offline_only', 2],
    ['a redemption', redemption, redemption, 'bowl', 'offline_only', 2],
    ['a redemption that no offer holds', stray, stray, undefined, '', undefined],
  ])('shows and scans %s', (_name, entry, reward, rewardImage, discountChannel, scanId) => {
    const offer = findRewardOffer(entry, offers);
    expect(offer).toEqual({ reward, rewardImage, discountChannel });
    expect(findScanRewardId(offer.reward, offers)).toBe(scanId);
  });
});
