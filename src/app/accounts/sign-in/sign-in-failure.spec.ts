/*
 * Checks which text a guest reads for each shape that a failure can take, from plain strings and
 * nested errors to browser events, HTML pages and null.
 */
import { signInFailureText } from './sign-in-failure';

const generalText = 'Sorry, something went wrong. Please try again.';

// `error` wins over `errors.base`. Digits are cut only from a base reason, so "Error 422 occurred"
// keeps two spaces. A bare "Error 1015" is shown as it is, because the rate limit is recognised
// only together with "Cloudflare".
it.each([
  [{ error: 'Wrong password', errors: { base: ['Other'] } }, 'Wrong password'],
  [{ error: { error: 'Locked' } }, 'Locked'],
  [{ error: { message: 'Bad request', statusCode: 400 } }, generalText],
  [{ status: 500, error: 'Internal Server Error' }, generalText],
  [{ errors: { base: ['Error 422 occurred', 'Second'] } }, 'Error  occurred'],
  [{ errors: { base: [] } }, generalText],
  [new ProgressEvent('error'), 'rate limit'],
  [new ProgressEvent('timeout'), generalText],
  ['<!DOCTYPE html><h1>Error 1015</h1> Cloudflare', 'rate limit'],
  ['<html><h1>502 Bad Gateway</h1></html>', generalText],
  ['Error 1015', 'Error 1015'],
  [null, generalText],
])('%j reads "%s"', (body, text) => {
  expect(signInFailureText(body, 'rate limit')).toBe(text);
});
