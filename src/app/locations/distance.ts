import type { Restaurant } from '../core/models/restaurant/restaurant';

export interface Point {
  latitude: number;
  longitude: number;
}

const earthInKilometres = 6371;
const milesPerKilometre = 0.621371;
const nearInMiles = 30;

export const calcRadius = (degrees: number): number => (degrees * Math.PI) / 180;

/** Miles along the surface of the earth, to two decimals. */
export function findDistance(a: Point, b: Point): number {
  const [north, south, east, west] = [a.latitude, b.latitude, a.longitude, b.longitude].map(calcRadius);
  const h =
    Math.sin((north - south) / 2) ** 2 + Math.cos(south) * Math.cos(north) * Math.sin((east - west) / 2) ** 2;
  const kilometres = 2 * Math.atan2(Math.sqrt(h), Math.sqrt(1 - h)) * earthInKilometres;
  return Number((kilometres * milesPerKilometre).toFixed(2));
}

/** The restaurants less than 30 miles away. */
export const findNearByLocations = (point: Point, stores: Restaurant[]): Restaurant[] =>
  stores.filter(
    ({ latitude, longitude }) =>
      findDistance(point, { latitude: Number(latitude), longitude: Number(longitude) }) < nearInMiles,
  );

/** Sorts the nearest first, and by name where the distance is the same. */
export const distanceBetweenLocations = (a: Restaurant, b: Restaurant): number =>
  Number(a.distance ?? 0) - Number(b.distance ?? 0) || (a.name ?? '').localeCompare(b.name ?? '');

/** "0.4", and never less than "0.1". */
export const formatMiles = (miles: number): string => Math.max(miles, 0.1).toFixed(1);
