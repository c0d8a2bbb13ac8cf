/*
 * Checks `walletOf` on balances built by hand, without a store or a backend: which codes stay and
 * in what order, where each picture comes from, and what becomes of lists that aren't there.
 */
import { PunchhBalance } from '../../core/models/loyalty/loyalty';
import { PunchhReward } from '../../core/models/loyalty/punchh-reward';
import { PurchasableReward } from '../../core/models/loyalty/purchasable-reward';
import { walletOf } from './wallet-of';

const code = (redeemable_id: number, redemption_tracking_code: string) => ({
  redeemable_id,
  redemption_tracking_code,
  redemption_image_url: 'own',
});

describe('walletOf', () => {
  it('shows of each reward the newest code, before those without one', () => {
    // Turned round, the codes read latest, other, first. The last one goes, since reward 1 is
    // already listed.
    const balance = new PunchhBalance({
      active_redemptions: [code(1, 'first'), code(2, 'other'), code(1, 'latest')],
      rewards: [{ reward_id: 7 }, { reward_id: 8 }],
    });
    expect(walletOf(balance, [], []).map((entry) => entry.getId())).toEqual(['latest', 'other', 7, 8]);
  });

  it('finds a picture for every code', () => {
    const balance = new PunchhBalance({ active_redemptions: [code(3, 'c'), code(2, 'b'), code(1, 'a')] });
    const catalogue = [new PurchasableReward({ redeemable_id: 1, redeemable_image_url: 'catalogue' })];
    // Both offers carry reward 9, so only the code can match them. For 'a' the catalogue still
    // wins, and 'c' is in neither.
    const offers = ['a', 'b'].map(
      (held) => new PunchhReward({ reward_image_url: 'offer', redemption_details: code(9, held) }),
    );
    const pictures = walletOf(balance, catalogue, offers).map((entry) => entry.getImageUri());
    expect(pictures).toEqual(['catalogue', 'offer', 'own']);
  });

  it('is empty for a balance without lists', () => {
    expect(walletOf(new PunchhBalance({ active_redemptions: null, rewards: 'none' }), [], [])).toEqual([]);
  });
});
