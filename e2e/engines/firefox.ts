import { expect } from '@playwright/test';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import type { Engine } from './engine.ts';

/** Debian has no WebDriver for Firefox, so this speaks to the browser as the driver would: over "Marionette". */
export const firefox: Engine = {
  name: 'Firefox',
  programs: ['firefox'],

  async open(start, folder) {
    writeFileSync(`${folder}/user.js`, 'user_pref("marionette.port", 0);');
    start('firefox', ['--marionette', '--headless', '--width=1280', '--height=900', '--profile', folder]);
    const portFile = `${folder}/MarionetteActivePort`;
    await expect.poll(() => existsSync(portFile), { timeout: 60_000 }).toBe(true);
    const socket = connect(Number(readFileSync(portFile, 'utf8')), '127.0.0.1');
    const chunks: AsyncIterator<Buffer> = socket[Symbol.asyncIterator]();

    /** A message is its length in bytes, a colon and JSON. */
    async function receive() {
      let message = Buffer.alloc(0);
      for (;;) {
        const start = message.indexOf(':') + 1;
        if (start && message.length === start + parseInt(message.toString())) {
          return JSON.parse(message.toString('utf8', start));
        }
        const { value, done } = await chunks.next();
        if (done) throw new Error('Firefox has closed');
        message = Buffer.concat([message, value]);
      }
    }

    async function exchange(command: string, parameters: object) {
      const text = JSON.stringify([0, 0, `WebDriver:${command}`, parameters]);
      socket.write(`${Buffer.byteLength(text)}:${text}`);
      const [, , error, answer] = await receive();
      if (error) throw new Error(`${command}: ${error.message}`);
      return answer.value;
    }

    /** An expectation that has given up may still wait for its answer, so commands take turns. */
    let turn: Promise<unknown> = receive();
    const send = (command: string, parameters: object) =>
      (turn = turn.catch(() => null).then(() => exchange(command, parameters)));

    await send('NewSession', {});
    return send;
  },
};
