import { existsSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { startSandbox } from './server/server.ts';

/** Serves a built app, with the stand-in backend beside it. */
const { port, site } = parseArgs({
  options: { port: { type: 'string', default: '4300' }, site: { type: 'string', default: 'dist/web' } },
}).values;
if (!existsSync(`${site}/index.html`)) {
  console.error(`There is no app in ${site} yet. Build it first: npm run build`);
  process.exit(1);
}

// The app looks for the outside services two ports above its own.
await startSandbox({ port: Number(port), outside: Number(port) + 2, folder: site });
console.log(`The app answers at http://localhost:${port}`);
