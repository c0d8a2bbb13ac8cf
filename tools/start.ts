import { spawn } from 'node:child_process';
import { serve } from '../sandbox/server/frame.ts';
import { startSandbox } from '../sandbox/server/server.ts';

/** Runs the stand-in backend and the app beside it, at http://localhost:4200. */
await startSandbox({ port: 4201, outside: 4202 });
// Where 4200 is taken, the development server would offer another port, from which the app can't reach the stand-in.
(await serve({}, 4200)).close();
const build = process.argv[2] === 'phone' ? ['--configuration', 'phone'] : [];
const app = spawn(process.execPath, ['node_modules/@angular/cli/bin/ng.js', 'serve', ...build], {
  stdio: 'inherit',
});
app.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => app.kill(signal));
