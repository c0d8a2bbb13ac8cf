import { type ChildProcess, spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { globSync } from 'node:fs';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { test as base } from '../support/test.ts';
import { BrowserWindow } from './browser-window.ts';
import type { Engine } from './engine.ts';
import { firefox } from './firefox.ts';

/** WebKit's browser isn't on the PATH: it lies in the library's own folder. */
const path = [process.env['PATH'], ...globSync('/usr/lib*/{*/,}webkit2gtk-*')].join(':');

/** Which of an engine's programs aren't installed. */
export const findMissing = ({ programs }: Engine) =>
  programs.filter((program) => spawnSync('which', [program], { env: { PATH: path } }).status !== 0);

const running = new Set<ChildProcess>();
// When the tests are broken off, nothing else would end them.
process.on('exit', () => running.forEach((program) => program.kill()));

/** Gives each test a new guest in a window of the `engine`. */
export const test = base.extend<{ engine: Engine; guest: BrowserWindow }>({
  engine: [firefox, { option: true }],
  guest: async ({ engine }, use, testInfo) => {
    const folder = await mkdtemp(`${tmpdir()}/engine-`);
    try {
      const send = await engine.open((program, args, options) => {
        const started = spawn(program, args, { stdio: 'ignore', ...options });
        running.add(started);
        return started;
      }, folder);
      const guest = new BrowserWindow(send);
      await use(guest);
      if (testInfo.status === 'passed') {
        await guest.expectNoFaults();
      } else if (testInfo.status === 'failed') {
        const path = testInfo.outputPath('last-picture.png');
        await writeFile(path, await guest.takePicture(), 'base64');
        await testInfo.attach('last picture', { path });
      }
    } finally {
      for (const program of running) {
        if (program.kill()) await once(program, 'exit');
        running.delete(program);
      }
      await rm(folder, { recursive: true, force: true, maxRetries: 5 });
    }
  },
});
