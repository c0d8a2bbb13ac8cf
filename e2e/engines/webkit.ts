/*
 * Starts a virtual screen, then WebKit's driver on it, and turns each command into an HTTP request
 * to that driver. The order matters: the driver needs the display number from Xvfb and a port
 * found beforehand, and a session can be made once its status answers.
 */
import { expect } from '@playwright/test';
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import type { Command, Engine } from './engine.ts';

async function findFreePort(): Promise<number> {
  // Port 0 lets the system choose one; the server closes again so that the driver can listen
  // there.
  const server = createServer().listen(0);
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

const paths: Record<Command, (id: string) => string> = {
  Navigate: () => 'url',
  ExecuteScript: () => 'execute/sync',
  SwitchToFrame: () => 'frame',
  ElementClick: (id) => `element/${id}/click`,
  ElementSendKeys: (id) => `element/${id}/value`,
  TakeScreenshot: () => 'screenshot',
};

/** WebKit's own small browser, on a screen that nobody sees. */
export const webkit: Engine = {
  name: 'WebKit',
  programs: ['WebKitWebDriver', 'MiniBrowser', 'Xvfb'],

  async open(start) {
    // Xvfb picks a free display and writes its number to descriptor 1, the piped output, so the
    // number can be read from the first data.
    const screen = start('Xvfb', ['-displayfd', '1', '-screen', '0', '1280x900x24'], {
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    const [display] = await once(screen.stdout!, 'data');
    const port = await findFreePort();
    start('WebKitWebDriver', [`--port=${port}`], {
      env: { ...process.env, DISPLAY: `:${String(display).trim()}` },
    });

    async function request(path: string, body?: object) {
      const method = body ? 'POST' : 'GET';
      const response = await fetch(`http://127.0.0.1:${port}/${path}`, {
        method,
        body: JSON.stringify(body),
      });
      const { value } = await response.json();
      if (!response.ok) throw new Error(`${path}: ${value.message || value.error}`);
      return value;
    }

    await expect(() => request('status')).toPass({ timeout: 60_000 });
    const { sessionId } = await request('session', { capabilities: {} });
    await request(`session/${sessionId}/window/rect`, { x: 0, y: 0, width: 1280, height: 900 });
    // The screenshot is a GET, so its parameters are dropped; a body would make it a POST.
    return (command, parameters) =>
      request(
        `session/${sessionId}/${paths[command]((parameters as { id: string }).id)}`,
        command === 'TakeScreenshot' ? undefined : parameters,
      );
  },
};
