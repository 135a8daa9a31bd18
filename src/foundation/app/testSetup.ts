/** What every unit test starts from: the global namespaces, and the built-in test configuration. */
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

// The simulated page has none; modules that work on after a test has ended still call it.
globalThis.reportError ??= error => console.warn(error);
