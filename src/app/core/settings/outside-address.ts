/** Where the app, opened at `page`, finds a service that the stand-in keeps on another origin. */
export const outsideAddress = (page: URL, path: string) =>
  `${page.protocol}//${page.hostname}:${Number(page.port) + 2}${path}`;
