// Runs at the end of `npm ci`. Where the machine's own Node is old, npm leaves out the native parts of some packages,
// without a word. The Node among the dependencies, which runs the scripts, is new enough: on it, npm adds them.
import { spawnSync } from 'node:child_process';

try {
  await import('rolldown');
} catch {
  const install = [process.env['npm_execpath']!, 'install', '--no-save', '--ignore-scripts'];
  const { status } = spawnSync(process.execPath, install, { stdio: ['ignore', 'ignore', 'inherit'] });
  process.exitCode = status ?? 1;
}
