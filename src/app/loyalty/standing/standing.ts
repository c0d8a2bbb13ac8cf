import { formatCurrency } from '@angular/common';

/** The points that bring the next banked reward. */
export const pointsGoal = 2500;

/** "$4" and "$4.50"; nothing banked reads "$0.00". The service may write the amount as text. */
export function formatBankedDollars(banked?: number | string | null): string {
  const dollars = Number(banked) || 0;
  const isWhole = dollars !== 0 && Number.isInteger(dollars);
  return formatCurrency(dollars, 'en-US', '$', 'USD', isWhole ? '1.0-0' : '1.2-2');
}

/** How far the points have come toward the goal. They can pass it before the service banks them. */
export function measureProgress(points: number): { percent: number; missing: number } {
  return {
    percent: Math.min(100, Math.max(0, (points / pointsGoal) * 100)),
    missing: Math.max(0, pointsGoal - points),
  };
}

/** What a membership level looks like and earns. The service names its levels freely; their spelling decides. */
export function describeLevel(name: string) {
  return {
    isChampion: name.includes('Champion'),
    hasHomeIcon: name.includes('orbel'),
    pointsPerDollar: name.includes('Orbel') ? 100 : 125,
  };
}
