/*
 * Turns the runs of each site into one table, with a row per figure and a column per site. The
 * first site in the map is the baseline.
 */
import type { Figures } from './measure.ts';

/** Prints each figure's median and range per site, and by how much the other sites differ from the first. */
export function printReport(runsBySite: Map<string, Figures[]>): void {
  const [firstSiteRuns] = runsBySite.values();
  // The labels come from the first run, so there must be at least one, and the other runs need the
  // same labels.
  const rows = Object.keys(firstSiteRuns[0]).map((label) => {
    const valuesOf = (runs: Figures[]) => runs.map((figures) => figures[label]);
    const baseline = median(valuesOf(firstSiteRuns));
    const cells = [...runsBySite].map(([site, runs]) => [
      site,
      summarize(valuesOf(runs), runs === firstSiteRuns ? undefined : baseline),
    ]);
    return [label, Object.fromEntries(cells)];
  });
  console.table(Object.fromEntries(rows));
}

/** Reads "1620 (1588–1702) -21 %". */
function summarize(values: number[], baseline?: number): string {
  // With 1588, 1620 and 1702 against a baseline of 2050, 1620 / 2050 - 1 gives -21 %.
  const [middle, least, most] = [median(values), Math.min(...values), Math.max(...values)].map(Math.round);
  const summary = `${middle} (${least}–${most})`;
  // A baseline of 0 ends here too, as nothing can be divided by it.
  if (!baseline) return summary;
  const change = Math.round((median(values) / baseline - 1) * 100);
  return `${summary} ${change > 0 ? '+' : ''}${change} %`;
}

function median(values: number[]): number {
  const sorted = values.toSorted((a, b) => a - b);
  // Four values give 1.5, so those at 1 and 2 are averaged; five give 2 twice.
  const middle = (sorted.length - 1) / 2;
  return (sorted[Math.floor(middle)] + sorted[Math.ceil(middle)]) / 2;
}
