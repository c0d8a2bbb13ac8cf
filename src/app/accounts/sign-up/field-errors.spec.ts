/*
 * Checks both steps together: `fieldErrorsOf` picks the errors out of a failure and
 * `describeFieldErrors` turns them into text.
 */
import { describeFieldErrors, fieldErrorsOf } from './field-errors';

describe('the field errors of a failed sign-up', () => {
  // The rows with `error.errors` need an `ssoProvider` that the pattern in `fieldErrorsOf`
  // matches.
  it.each([
    [{ error: { errors: { email: ['Taken', 'Too long'] } } }, 'Taken, Too long '],
    [{ error: { errors: { email: ['Taken'], phone: 'Invalid' } } }, 'Taken. Invalid. '],
    [{ error: { errors: { user: { password: ['Too weak'] } } } }, 'Too weak. '],
    [{ errors: { email: ['Taken'] }, user: { email: ['Other'] } }, 'Taken. '],
    [{ user: { email: ['Taken'] } }, 'Taken. '],
    [{ error: { error: { message: 'Unknown' } } }, ''],
    [undefined, ''],
  ])('of %j read "%s"', (failure, text) => {
    expect(describeFieldErrors(fieldErrorsOf(failure))).toBe(text);
  });
});
