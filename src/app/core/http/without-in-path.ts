/** The address without the first such part of its path; a host called "api.…" keeps its name. */
export function withoutInPath(url: string, part: string): string {
  const [origin] = /^(\w+:\/\/[^/]*)?/.exec(url)!;
  return origin + url.slice(origin.length).replace(part, '');
}
