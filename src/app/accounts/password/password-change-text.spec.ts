/*
 * Checks which body leads to which text. The translator here returns its key, so an expected value
 * with a dotted name is the key that was chosen, while "Too short. Too plain" is the backend's own
 * reasons joined.
 */
import { passwordChangeText } from './password-change-text';

it.each([
  [
    { errors: { current_password: ['Invalid'], password: ['Weak'] } },
    'Error.password.current_password_invalid',
  ],
  [
    { errors: { user: { password: 'It cannot be same as before' } } },
    'Error.password.cannot_use_same_password',
  ],
  [{ errors: { user: { password: ['cannot be same'] } } }, 'Error.password.cannot_use_same_password'],
  [{ errors: { password: ['Too short', 'Too plain'] } }, 'Too short. Too plain'],
  [{ errors: { user: {} } }, 'Error.password.reset'],
  [new ProgressEvent('error'), 'Error.password.unconfirmed'],
])('the body %j reads "%s"', (error, text) => {
  expect(passwordChangeText({ error }, (key) => key)).toBe(text);
});
