/*
 * Passes passwords and their form errors to the function and compares the whole sentence, spaces
 * and full stop included.
 */
import { passwordInvalidReason } from './password-reason';
import { environment } from '../settings/environment';

const texts: Record<string, string> = {
  'Common.Labels.Include': 'Include',
  'Error.password.password_must_include': 'Password must include',
  'Error.password.password_requirements': 'at least one uppercase letter and at least one number',
};
/**
 * An empty object is enough, because the function only asks whether the key is present.
 */
const short = { minlength: {} };

// 'abc' lacks both a capital and a digit, so both are named, and its length error selects the
// opening with the leading space.
it.each([
  ['abcdefgh', null, true, 'Password must include 1 uppercase letter, 1 number.'],
  ['abc', short, true, ' Include 1 uppercase letter, 1 number.'],
  ['abcdefg1', null, true, 'Password must include 1 uppercase letter.'],
  ['Abcdefg1', null, true, null],
  ['Abc1', short, true, null],
  [null, null, false, 'Password must include  at least one uppercase letter and at least one number.'],
])('the password %s with %o, missing parts named: %s', (value, errors, isNamed, reason) => {
  // The function reads this shared flag during the call, so it has to be set first.
  environment.showMissingPasswordRequirement = isNamed;
  expect(passwordInvalidReason({ value, errors }, (key) => texts[key])).toBe(reason);
  environment.showMissingPasswordRequirement = false;
});
