// Runs at the end of `npm ci`. Where the machine's own Node is old, npm leaves out the native parts of some packages,
// without a word. The Node among the dependencies, which runs the scripts, is new enough: on it, npm adds them.
import { spawnSync } from 'node:child_process';

const isComplete = () => spawnSync(process.execPath, ['-e', "import('rolldown')"]).status === 0;

if (!isComplete()) {
  const install = [process.env['npm_execpath']!, 'install', '--no-save', '--ignore-scripts'];
  spawnSync(process.execPath, install, { stdio: ['ignore', 'ignore', 'inherit'] });
  // Nor does npm say a word of those that it can't fetch.
  if (!isComplete()) {
    console.error('Native parts are missing. Try again; with npm 9.6.4, first: npm install -g npm@9');
    process.exitCode = 1;
  }
}
