import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['e2e/**/*.e2e.ts'],
    testTimeout: 90_000,
    hookTimeout: 120_000,
    // Each worker drives one browser, which keeps about two cores busy.
    maxWorkers: Number(process.env.BROWSERS) || Math.ceil(availableParallelism() / 2),
    // A busy machine may hold a browser up for longer than a page waits.
    retry: 1,
  },
});
