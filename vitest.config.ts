import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    globalSetup: ['sandbox/for-tests.ts'],
    // Tests of failures make the app complain; what it says is shown only where a test fails.
    silent: 'passed-only',
    testTimeout: 20_000,
    expect: { poll: { timeout: 4000 } },
  },
});
