import { parseArgs } from 'node:util';
import { startSandbox } from './server.ts';

const { values } = parseArgs({
  options: { port: { type: 'string', default: '4201' }, site: { type: 'string' } },
});
const port = Number(values.port);

// The app looks for the outside services two ports above its own: 4200 is the development server's, 4202 theirs.
await startSandbox({ port, outside: values.site ? port + 2 : port + 1, folder: values.site });
console.log(`The stand-in backend answers at http://localhost:${port}`);
