/*
 * Checks that a zoom level's lower bound is inclusive, and that a window 1024 wide still counts as
 * narrow.
 */
import { getRadiusOnZoom } from './search-radius';

it.each([
  [13, 0.8, 1.5],
  [12.99, 1.6, 3],
  [12, 1.6, 3],
  [11, 3.5, 6],
  [10.99, 6.3, 10.5],
  [3.5, 560, 1050],
])('searches at zoom %d within %d miles in a narrow window and %d in a wide one', (zoom, narrow, wide) => {
  expect([getRadiusOnZoom(zoom, 1024), getRadiusOnZoom(zoom, 1025)]).toEqual([narrow, wide]);
});
