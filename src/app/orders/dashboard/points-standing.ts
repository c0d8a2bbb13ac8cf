// The platform's interface: nothing in this app uses what follows.

import type { LoyaltyPointsSummary } from '../../core/models/loyalty/loyalty';

/** A guest's points, and how far they have come in the present tier. */
export interface PointsStanding {
  points: number;
  /** The points with thousands separators. */
  display: string | null;
  tierPoints: number | null;
  tierPercentage: number;
}

const noStanding: PointsStanding = { points: 0, display: null, tierPoints: 0, tierPercentage: 0 };

const isWhole = (value: unknown) => Number.isInteger(Number(value));

/** What a summary leaves open, or gives as no whole number, stays as it was `before`. */
export function standingOf(
  summary: LoyaltyPointsSummary | null | undefined,
  before = noStanding,
): PointsStanding {
  if (!summary?.currentPoints) return before;
  const { currentPoints: points, currentTierPoints: tierPoints } = summary;
  return {
    ...before,
    ...(isWhole(points) && { points, display: String(points).replace(/\B(?=(\d{3})+$)/g, ',') }),
    ...(isWhole(tierPoints) && {
      tierPoints,
      tierPercentage: tierProgress(summary) ?? before.tierPercentage,
    }),
  };
}

/** The highest tier has no next one, and counts as complete. */
function tierProgress({
  nextTierTotal: total,
  nextTierPoints: missing,
}: LoyaltyPointsSummary): number | null {
  if (!total) return 100;
  if (!missing || !isWhole(missing)) return null;
  return Math.min(100, Math.ceil(((total - missing) * 100) / total));
}

/** 0 without points; 100 when no reward costs more than the guest has. */
export function percentOfNextReward(points: number | null | undefined, price: number | null): number {
  if (!points) return 0;
  return price ? Math.min(100, (points / price) * 100) : 100;
}
