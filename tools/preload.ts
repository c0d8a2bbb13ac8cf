// Adds to the built pages what lets the browser start at once on things that it would otherwise discover late. The
// development server does without: its files have other names, and browsers warn of unused links.
import { createHash } from 'node:crypto';
import { readFileSync, rmSync, writeFileSync } from 'node:fs';

interface Output {
  entryPoint?: string;
  imports: { path: string; kind: string }[];
}

/** Where most visits to the web site begin. */
const firstPage = 'src/app/locations/finder/custom-location-finder.routes.ts';

const stats = 'dist/web/browser-stats.json';
const { outputs }: { outputs: Record<string, Output> } = JSON.parse(readFileSync(stats, 'utf8'));
rmSync(stats);

const fileOf = (entryPoint: string) =>
  Object.keys(outputs).find((file) => outputs[file].entryPoint === entryPoint)!;
const mainScript = fileOf('src/main.ts');

/** The files of the first page, which the router asks for only when the app has started. */
function filesOfFirstPage(): Set<string> {
  const files = new Set<string>();
  function add(file: string) {
    if (files.has(file) || file === mainScript) return;
    files.add(file);
    outputs[file].imports.filter(({ kind }) => kind === 'import-statement').forEach(({ path }) => add(path));
  }
  add(fileOf(firstPage));
  return files;
}

function addToHead(page: string, tags: string[]) {
  writeFileSync(page, readFileSync(page, 'utf8').replace('</head>', `${tags.join('')}</head>`));
}

/** The page's policy runs only the inline scripts whose hashes it names. */
function allowScript(page: string, script: string) {
  const hash = createHash('sha256').update(script).digest('base64');
  writeFileSync(page, readFileSync(page, 'utf8').replace("'strict-dynamic'", `$& 'sha256-${hash}'`));
}

const font =
  '<link rel="preload" href="assets/fonts/hanken-grotesk.woff2" as="font" type="font/woff2" crossorigin />';
const earlyFinder = readFileSync('src/early-finder.js', 'utf8');
const preload = (file: string) => `<link rel="modulepreload" href="${file}" />`;
// The main script comes first. It is by far the largest file, and over HTTP/1.1 it would otherwise wait for one of
// the browser's six connections behind the small ones.
addToHead('dist/web/index.html', [
  preload(mainScript),
  font,
  ...[...filesOfFirstPage()].map(preload),
  `<script>${earlyFinder}</script>`,
]);
allowScript('dist/web/index.html', earlyFinder);
addToHead('dist/phone/index.html', [font]);
