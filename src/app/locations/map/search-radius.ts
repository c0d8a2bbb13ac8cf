/** The search radius in miles from each zoom level upwards, for narrow and for wide windows. */
const radii: [zoom: number, narrow: number, wide: number][] = [
  [13, 0.8, 1.5],
  [12, 1.6, 3],
  [11, 3.5, 6],
  [10, 6.3, 10.5],
  [9, 11.2, 21],
  [8, 31.5, 49],
  [7, 56, 84],
  [6, 98, 182],
  [5, 189, 350],
  [4, 385, 700],
  [-Infinity, 560, 1050],
];

/** The miles around its centre that a map shows, about. */
export function getRadiusOnZoom(zoom: number, windowWidth = innerWidth): number {
  const [, narrow, wide] = radii.find(([from]) => zoom >= from)!;
  return windowWidth <= 1024 ? narrow : wide;
}
