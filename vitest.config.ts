import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  resolve: { alias: { '~': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    include: ['{src,demo,scripts}/**/*.test.{ts,tsx}'],
    setupFiles: ['./src/foundation/app/testSetup.ts'],
    // A test that loads a lazy bundle also waits for its compilation, which a busy machine can hold up.
    testTimeout: 20_000,
  },
});
