import { globSync, readFileSync } from 'node:fs';

/** Styles that not every browser understands: WebKit drops a `text-decoration` that also names its thickness. */
export function checkStyles(): string[] {
  return globSync('src/**/*.{css,html,ts}').flatMap((file) =>
    [...readFileSync(file, 'utf8').matchAll(/text-decoration:[^;}]*\d[^;}]*/g)].map(
      ([style]) => `${file}: WebKit ignores "${style}". Write text-decoration-thickness apart.`,
    ),
  );
}
