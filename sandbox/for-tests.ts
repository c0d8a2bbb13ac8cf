import { startSandbox } from './server/server.ts';

/** Runs one stand-in for all unit tests; its two addresses are in the environment. */
export default async function setup() {
  const { ports, stop } = await startSandbox({ port: 0, outside: 0 });
  [process.env['SANDBOX'], process.env['SANDBOX_OUTSIDE']] = ports.map((port) => `http://localhost:${port}`);
  return stop;
}
