/*
 * Compares the installed dependencies with a page of the docs and a file of types, and returns a
 * sentence for each gap. An empty list means that nothing is missing. The packages must be
 * installed, since their own files are read.
 */
import { existsSync, readFileSync } from 'node:fs';

const page = 'docs/phone-shell.md';
const types = 'src/app/native/bridge/shell-plugins.ts';

const read = (path: string) => readFileSync(path, 'utf8');

/** Every native plugin among the dependencies is documented, and typed under the name that it registers. */
export function checkPlugins(): string[] {
  const { dependencies } = JSON.parse(read('package.json')) as { dependencies: Record<string, string> };
  const faults: string[] = [];
  for (const dependency of Object.keys(dependencies)) {
    const name = readBridgeName(dependency);
    const isCordovaPlugin = existsSync(`node_modules/${dependency}/plugin.xml`);
    // The backticks keep a longer package name from passing for a shorter one that it begins with.
    if ((name || isCordovaPlugin) && !read(page).includes(`\`${dependency}\``)) {
      faults.push(`${page} has no row for ${dependency}.`);
    }
    // Only a member indented by two spaces at the start of a line counts.
    if (name && !read(types).includes(`\n  ${name}: `)) {
      faults.push(`${dependency} registers as ${name}, which ${types} doesn't list.`);
    }
  }
  return faults;
}

/** Undefined for a package that is no Capacitor plugin. */
function readBridgeName(dependency: string): string | undefined {
  const folder = `node_modules/${dependency}`;
  const manifest = JSON.parse(read(`${folder}/package.json`)) as { capacitor?: object; main: string };
  if (!manifest.capacitor) return undefined;
  // Takes the first name registered in the main file, or undefined if there is none.
  return /registerPlugin\(['"](\w+)/.exec(read(`${folder}/${manifest.main}`))?.[1];
}
