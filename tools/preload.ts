// Writes links into the built pages, so that the browser fetches at once what it would find out about late. They are
// of no use to the development server, and browsers complain of them there.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';

interface Output {
  entryPoint?: string;
  imports: { path: string; kind: string }[];
}

/** Where most visits to the web site begin. */
const firstPage = 'src/app/locations/finder/custom-location-finder.routes.ts';

/** The files of the first page, which the router asks for only when the app has started. */
function filesOfFirstPage(): Set<string> {
  const stats = 'dist/web/browser-stats.json';
  const { outputs }: { outputs: Record<string, Output> } = JSON.parse(readFileSync(stats, 'utf8'));
  rmSync(stats);

  const files = new Set<string>();
  function add(file: string) {
    if (files.has(file) || file.startsWith('main-')) return;
    files.add(file);
    outputs[file].imports.filter(({ kind }) => kind === 'import-statement').forEach(({ path }) => add(path));
  }
  add(Object.keys(outputs).find((file) => outputs[file].entryPoint === firstPage)!);
  return files;
}

function addLinks(page: string, links: string[]) {
  writeFileSync(page, readFileSync(page, 'utf8').replace('</head>', `${links.join('')}</head>`));
}

const font =
  '<link rel="preload" href="assets/fonts/hanken-grotesk.woff2" as="font" type="font/woff2" crossorigin />';
const scripts = [...filesOfFirstPage()].map((file) => `<link rel="modulepreload" href="${file}" />`);
addLinks('dist/web/index.html', [font, ...scripts]);
addLinks('dist/phone/index.html', [font]);
