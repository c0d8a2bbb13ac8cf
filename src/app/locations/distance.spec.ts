/*
 * Checks the distance between two points, the filter for nearby restaurants and the sort order,
 * with small made-up restaurants.
 */
import { Restaurant } from '../core/models/restaurant/restaurant';
import { distanceBetweenLocations, findDistance, findNearByLocations } from './distance';

const chicago = { latitude: 41.8781, longitude: -87.6298 };
/**
 * All share Chicago's longitude, so latitude alone decides. A degree is about 69.1 miles: 42.3
 * lies some 29.2 miles away and 42.32 some 30.5.
 */
const at = (name: string, latitude: number, distance?: number) =>
  new Restaurant({ name, latitude, longitude: chicago.longitude, distance });

it('measures miles along the surface of the earth', () => {
  expect(findDistance(chicago, chicago)).toBe(0);
  expect(findDistance(chicago, { latitude: 40.7128, longitude: -74.006 })).toBeCloseTo(711.2, 0);
});

it('counts restaurants as near up to 30 miles', () => {
  const stores = [at('near', 42.3), at('far', 42.32), new Restaurant({ name: 'nowhere' })];
  expect(findNearByLocations(chicago, stores).map(({ name }) => name)).toEqual(['near']);
});

it('sorts by distance, then by name', () => {
  // 'here' has no distance, which counts as 0 and puts it first; 'a' and 'b' tie at 2, so their
  // names decide.
  const stores = [at('b', 0, 2), at('c', 0, 0.5), at('a', 0, 2), at('here', 0)];
  expect(stores.sort(distanceBetweenLocations).map(({ name }) => name)).toEqual(['here', 'c', 'a', 'b']);
});
