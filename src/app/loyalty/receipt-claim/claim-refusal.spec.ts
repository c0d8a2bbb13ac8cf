/*
 * Wraps sample error bodies in a 422 response and checks which text `describeClaimRefusal` picks
 * from them, or that it returns null.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { describeClaimRefusal } from './claim-refusal';

describe('describeClaimRefusal', () => {
  // The first row shows that `base` wins even when a field comes before it, and that its texts are
  // joined without a blank.
  it.each([
    [{ errors: { bar_code: ['Too short.'], base: ['Used.', 'Too old.'] } }, 'Used.Too old.'],
    [{ errors: { bar_code: ['Too short.'], store: 'Unknown.' } }, 'Too short.'],
    [{ errors: { bar_code: 'Too short.' } }, 'Too short.'],
    [{ error: { message: 'Closed.' } }, 'Closed.'],
    [{ errors: { base: [] } }, null],
    [{ errors: {} }, null],
    [null, null],
  ])('reads %j as %j', (error, text) => {
    expect(describeClaimRefusal(new HttpErrorResponse({ error, status: 422 }))).toBe(text);
  });
});
