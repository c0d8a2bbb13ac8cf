/*
 * Pins down how sortRewards orders dated and undated rewards, with a fixed moment passed as now so
 * that the result doesn't depend on the clock.
 */
import { PunchhRedemption } from '../../core/models/loyalty/punchh-reward';
import { sortRewards } from './sort-rewards';

describe('sortRewards', () => {
  it('puts the earliest expiry first, and leaves rewards without one in their order', () => {
    const rewards = [
      { name: 'June', expiration_date: '2024-06-01' },
      { name: 'first undated' },
      { name: 'January', expiration_date: '2024-01-01' },
      { name: 'second undated' },
    ];
    // Seen from 1 March, January has passed and June is ahead, so the undated rewards stand
    // between them.
    const names = sortRewards(rewards, Date.parse('2024-03-01')).map(({ name }) => name);
    expect(names).toEqual(['January', 'first undated', 'second undated', 'June']);
  });

  it("leaves the loyalty service's rewards in their order", () => {
    const rewards = ['2024-06-01', '2024-01-01'].map((expiring_at) => new PunchhRedemption({ expiring_at }));
    expect(sortRewards(rewards, Date.parse('2024-03-01'))).toEqual(rewards);
  });
});
