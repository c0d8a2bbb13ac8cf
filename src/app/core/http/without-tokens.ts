/** What may follow `/users/` besides a guest's token. */
const resources = [
  'account_history',
  'authenticate',
  'balance',
  'create',
  'exists',
  'forgotpassword',
  'getorcreate',
  'savedproducts',
  'send_verification_email',
].join('|');
const inPath = new RegExp(String.raw`(/users/)(?!(?:${resources})(?:[/?#\s"\\]|$))[^/?#\s"\\]+`, 'gi');
const inQuery = /(\bauthtoken=)[^&#\s"\\]+/gi;

/** The text of a log record or console message, with the guests' tokens in its addresses masked. */
export function withoutTokens(text: string): string {
  return text.replace(inPath, '$1***').replace(inQuery, '$1***');
}

/** The text of a failure as it may be written to a log or the console. */
export function loggable(failure: unknown): string {
  if (failure instanceof Error) {
    const { message, stack, name } = failure;
    return withoutTokens(JSON.stringify({ message, stack, name }));
  }
  // What the HTTP library throws is no exception, but it words itself.
  return withoutTokens(String((failure as Partial<Error> | null)?.message ?? failure));
}
