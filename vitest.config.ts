import { defineConfig } from 'vitest/config';

export default defineConfig({ test: { globalSetup: ['sandbox/for-tests.ts'] } });
