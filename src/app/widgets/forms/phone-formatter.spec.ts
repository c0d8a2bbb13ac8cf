/*
 * Runs the formatter over partial, pasted and overlong input.
 */
import { PhoneFormatter } from './phone-formatter';

// In "(234) 012-3456" only the 0 after the area code is dropped; the 1 behind it stays, which
// leaves nine digits.
it.each([
  ['2345678901', '(234) 567 8901'],
  ['12345678901', '(234) 567 8901'],
  ['+1 (234) 567-8901', '(234) 567 8901'],
  ['234', '234'],
  ['2345', '(234) 5'],
  ['2341567890', '(234) 567 890'],
  ['(234) 012-3456', '(234) 123 456'],
  ['0', ''],
  ['234567890123', '(234) 567 8901'],
  ['', undefined],
  [null, undefined],
])('writes the phone number "%s" as "%s"', (typed, shown) => {
  expect(new PhoneFormatter().format(typed)).toBe(shown);
});
