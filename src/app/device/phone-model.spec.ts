/*
 * Checks both phone tests on identifiers and versions at the edges of their rules.
 */
import type { DeviceInfo } from '../native/identity/device-info';
import { isAndroidTenOrLater, isIphoneWithoutHomeButton } from './phone-model';

// "iPhone10,6" passes only by its full identifier, since 10 is below 11; "iPad13,1" yields NaN,
// which fails every comparison.
it.each([
  ['ios', 'iPhone12,8', true],
  ['ios', 'iPhone10,6', true],
  ['ios', 'iPhone10,4', false],
  ['ios', 'iPhone9,1', false],
  ['ios', 'iPad13,1', false],
  ['android', 'iPhone12,8', false],
])('%s on %s has no home button: %s', (platform, model, expected) => {
  expect(isIphoneWithoutHomeButton({ platform, model, osVersion: '17' } as DeviceInfo)).toBe(expected);
});

// Versions compare as numbers: as text, "9.1" would come after "10".
it.each([
  ['Android', '10', true],
  ['android', '9.1', false],
  ['ios', '17', false],
])('%s %s is Android 10 or later: %s', (platform, osVersion, expected) => {
  expect(isAndroidTenOrLater({ platform, osVersion, model: '' } as DeviceInfo)).toBe(expected);
});
