import { vi } from 'vitest';

// `vi.waitFor` and `vi.waitUntil` give up after a second, and have no setting for that. On a busy machine the stand-in's
// answer or a lazy import can take longer.
const timeout = 45_000;
const { waitFor, waitUntil } = vi;

const patiently = (options: Parameters<typeof waitFor>[1]) =>
  typeof options === 'number' ? options : { timeout, ...options };

vi.waitFor = (check, options) => waitFor(check, patiently(options));
vi.waitUntil = (check, options) => waitUntil(check, patiently(options));
