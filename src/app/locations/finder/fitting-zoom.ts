import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { MapPoint } from '../../core/providers/map-provider';

/** How wide the world is at zoom 0, in pixels. */
const worldPixels = 512;
/** Room for a pin between the outermost restaurant and the frame, over which the head's pictures reach a little. */
const margin = 72;
const maxZoom = 15;

/** Where a point lies on a map as wide and as high as 1. */
function project({ lat, lng }: MapPoint): [x: number, y: number] {
  const north = Math.log(Math.tan(Math.PI / 4 + (lat * Math.PI) / 360));
  return [0.5 + lng / 360, 0.5 - north / (2 * Math.PI)];
}

/** The closest zoom at which a map around `center` shows all restaurants. */
export function fittingZoom(
  stores: Pick<Restaurant, 'latitude' | 'longitude'>[],
  center: MapPoint,
  frame: Pick<HTMLElement, 'clientWidth' | 'clientHeight'>,
): number {
  const [x, y] = project(center);
  const room = (size: number) => Math.max(size / 2 - margin, size / 4);
  const scales = stores.flatMap(({ latitude, longitude }) => {
    const [storeX, storeY] = project({ lat: Number(latitude), lng: Number(longitude) });
    return [room(frame.clientWidth) / Math.abs(storeX - x), room(frame.clientHeight) / Math.abs(storeY - y)];
  });
  return Math.min(maxZoom, Math.log2(Math.min(...scales) / worldPixels));
}
