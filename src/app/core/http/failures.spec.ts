/*
 * Checks what extractErrorMessage lets through to guests. The first table holds failures of many
 * shapes with a message, and two that have none. In the second, the only text comes from the HTTP
 * library, a gateway or the JSON parser, and the result must be null.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { extractErrorMessage } from './failures';

/**
 * Angular builds its own message from the url, so the token in this one would show up in a text
 * taken from there.
 */
const refusal = (error: unknown) =>
  new HttpErrorResponse({ error, status: 400, url: 'https://api.example.com/users/secret-token/faves' });

describe('extractErrorMessage', () => {
  it.each([
    ['a text', 'Sold out', 'Sold out'],
    ['an error of our own', new Error('Sold out'), 'Sold out'],
    ['a refusal', refusal({ error: { num: 209, message: 'Sold out' } }), 'Sold out'],
    ['a refusal with a plain message', refusal({ message: 'Sold out' }), 'Sold out'],
    ['a refusal of the loyalty programme', refusal({ error: 'Sold out' }), 'Sold out'],
    ['a refusal with a list', refusal({ errors: { base: ['Sold out', 'Closed'] } }), 'Sold out'],
    ['the recorded body of a refusal', { error: { message: 'Sold out' } }, 'Sold out'],
    ['nothing', undefined, null],
    ['a number', 7, null],
  ])('finds the message of %s', (_name, failure, message) => {
    expect(extractErrorMessage(failure)).toBe(message);
  });

  // The copy in the last row is no instance of HttpErrorResponse any more but keeps its name,
  // which is what the check goes by.
  it.each([
    ['has no body', refusal(null)],
    ['has a page for a body', refusal('<html>')],
    ['never came', refusal(new ProgressEvent('error'))],
    ['could not be read', refusal({ error: new SyntaxError('Unexpected token <'), text: '<' })],
    ['could not be read and was recorded', { error: new SyntaxError('Unexpected token <'), text: '<' }],
    ['was copied', { ...refusal(null) }],
  ])('never shows the address, and so the token, when the answer %s', (_name, failure) => {
    expect(extractErrorMessage(failure)).toBeNull();
  });
});
