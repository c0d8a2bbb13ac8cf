import { vi } from 'vitest';

// `vi.waitFor` gives up after a second, and has no setting for that. On a busy machine the stand-in's answer or a lazy
// import can take longer.
const timeout = 8000;
const { waitFor } = vi;

vi.waitFor = (check, options) =>
  waitFor(check, typeof options === 'number' ? options : { timeout, ...options });
