/*
 * Runs refused migrations through a real HttpErrorResponse: messages by field come out one per
 * line, a plain string comes out as it is, and a body without `errors` gives the general text.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { migrationFailureText } from './migration-failure';

it.each([
  [
    { error: { errors: { password: ['Too short', 'Too plain'], email: ['Unknown'] } } },
    'Too short\nToo plain\nUnknown',
  ],
  [{ error: { errors: 'Moved already' } }, 'Moved already'],
  [{ error: { message: 'Rate limit' } }, 'Sorry, something went wrong. Please try again.'],
  [new ProgressEvent('error'), 'Sorry, something went wrong. Please try again.'],
])('the body %j reads %j', (error, text) => {
  expect(migrationFailureText(new HttpErrorResponse({ error }))).toBe(text);
});
