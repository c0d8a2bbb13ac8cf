import { readFileSync, rmSync, writeFileSync } from 'node:fs';

interface Output {
  entryPoint?: string;
  imports: { path: string; kind: string }[];
}

/** Where most visits to the web site begin. */
const firstPage = 'src/app/locations/finder/custom-location-finder.routes.ts';

// The router asks for the first page only when the app has started. The page's links let the browser fetch it at once.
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

const page = 'dist/web/index.html';
const links = [...files].map((file) => `<link rel="modulepreload" href="${file}" />`).join('');
writeFileSync(page, readFileSync(page, 'utf8').replace('</head>', `${links}</head>`));
