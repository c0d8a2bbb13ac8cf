/*
 * Checks which API address each kind of vendor address turns into, and that any other address
 * comes back unchanged.
 */
import { mapboxAddress } from './mapbox-address';

it.each([
  ['mapbox://styles/ann/one', 'styles/v1/ann/one?access_token=pk.1'],
  ['mapbox://sprites/ann/one/draft@2x.png', 'styles/v1/ann/one/draft/sprite@2x.png?access_token=pk.1'],
  ['mapbox://fonts/ann/DIN Pro/0-255.pbf', 'fonts/v1/ann/DIN%20Pro/0-255.pbf?access_token=pk.1'],
  ['mapbox://a.streets,a.terrain', 'v4/a.streets,a.terrain.json?secure=&access_token=pk.1'],
])('finds %s at the vendor', (url, path) => {
  expect(mapboxAddress(url, 'pk.1')).toBe(`https://api.mapbox.com/${path}`);
});

it('keeps the token from other hosts', () => {
  // Has the vendor's scheme in its path; only an address that begins with it is rewritten and gets
  // the token.
  const own = 'https://maps.example/mapbox://styles/style.json';
  expect(mapboxAddress(own, 'pk.1')).toBe(own);
});
