/** Runs before every unit test file: defines the global namespaces and the test configuration. */
import { vi } from 'vitest';

Object.assign(globalThis, {
  we: {
    _test: true,
    version: '4.7.000',
    commitHash: 'test',
    native: false,
    platform: 'web',
    component: 'client',
  },
  trovane: {},
});

// The simulated page lacks it, but modules that are still busy after a test may call it.
globalThis.reportError ??= error => console.warn(error);

// By default it gives up after a second, in which a busy machine may not have compiled a lazy module.
const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: 20_000, ...options });
