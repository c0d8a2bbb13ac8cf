/*
 * Checks `compareVersions` row by row: 2.9.5 is below 2.10.0 because parts compare as numbers, and
 * the unknown operator '=>' gives false.
 */
import { compareVersions } from './compare-versions';

it.each([
  ['1.2.10', '<', '1.2.9', false],
  ['2.9.5', '<', '2.10.0', true],
  ['2.10', '<', '2.10.0', false],
  ['4.0', '<', '', false],
  ['1.2', '==', '1.2.0', true],
  ['3.1-beta', '=', '3.1', true],
  ['1.0.1', '!==', '1', true],
  ['2.0', '>=', '1.9.9', true],
  ['1', '<=', '1.0', true],
  ['2', '=>', '1', false],
])('%s %s %s: %s', (a, operator, b, holds) => {
  expect(compareVersions(a, operator, b)).toBe(holds);
});
