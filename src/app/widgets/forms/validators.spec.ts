/*
 * Exercises three validators through real form controls, which run them on creation and at each
 * change of value. The matching validator needs a group around its control, the other two judge a
 * control alone.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { matchFieldValidator } from './match-field-validator';
import { noAngleBracketsValidator } from './no-angle-brackets-validator';
import { requiredTextValidator } from './required-text-validator';

it('checks the repeated field again when the first one changes', () => {
  // Without a parent as yet, the control passes its first check.
  const again = new FormControl<unknown>('', matchFieldValidator('password'));
  const form = new FormGroup({ password: new FormControl<unknown>('secre'), again });
  // The first check inside the group, which finds the sibling and subscribes to it; the change of
  // password below reaches this field only through that subscription.
  again.setValue('secret');
  expect(again.errors).toEqual({ matchField: true });
  form.controls.password.setValue('secret');
  expect(again.errors).toBeNull();
  // The comparison is strict, so the number 7 doesn't match the text "7".
  form.setValue({ password: 7, again: '7' });
  expect(again.errors).toEqual({ matchField: true });
});

it.each([
  ['Ann', true],
  ['   ', false],
  ['', false],
  [null, false],
])('%j is a name: %s', (value, isValid) => {
  expect(new FormControl(value, requiredTextValidator).valid).toBe(isValid);
});

it.each([
  ['', true],
  [null, true],
  ["O'Hara & Söhne", true],
  ['<b>Ann</b>', false],
  ['Ann＞', false],
  ['«Ann', false],
])('%j has no angle brackets: %s', (value, isValid) => {
  expect(new FormControl(value, noAngleBracketsValidator()).valid).toBe(isValid);
});
