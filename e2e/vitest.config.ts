import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['e2e/**/*.e2e.ts'],
    setupFiles: ['e2e/support/recordFailures.ts'],
    // In order, so that failures are recorded before a test file closes its pages.
    sequence: { hooks: 'list' },
    testTimeout: 90_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 15_000 } },
    // Each worker has its own browser, which uses about two cores.
    maxWorkers: Number(process.env.BROWSERS) || Math.ceil(availableParallelism() / 2),
    // On a busy machine, a browser may be too slow for a test's timeouts.
    retry: 1,
  },
});
