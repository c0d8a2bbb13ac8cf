/** Where a page of the app at `origin` finds the services on another origin: two ports above. */
export function outsideOrigin(origin: string): string {
  const url = new URL(origin);
  url.port = String(Number(url.port) + 2);
  return url.origin;
}
