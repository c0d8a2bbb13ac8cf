/** Rounds to `digits` places; halves go up, toward positive infinity (−0.125 gives −0.12). */
export function toFixedNumber(x: number, digits: number, base?: number): number {
  const factor = (base || 10) ** digits;
  return Math.round(x * factor) / factor;
}

/** Rounds an amount to the cent. */
export function toUSD(x: number): number {
  return Number(toFixedNumber(x, 2).toFixed(2));
}

/** That many percent of an amount, to the cent. */
export function percentOf(amount: number, percent: number): number {
  return toUSD((amount * percent) / 100);
}
