import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js';

const magic = utf8ToBytes('Salted__');

/** AES-256 with a pass phrase, as the salted Base64 text that OpenSSL and the common crypto libraries read. */
export function encipher(text: string, passPhrase: string): string {
  const salt = randomBytes(8);
  const body = cipher(passPhrase, salt).encrypt(utf8ToBytes(text));
  return btoa(String.fromCharCode(...magic, ...salt, ...body));
}

/** The text in the clear, or null when the pass phrase is not the one it was enciphered with. */
export function decipher(enciphered: string, passPhrase: string): string | null {
  try {
    const bytes = Uint8Array.from(atob(enciphered), (char) => char.charCodeAt(0));
    const body = cipher(passPhrase, bytes.subarray(8, 16)).decrypt(bytes.subarray(16));
    return new TextDecoder('utf-8', { fatal: true }).decode(body);
  } catch {
    return null;
  }
}

/** Key and initialisation vector come from chained MD5 digests; the format leaves no choice of digest. */
function cipher(passPhrase: string, salt: Uint8Array) {
  const secret = concatBytes(utf8ToBytes(passPhrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const third = md5(concatBytes(second, secret));
  return cbc(concatBytes(first, second), third);
}
