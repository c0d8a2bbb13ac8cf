import { signInFailureText } from './sign-in-failure';

it.each([
  [{ error: 'Wrong password', errors: { base: ['Other'] } }, 'Wrong password'],
  [{ error: { error: 'Locked' } }, 'Locked'],
  [{ error: { message: 'Bad request', statusCode: 400 } }, 'Bad request'],
  [{ errors: { base: ['Error 422 occurred', 'Second'] } }, 'Error  occurred'],
  [{ errors: { base: [] } }, 'Unknown error occurred'],
  [new ProgressEvent('error'), 'rate limit'],
  ['<!DOCTYPE html><h1>Error 1015</h1> Cloudflare', 'rate limit'],
  ['<html><h1>502 Bad Gateway</h1></html>', 'Unknown error occurred'],
  ['Error 1015', 'Error 1015'],
  [null, 'Unknown error occurred'],
])('%j reads "%s"', (body, text) => {
  expect(signInFailureText(body, 'rate limit')).toBe(text);
});
