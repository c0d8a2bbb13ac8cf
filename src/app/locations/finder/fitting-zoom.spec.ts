import { fittingZoom } from './fitting-zoom';

const middle = { lat: 0, lng: 0 };
const at = (longitude: number) => ({ latitude: 0, longitude });
/** At zoom 0 the world's 360 degrees are 512 pixels wide, and each further zoom doubles them. */
const zoomAt = (pixelsPerDegree: number) => Math.log2((pixelsPerDegree * 360) / 512);

it.each([
  ['the outermost restaurant inside the frame', [at(-1), at(2)], [800, 600], zoomAt(328 / 2)],
  ['restaurants in one place from near by', [at(0), at(0)], [800, 600], 15],
  ['something in a low window too', [at(-1), at(1)], [800, 80], zoomAt(328)],
])('shows %s', (_case, stores, [clientWidth, clientHeight], zoom) => {
  expect(fittingZoom(stores, middle, { clientWidth, clientHeight })).toBeCloseTo(zoom);
});
