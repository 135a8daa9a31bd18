import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  resolve: { alias: { '~': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    include: ['{src,demo,scripts}/**/*.test.{ts,tsx}'],
    setupFiles: ['./src/foundation/app/testSetup.ts'],
    // A test that imports a lazy module also waits for its compilation, which may be slow on a busy machine.
    testTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
  },
});
