/** Starts one app, backend and browser for all tests of a file. */
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest';
import { startApp, type TestApp } from './app';

interface Options {
  /** Changes to the demo's feature flags, such as "+accessibility". */
  flags?: string;
  /** Closes all pages and resets the demo after each test. */
  isolate?: boolean;
}

/** The returned object can be used in hooks and tests. Uncaught errors of the pages fail the file at its end. */
export function appForFile({ flags, isolate }: Options = {}): TestApp {
  const app = {} as TestApp;
  const setFlags = () => flags && app.demo.control({ flags });
  beforeAll(async () => {
    Object.assign(app, await startApp());
    setFlags();
  });
  if (isolate)
    afterEach(async () => {
      await Promise.all(app.browser.contexts().map(context => context.close()));
      app.demo.control({ reset: true });
      setFlags();
    });
  afterAll(() => app.close?.());
  return app;
}

/**
 * Opens the pages that several tests share. After a failed test they are closed and opened again, because a dialog of
 * that test may still be open.
 */
export function openForTests(app: TestApp, open: () => Promise<void>) {
  let isOpen = false;
  beforeEach(async () => {
    if (isOpen) return;
    await Promise.all(app.browser.contexts().map(context => context.close()));
    await open();
    isOpen = true;
  });
  afterEach(({ task }) => {
    if (task.result?.state === 'fail') isOpen = false;
  });
}
