/*
 * Holds the patterns for new passwords and e-mail addresses to examples on both sides of each
 * rule.
 */
import { FormControl } from '@angular/forms';
import { brandEmailValidator, newPasswordValidators } from './account-validators';

// Errors are compared in the order of the validators. Seven characters break two rules, since the
// pattern also demands eight; "." and "_" don't count as special characters.
it.each([
  ['Abcdef1-', []],
  ['Abcde1-', ['minlength', 'pattern']],
  ['Abcdef1-'.padEnd(26, 'x'), ['maxlength']],
  ['Abcdef1._', ['pattern']],
  ['abcdef1!', ['pattern']],
  ['ABCDEF1!', ['pattern']],
  ['Abcdefg!', ['pattern']],
])('the new password %s has the errors %j', (password, errors) => {
  expect(Object.keys(new FormControl(password, newPasswordValidators).errors ?? {})).toEqual(errors);
});

it.each([
  ['ann.moreno+app@mail.example.com', true],
  ['ann@[10.0.0.1]', true],
  ['“ann moreno“@example.com', true],
  ['ann@example', false],
  ['ann@example.c', false],
  ['ann..moreno@example.com', false],
  ['ann moreno@example.com', false],
])('the address %s is valid: %s', (email, isValid) => {
  expect(new FormControl(email, brandEmailValidator).valid).toBe(isValid);
});
