/**
 * The app's own address (path, query and fragment) for an `address` that has the origin of `returnAddress` and a path at
 * or below its path. Null for any other, also for one that only names the return address in its query.
 */
export function matchReturnAddress(address: string, returnAddress: string | null): string | null {
  const [found, expected] = [address, returnAddress ?? ''].map(parseUrl);
  // Not `origin`, which is "null" for every address with an app's own scheme.
  if (!found || found.protocol !== expected?.protocol || found.host !== expected.host) return null;
  const isAtOrBelow = asFolder(found.pathname).startsWith(asFolder(expected.pathname));
  return isAtOrBelow ? (found.pathname || '/') + found.search + found.hash : null;
}

const asFolder = (path: string) => (path.endsWith('/') ? path : `${path}/`);

function parseUrl(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}
