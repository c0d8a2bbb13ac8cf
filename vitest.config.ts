import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    globalSetup: ['sandbox/for-tests.ts'],
    // Tests of failures make the app complain; what it says is shown only where a test fails.
    silent: 'passed-only',
    // The limits only end what hangs: a busy machine takes many times as long as an idle one.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 45_000 } },
  },
});
