const api = 'https://api.mapbox.com';

/** The API path for each kind of "mapbox://" address; the last entry catches the tile sets. */
const kinds: [RegExp, string][] = [
  [/^styles\//, 'styles/v1/'],
  [/^sprites\/([^@.]+)/, 'styles/v1/$1/sprite'],
  [/^fonts\//, 'fonts/v1/'],
  [/^(.+)$/, 'v4/$1.json?secure'],
];

/** Turns the map vendor's "mapbox://…" into an address that a browser can ask; any other one stays. */
export function mapboxAddress(url: string, token: string): string {
  const [, path] = /^mapbox:\/\/(.+)$/.exec(url) ?? [];
  if (!path) return url;
  const [kind, target] = kinds.find(([pattern]) => pattern.test(path))!;
  const address = new URL(`${api}/${path.replace(kind, target)}`);
  address.searchParams.set('access_token', token);
  return address.href;
}
