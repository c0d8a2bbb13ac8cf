/*
 * Checks how a points summary changes an earlier standing, and what share of the next reward's
 * price the points cover.
 */
import { LoyaltyPointsSummary } from '../../core/models/loyalty/loyalty';
import { percentOfNextReward, standingOf } from './points-standing';

describe('A guest’s standing', () => {
  const before = { points: 7, display: '7', tierPoints: 3, tierPercentage: 40 };

  // With 250 of 1000 missing the tier is at 75 percent; with 1 missing, 99.9 is rounded up to 100.
  // Zero points keep the whole earlier standing, even its tier points.
  it.each([
    [{ currentPoints: 999 }, { points: 999, display: '999', tierPoints: null, tierPercentage: 100 }],
    [{ currentPoints: 1234567 }, { display: '1,234,567' }],
    [{ currentPoints: 12.5 }, { points: 7, display: '7' }],
    [{ currentPoints: 0, currentTierPoints: 9 }, before],
    [{ currentPoints: 1, nextTierTotal: 1000, nextTierPoints: 250 }, { tierPercentage: 75 }],
    [{ currentPoints: 1, nextTierTotal: 1000, nextTierPoints: 1 }, { tierPercentage: 100 }],
    [{ currentPoints: 1, nextTierTotal: 1000, nextTierPoints: 0 }, { tierPercentage: 40 }],
  ])('after the summary %o is %o', (summary, standing) => {
    expect(standingOf(new LoyaltyPointsSummary(summary), before)).toMatchObject(standing);
  });

  // Without a next reward the way is complete, but having no points comes first and gives 0.
  it.each([
    [300, 500, 60],
    [1200, null, 100],
    [0, null, 0],
  ])('with %i points and a next reward at %s is %i percent of the way', (points, price, percent) => {
    expect(percentOfNextReward(points, price)).toBe(percent);
  });
});
