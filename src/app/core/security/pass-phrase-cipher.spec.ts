/*
 * Checks the cipher against a fixed OpenSSL text, against itself, and with input that must give
 * null. The fixed text guards the format: a round trip alone would still pass if both directions
 * changed together.
 */
import { decipher, encipher } from './pass-phrase-cipher';

describe('pass-phrase cipher', () => {
  it('reads what OpenSSL wrote', () => {
    const written = 'U2FsdGVkX18pr+6/gaPKRJ7TBI+o0WEokK1ak2POYPCNAuupd8FH7SPDyDfMrj76';
    expect(decipher(written, 'SecretPhrase')).toBe('a refresh token: é€');
  });

  it('gives back its own text, never twice in the same form', () => {
    const first = encipher('x'.repeat(64), 'one');
    // A fresh random salt changes key and vector, so equal inputs differ.
    expect(first).not.toBe(encipher('x'.repeat(64), 'one'));
    expect(atob(first)).toMatch(/^Salted__/);
    expect(decipher(first, 'one')).toBe('x'.repeat(64));
  });

  it.each([
    ['another pass phrase', encipher('secret', 'one'), 'two'],
    ['a text that was never enciphered', 'no base64!', 'one'],
    ['an empty text', '', 'one'],
  ])('gives null for %s', (_case, text, passPhrase) => {
    expect(decipher(text, passPhrase)).toBeNull();
  });
});
